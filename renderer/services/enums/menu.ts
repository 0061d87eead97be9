/** What a sale of a menu item takes from the stock. */
export enum MenuStockTrackingMode {
  /** The item itself. */
  Direct = 0,
  /** What it is made of. */
  Recipe = 1,
}
