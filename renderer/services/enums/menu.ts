/** The stock that a sale of a menu item reduces. */
export enum MenuStockTrackingMode {
  /** The item itself. */
  Direct = 0,
  /** The ingredients in its recipe. */
  Recipe = 1,
}

/** A chat with a guest of the public menu. */
export enum MenuChatThreadStatus {
  Open = 0,
  /** Any value other than `Open` means closed. */
  Closed = 1,
}

export enum MenuChatSenderType {
  /** Any value other than `Business` means the guest. */
  Guest = 0,
  Business = 1,
}
