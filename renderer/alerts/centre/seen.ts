/** What one kind of alert has told already, and what its list held last: everything is told once. */
export class AlertMemory {
  readonly #told = new Set<string>()
  #listed: ReadonlySet<string> | undefined

  /** A list that leaves out what it knows to be handled is remembered for good, others for their last 1000 alerts. */
  constructor(readonly isListPartial = false) {}

  /** False for what was told before. Without an identifier nothing can be recognised. */
  tell(id: string): boolean {
    if (!id) return true
    const isNew = !this.#told.delete(id)
    this.#told.add(id)
    const [oldest] = this.#told
    if (!this.isListPartial && this.#told.size > 1000 && oldest !== undefined) this.#told.delete(oldest)
    return isNew
  }

  /** Takes the list as it is now and answers which of its alerts are to be told: none of the first list. */
  takeList(ids: readonly string[]): Set<string> {
    const before = this.#listed
    this.#listed = new Set(before && this.isListPartial ? [...before, ...ids] : ids)
    return new Set(before && ids.filter(id => !before.has(id) && this.tell(id)))
  }

  /** What another branch's list holds is no news. */
  forgetList() {
    this.#listed = undefined
  }
}
