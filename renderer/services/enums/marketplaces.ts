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

/** How the last exchange with an outside platform went, of whatever kind that is. */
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

/** As the server writes it. Others may come. */
export const MarketplaceOrderStatus = {
  New: 'Yeni',
  HandedOver: 'KargoyaAktarıldı',
  Delivered: 'Teslim',
  Cancelled: 'İptal',
  Returned: 'İade',
} as const

/** How sure the server is that a marketplace's product is one of ours. Anything else is no match. */
export type MatchConfidence = 'exact-barcode' | 'sku-match' | 'none'

/** Whether an attribute's value comes from the marketplace's list or was typed. */
export enum AttributeValueMode {
  Listed = 0,
  Custom = 1,
}
