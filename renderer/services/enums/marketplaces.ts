export enum MarketplacePlatform {
  Trendyol = 1,
  N11 = 2,
  Hepsiburada = 3,
  Ciceksepeti = 4,
  AmazonTr = 5,
  /** Reaches no marketplace: the server makes up products and orders, so that everything can be tried. */
  Demo = 6,
  Shopify = 7,
}

/** Result of the last data exchange with an outside platform of any kind. */
export enum PlatformSyncStatus {
  Succeeded = 1,
  PartlySucceeded = 2,
  Failed = 3,
}

export enum MarketplaceSyncType {
  Stock = 1,
  Products = 2,
  Orders = 3,
  ConnectionTest = 4,
}

/** The server's own texts. It may also send others. */
export const MarketplaceOrderStatus = {
  New: 'Yeni',
  HandedOver: 'KargoyaAktarıldı',
  Delivered: 'Teslim',
  Cancelled: 'İptal',
  Returned: 'İade',
} as const

/** How certain the server is that a marketplace's product is the business's own. Any other value means no match. */
export type MatchConfidence = 'exact-barcode' | 'sku-match' | 'none'

/** Whether an attribute's value comes from the marketplace's list or was typed. */
export enum AttributeValueMode {
  Listed = 0,
  Custom = 1,
}
