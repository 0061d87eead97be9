/** An event that listeners can refuse, as Electron hands it out. */
export function refusable<Params extends object>(params?: Params) {
  return {
    ...params,
    defaultPrevented: false,
    preventDefault() {
      this.defaultPrevented = true
    },
  }
}
