/** What one kind of alert has told already, and what its list held last: everything is told once. */
export class AlertMemory {
  readonly #told = new Set<string>()
  #listed: ReadonlySet<string> | undefined

  /**
   * `isListPartial`: the server leaves out what was handled, so an alert may come back after it was gone. Then everything is
   * remembered for good, otherwise the last 1000 alerts.
   */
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

  /**
   * Takes the list as it is now and answers which of its alerts are to be told, none of the first list, and what has left
   * it since the last one.
   */
  takeList(ids: readonly string[]) {
    const before = this.#listed
    const now = new Set(before && this.isListPartial ? [...before, ...ids] : ids)
    this.#listed = now
    return {
      news: new Set(before && ids.filter(id => !before.has(id) && this.tell(id))),
      gone: [...(before ?? [])].filter(id => !now.has(id)),
    }
  }

  /** What another branch's list holds is no news. */
  forgetList() {
    this.#listed = undefined
  }
}
