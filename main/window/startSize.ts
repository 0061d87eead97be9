/** The window's size when it opens, and its minimum: never larger than the part of the screen that is free for it. */
export const startSize = (screen: { width: number; height: number }) => ({
  width: Math.min(1400, screen.width),
  height: Math.min(900, screen.height),
  minWidth: Math.min(1024, screen.width),
  minHeight: Math.min(768, screen.height),
})
