/**
 * Defines the vocabulary of support tickets: status, priority, category and author codes with
 * their Turkish labels, and the limits for texts, reports and files. The status rules build on one
 * another. A ticket moves freely between the working statuses, a resolved or closed one can go
 * back to `InProgress`, and `Cancelled` is final because its list of next statuses is empty. The
 * statuses that a business may close leave out the two that are already over, `Closed` and
 * `Cancelled`.
 */
export enum SupportTicketStatus {
  Open = 0,
  InProgress = 1,
  WaitingCustomer = 2,
  Resolved = 3,
  Closed = 4,
  Cancelled = 5,
}

/**
 * Gives the members short names for the tables below. This needs the enum to exist as an object at
 * run time: with a `const enum` it wouldn't compile.
 */
const { Open, InProgress, WaitingCustomer, Resolved, Closed, Cancelled } = SupportTicketStatus

export const SUPPORT_TICKET_STATUS_LABELS = {
  [Open]: 'Açık',
  [InProgress]: 'İşlemde',
  [WaitingCustomer]: 'Müşteri Bekleniyor',
  [Resolved]: 'Çözüldü',
  [Closed]: 'Kapatıldı',
  [Cancelled]: 'İptal Edildi',
} satisfies Record<SupportTicketStatus, string>

/** The statuses that the support team may set next, for tickets where the server doesn't name them. */
export const SUPPORT_TICKET_STATUS_TRANSITIONS: Record<SupportTicketStatus, readonly SupportTicketStatus[]> = {
  [Open]: [InProgress, WaitingCustomer, Resolved, Closed, Cancelled],
  [InProgress]: [WaitingCustomer, Resolved, Closed, Cancelled],
  [WaitingCustomer]: [InProgress, Resolved, Closed, Cancelled],
  [Resolved]: [Closed, InProgress],
  [Closed]: [InProgress],
  [Cancelled]: [],
}

/** The statuses in which a business may close its own ticket. */
export const SUPPORT_TICKET_CLOSABLE_STATUSES: readonly SupportTicketStatus[] = [
  Open,
  InProgress,
  WaitingCustomer,
  Resolved,
]

/**
 * The numbers rise with urgency, so tickets can be sorted by them.
 */
export enum SupportTicketPriority {
  Low = 0,
  Normal = 1,
  High = 2,
  Urgent = 3,
}

export const SUPPORT_TICKET_PRIORITY_LABELS = {
  [SupportTicketPriority.Low]: 'Düşük',
  [SupportTicketPriority.Normal]: 'Normal',
  [SupportTicketPriority.High]: 'Yüksek',
  [SupportTicketPriority.Urgent]: 'Acil',
} satisfies Record<SupportTicketPriority, string>

export enum SupportTicketCategory {
  General = 0,
  Technical = 1,
  Billing = 2,
  FeatureRequest = 3,
  Bug = 4,
  Integration = 5,
  Training = 6,
  Account = 7,
  /**
   * Stands apart from the sequence, so a new category can take 8 without renumbering this one.
   */
  Other = 99,
}

export const SUPPORT_TICKET_CATEGORY_LABELS = {
  [SupportTicketCategory.General]: 'Genel',
  [SupportTicketCategory.Technical]: 'Teknik Sorun',
  [SupportTicketCategory.Billing]: 'Fatura / Ödeme',
  [SupportTicketCategory.FeatureRequest]: 'Özellik Talebi',
  [SupportTicketCategory.Bug]: 'Hata Bildirimi',
  [SupportTicketCategory.Integration]: 'Entegrasyon',
  [SupportTicketCategory.Training]: 'Eğitim / Kullanım',
  [SupportTicketCategory.Account]: 'Hesap / Abonelik',
  [SupportTicketCategory.Other]: 'Diğer',
} satisfies Record<SupportTicketCategory, string>

/** The side that wrote a message or changed a status. */
export enum SupportTicketAuthorType {
  Tenant = 0,
  Admin = 1,
  System = 2,
}

export const SUPPORT_TICKET_AUTHOR_LABELS = {
  [SupportTicketAuthorType.Tenant]: 'İşletme',
  [SupportTicketAuthorType.Admin]: 'Destek Ekibi',
  [SupportTicketAuthorType.System]: 'Sistem',
} satisfies Record<SupportTicketAuthorType, string>

export const SUPPORT_TICKET_SUBJECT_MAX = 1000
/** Characters in a description or in a message. */
export const SUPPORT_TICKET_MESSAGE_MAX = 10_000
export const SUPPORT_STATUS_NOTE_MAX = 1000
/**
 * Enough for a whole leap year.
 */
export const SUPPORT_REPORT_MAX_DAYS = 366

/** Files of one ticket, including those of its messages. */
export const SUPPORT_TICKET_MAX_ATTACHMENTS = 5
/**
 * 20 MiB, which is 20,971,520 bytes.
 */
export const SUPPORT_TICKET_MAX_FILE_BYTES = 20 * 1024 * 1024

/**
 * ZIP files appear under two names because browsers on Windows commonly report the second one. The
 * list compares whole types, so a type with a parameter such as a charset wouldn't match.
 */
export const SUPPORT_TICKET_ALLOWED_MIME_TYPES = [
  'image/jpeg',
  'image/png',
  'image/gif',
  'image/webp',
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.ms-excel',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'text/plain',
  'text/csv',
  'application/zip',
  'application/x-zip-compressed',
]
