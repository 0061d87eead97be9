/**
 * Holds the number codes for WhatsApp connections, messages and templates, with display texts for
 * token types and message statuses.
 */
export enum WhatsAppConnectionStatus {
  Pending = 0,
  Connected = 1,
  Disconnected = 2,
  Error = 3,
}

export enum WhatsAppTokenType {
  SystemUser = 0,
  BusinessToken = 1,
}

export const WHATSAPP_TOKEN_TYPE_LABELS = {
  [WhatsAppTokenType.SystemUser]: 'Hızlı bağlantı (Meta)',
  [WhatsAppTokenType.BusinessToken]: 'Kendi Meta uygulamanız',
} satisfies Record<WhatsAppTokenType, string>

export enum WhatsAppMessageDirection {
  Inbound = 0,
  Outbound = 1,
}

export enum WhatsAppMessageType {
  Text = 0,
  Image = 1,
  Document = 2,
  Audio = 3,
  Video = 4,
  Interactive = 5,
  Template = 6,
  Location = 7,
  Sticker = 8,
  Unsupported = 9,
}

/**
 * The numbers follow a message's progress only up to `Read`. `Failed` is higher still, so a check
 * such as "at least `Delivered`" has to exclude it.
 */
export enum WhatsAppMessageStatus {
  Queued = 0,
  Sent = 1,
  Delivered = 2,
  Read = 3,
  Failed = 4,
}

/**
 * `Delivered` and `Read` have the same ticks, so a screen must tell them apart by other means.
 */
export const WHATSAPP_MESSAGE_STATUS_LABELS = {
  [WhatsAppMessageStatus.Queued]: '🕓',
  [WhatsAppMessageStatus.Sent]: '✓',
  [WhatsAppMessageStatus.Delivered]: '✓✓',
  [WhatsAppMessageStatus.Read]: '✓✓',
  [WhatsAppMessageStatus.Failed]: '⚠',
} satisfies Record<WhatsAppMessageStatus, string>

export enum WhatsAppTemplateStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
  Paused = 3,
}
