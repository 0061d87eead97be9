/** Drops each key after the time that was given with it. */
export class ExpiringSet {
  readonly #until = new Map<string, number>()

  add(key: string, ms: number) {
    for (const [old, until] of this.#until) if (until <= performance.now()) this.#until.delete(old)
    this.#until.set(key, performance.now() + ms)
  }

  delete = (key: string) => this.#until.delete(key)

  has = (key: string) => (this.#until.get(key) ?? 0) > performance.now()
}
