/** Remembers which alerts of one kind were announced, and the last list of them: each is announced only once. */
export class AlertMemory {
  /** The ids of announced alerts, each with the number of lists taken before. */
  readonly #announced = new Map<string, number>()
  #listed: ReadonlySet<string> | undefined
  #listCount = 0

  /**
   * `isListPartial`: the server leaves out handled alerts, so an alert may return after it was gone. All alerts are
   * remembered then, otherwise the last 1000.
   */
  constructor(readonly isListPartial = false) {}

  /** Marks an alert as announced. False if it already was. An alert without an id always counts as new. */
  markAnnounced(id: string): boolean {
    if (!id) return true
    const isNew = !this.#announced.delete(id)
    this.#announced.set(id, this.#listCount)
    const [oldest] = this.#announced.keys()
    if (!this.isListPartial && this.#announced.size > 1000 && oldest !== undefined) this.#announced.delete(oldest)
    return isNew
  }

  /**
   * Takes the current list. `news` are the alerts to announce, none for the first list; `gone` are those that have left
   * it since the last one. `isOpen` tells whether an alert still waits: the list may have been on its way when the hub
   * announced the alert, and lack it for that reason.
   */
  takeList(ids: readonly string[]) {
    const before = this.#listed
    const now = new Set(before && this.isListPartial ? [...before, ...ids] : ids)
    this.#listed = now
    const news = new Set(before && ids.filter(id => !before.has(id) && this.markAnnounced(id)))
    const count = this.#listCount++
    return {
      news,
      gone: [...(before ?? [])].filter(id => !now.has(id)),
      isOpen: (id: string) => now.has(id) || this.#announced.get(id) === count,
    }
  }

  /** Called when the branch changes: the alerts in the other branch's first list aren't new. */
  forgetList() {
    this.#listed = undefined
  }
}
