/** Remembers which alerts of one kind were announced, and the last list of them: each is announced only once. */
export class AlertMemory {
  readonly #announced = new Set<string>()
  #listed: ReadonlySet<string> | undefined

  /**
   * `isListPartial`: the server leaves out handled alerts, so an alert may return after it was gone. All alerts are
   * remembered then, otherwise the last 1000.
   */
  constructor(readonly isListPartial = false) {}

  /** Marks an alert as announced. False if it already was. An alert without an id always counts as new. */
  markAnnounced(id: string): boolean {
    if (!id) return true
    const isNew = !this.#announced.delete(id)
    this.#announced.add(id)
    const [oldest] = this.#announced
    if (!this.isListPartial && this.#announced.size > 1000 && oldest !== undefined) this.#announced.delete(oldest)
    return isNew
  }

  /**
   * Takes the current list. `news` are the alerts to announce, none for the first list; `gone` are those that have left
   * it since the last one.
   */
  takeList(ids: readonly string[]) {
    const before = this.#listed
    const now = new Set(before && this.isListPartial ? [...before, ...ids] : ids)
    this.#listed = now
    return {
      news: new Set(before && ids.filter(id => !before.has(id) && this.markAnnounced(id))),
      gone: [...(before ?? [])].filter(id => !now.has(id)),
    }
  }

  /** Called when the branch changes: the alerts in the other branch's first list aren't new. */
  forgetList() {
    this.#listed = undefined
  }
}
