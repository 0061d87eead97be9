/** What a sale of a menu item takes from the stock. */
export enum MenuStockTrackingMode {
  /** The item itself. */
  Direct = 0,
  /** What it is made of. */
  Recipe = 1,
}

/** A chat with a guest of the public menu. */
export enum MenuChatThreadStatus {
  Open = 0,
  /** As any other value. */
  Closed = 1,
}

export enum MenuChatSenderType {
  /** As any other value. */
  Guest = 0,
  Business = 1,
}
