/** Drops each key after the time that was given with it. */
export class ExpiringSet {
  readonly #until = new Map<string, number>()

  add(key: string, ms: number) {
    for (const [old, until] of this.#until) if (until <= Date.now()) this.#until.delete(old)
    this.#until.set(key, Date.now() + ms)
  }

  delete = (key: string) => this.#until.delete(key)

  has = (key: string) => (this.#until.get(key) ?? 0) > Date.now()
}
