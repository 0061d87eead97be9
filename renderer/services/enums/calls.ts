/**
 * Defines the numeric codes for telephone calls, their results, notes and callbacks, with Turkish
 * labels and colour tones to show them by. The label tables are checked with `satisfies`, so a
 * member added to an enum without a label stops the build. The two tone functions are more
 * lenient: a value they don't know becomes gray instead of undefined.
 */
export enum CallProvider {
  Netsantral = 1,
  TelLink = 2,
  Manual = 3,
}

export const CALL_PROVIDER_LABELS = {
  [CallProvider.Netsantral]: 'Santral',
  [CallProvider.TelLink]: 'Telefon',
  [CallProvider.Manual]: 'Elle kayıt',
} satisfies Record<CallProvider, string>

export enum CallStatus {
  Initiated = 1,
  Ringing = 2,
  Answered = 3,
  Missed = 4,
  Busy = 5,
  Failed = 6,
  Cancelled = 7,
  Unknown = 8,
}

export const CALL_STATUS_LABELS = {
  [CallStatus.Initiated]: 'Başlatıldı',
  [CallStatus.Ringing]: 'Çalıyor',
  [CallStatus.Answered]: 'Cevaplandı',
  [CallStatus.Missed]: 'Cevapsız',
  [CallStatus.Busy]: 'Meşgul',
  [CallStatus.Failed]: 'Başarısız',
  [CallStatus.Cancelled]: 'İptal',
  [CallStatus.Unknown]: 'Bilinmiyor',
} satisfies Record<CallStatus, string>

/**
 * Gray is what remains after the other tests: Cancelled (7), Unknown (8) and a number outside the
 * enum, such as 99, all end there. The parameter is a plain number, so the compiler won't point
 * here when a status is added.
 */
export function callStatusTone(status: number) {
  if (status === CallStatus.Answered) return 'green'
  if ([CallStatus.Missed, CallStatus.Busy, CallStatus.Failed].includes(status)) return 'red'
  return [CallStatus.Initiated, CallStatus.Ringing].includes(status) ? 'blue' : 'gray'
}

/**
 * Not interchangeable with `CallStatus`: 3 is WrongNumber here but Answered there.
 */
export enum CallOutcome {
  Reached = 1,
  NotReached = 2,
  WrongNumber = 3,
  CallbackRequested = 4,
  NotInterested = 5,
  Other = 6,
}

export const CALL_OUTCOME_LABELS = {
  [CallOutcome.Reached]: 'Ulaşıldı',
  [CallOutcome.NotReached]: 'Ulaşılamadı',
  [CallOutcome.WrongNumber]: 'Yanlış numara',
  [CallOutcome.CallbackRequested]: 'Tekrar aranmak istedi',
  [CallOutcome.NotInterested]: 'İlgilenmiyor',
  [CallOutcome.Other]: 'Diğer',
} satisfies Record<CallOutcome, string>

/**
 * `as const` keeps each tone as a literal type instead of widening it to string.
 */
const CALL_OUTCOME_TONES = {
  [CallOutcome.Reached]: 'green',
  [CallOutcome.NotReached]: 'red',
  [CallOutcome.WrongNumber]: 'red',
  [CallOutcome.CallbackRequested]: 'amber',
  [CallOutcome.NotInterested]: 'purple',
  [CallOutcome.Other]: 'gray',
} as const

/** The server may send an outcome that isn't known here yet. */
export const callOutcomeTone = (outcome: CallOutcome) => CALL_OUTCOME_TONES[outcome] ?? 'gray'

export enum CallNoteType {
  Note = 1,
  Complaint = 2,
  Request = 3,
  Feedback = 4,
}

export const CALL_NOTE_TYPE_LABELS = {
  [CallNoteType.Note]: 'Görüşme notu',
  [CallNoteType.Complaint]: 'Şikayet',
  [CallNoteType.Request]: 'Talep',
  [CallNoteType.Feedback]: 'Geri bildirim',
} satisfies Record<CallNoteType, string>

export enum CallbackStatus {
  Pending = 1,
  Done = 2,
  Cancelled = 3,
}

/** Whose telephone the exchange rings first. */
export enum DialOrder {
  Agent = 1,
  Customer = 2,
}

export const DIAL_ORDER_LABELS = {
  [DialOrder.Agent]: 'Önce temsilci (dahili çalar)',
  [DialOrder.Customer]: 'Önce müşteri',
} satisfies Record<DialOrder, string>

/**
 * `as const` lets a union type of the sort keys be derived from `value`.
 */
export const CALL_QUEUE_SORT_OPTIONS = [
  { value: 'queue', label: 'Arama sırası' },
  { value: 'name', label: 'Ada göre' },
  { value: 'newest', label: 'En yeni kayıt' },
  { value: 'lastCall', label: 'Son aranan' },
  { value: 'oldestCall', label: 'En uzun süredir aranmayan' },
] as const
