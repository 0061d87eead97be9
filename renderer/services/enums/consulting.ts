/*
 * Defines the codes and Turkish labels for consulting work: leads, cases, their data fields,
 * documents, meetings, notes, tasks, installments and partners. Each enum has its own numbering,
 * so a raw number means something only together with its enum. Label tables for the enums declared
 * here are checked for completeness at compile time. Collection methods are the exception: they
 * reuse `PaymentMethod` from the payments module and label just four of its members, without that
 * check, so a lookup with another method gives undefined.
 */
import { toSelectOptions } from './options'
import { PaymentMethod } from './payments'

/** A case is one piece of work for one customer. */
export enum ConsultingCaseStatus {
  Active = 1,
  OnHold = 2,
  Completed = 3,
  Cancelled = 4,
}

export const CASE_STATUS_LABELS = {
  [ConsultingCaseStatus.Active]: 'Aktif',
  [ConsultingCaseStatus.OnHold]: 'Beklemede',
  [ConsultingCaseStatus.Completed]: 'Tamamlandı',
  [ConsultingCaseStatus.Cancelled]: 'İptal',
} satisfies Record<ConsultingCaseStatus, string>

/**
 * The result of a case, kept apart from its status: `ConsultingCaseStatus` has Completed, but only
 * this enum tells approval from rejection. Undetermined is 0 and therefore falsy, so test for a
 * missing outcome with a comparison to null or undefined, not by truthiness.
 */
export enum CaseOutcome {
  Undetermined = 0,
  Approved = 1,
  Rejected = 2,
  Withdrawn = 3,
  Partial = 4,
}

export const CASE_OUTCOME_LABELS = {
  [CaseOutcome.Undetermined]: 'Belirsiz',
  [CaseOutcome.Approved]: 'Onaylandı',
  [CaseOutcome.Rejected]: 'Reddedildi',
  [CaseOutcome.Withdrawn]: 'Vazgeçildi',
  [CaseOutcome.Partial]: 'Kısmi',
} satisfies Record<CaseOutcome, string>

/** Types of the data fields that only one type of case has. Every value is stored as text. */
export enum CaseFieldType {
  Text = 1,
  LongText = 2,
  Number = 3,
  Date = 4,
  Select = 5,
  MultiSelect = 6,
  Checkbox = 7,
  Money = 8,
  Phone = 9,
  Email = 10,
  Url = 11,
}

/**
 * Checkbox is labelled as a yes/no question, which is how its two states read to a user.
 */
export const CASE_FIELD_TYPE_LABELS = {
  [CaseFieldType.Text]: 'Metin',
  [CaseFieldType.LongText]: 'Uzun Metin',
  [CaseFieldType.Number]: 'Sayı',
  [CaseFieldType.Date]: 'Tarih',
  [CaseFieldType.Select]: 'Tek Seçim',
  [CaseFieldType.MultiSelect]: 'Çok Seçim',
  [CaseFieldType.Checkbox]: 'Evet/Hayır',
  [CaseFieldType.Money]: 'Tutar',
  [CaseFieldType.Phone]: 'Telefon',
  [CaseFieldType.Email]: 'E-posta',
  [CaseFieldType.Url]: 'Bağlantı',
} satisfies Record<CaseFieldType, string>

/**
 * Approved and Rejected are 3 and 4 here, but 1 and 2 in `CaseOutcome`.
 */
export enum ConsultingDocumentStatus {
  Missing = 1,
  Received = 2,
  Approved = 3,
  Rejected = 4,
  /** Follows from the expiry date: users can't set it. */
  Expired = 5,
}

/**
 * Includes Expired because such a document must be shown too. A list of choices built from this
 * table has to leave it out, since users can't set it.
 */
export const DOCUMENT_STATUS_LABELS = {
  [ConsultingDocumentStatus.Missing]: 'Eksik',
  [ConsultingDocumentStatus.Received]: 'Teslim Alındı',
  [ConsultingDocumentStatus.Approved]: 'Onaylandı',
  [ConsultingDocumentStatus.Rejected]: 'Reddedildi',
  [ConsultingDocumentStatus.Expired]: 'Süresi Doldu',
} satisfies Record<ConsultingDocumentStatus, string>

/**
 * Where or how a meeting is held. Whether it took place is a separate value,
 * `ConsultingAppointmentStatus`.
 */
export enum ConsultingMeetingType {
  Office = 1,
  Online = 2,
  Phone = 3,
  CustomerAddress = 4,
}

export const MEETING_TYPE_LABELS = {
  [ConsultingMeetingType.Office]: 'Ofiste',
  [ConsultingMeetingType.Online]: 'Online',
  [ConsultingMeetingType.Phone]: 'Telefon',
  [ConsultingMeetingType.CustomerAddress]: 'Müşteri Adresinde',
} satisfies Record<ConsultingMeetingType, string>

/**
 * The first four members are the steps of an open lead in ascending order; Won (5) and Lost (6)
 * are its two possible ends. A comparison such as `status < 5` therefore selects open leads.
 */
export enum ConsultingLeadStatus {
  New = 1,
  Contacted = 2,
  Qualified = 3,
  ProposalSent = 4,
  Won = 5,
  Lost = 6,
}

export const LEAD_STATUS_LABELS = {
  [ConsultingLeadStatus.New]: 'Yeni',
  [ConsultingLeadStatus.Contacted]: 'İletişime Geçildi',
  [ConsultingLeadStatus.Qualified]: 'Nitelikli',
  [ConsultingLeadStatus.ProposalSent]: 'Teklif Verildi',
  [ConsultingLeadStatus.Won]: 'Kazanıldı',
  [ConsultingLeadStatus.Lost]: 'Kaybedildi',
} satisfies Record<ConsultingLeadStatus, string>

/**
 * Other is 0, so a truthiness test would treat a lead with this source as one without a source.
 */
export enum ConsultingLeadSource {
  Other = 0,
  Website = 1,
  Referral = 2,
  SocialMedia = 3,
  Advertisement = 4,
  WalkIn = 5,
  Phone = 6,
  Partner = 7,
}

export const LEAD_SOURCE_LABELS = {
  [ConsultingLeadSource.Other]: 'Diğer',
  [ConsultingLeadSource.Website]: 'Web Sitesi',
  [ConsultingLeadSource.Referral]: 'Referans',
  [ConsultingLeadSource.SocialMedia]: 'Sosyal Medya',
  [ConsultingLeadSource.Advertisement]: 'Reklam',
  [ConsultingLeadSource.WalkIn]: 'Ofise Gelen',
  [ConsultingLeadSource.Phone]: 'Telefon',
  [ConsultingLeadSource.Partner]: 'Partner',
} satisfies Record<ConsultingLeadSource, string>

/**
 * Phone is 2 here, 3 in `ConsultingMeetingType` and 6 in `ConsultingLeadSource`, so the three
 * can't share a label table.
 */
export enum CaseNoteType {
  Note = 1,
  Phone = 2,
  Email = 3,
  Meeting = 4,
  Sms = 5,
  WhatsApp = 6,
  System = 7,
}

export const NOTE_TYPE_LABELS = {
  [CaseNoteType.Note]: 'Not',
  [CaseNoteType.Phone]: 'Telefon',
  [CaseNoteType.Email]: 'E-posta',
  [CaseNoteType.Meeting]: 'Görüşme',
  [CaseNoteType.Sms]: 'SMS',
  [CaseNoteType.WhatsApp]: 'WhatsApp',
  [CaseNoteType.System]: 'Sistem',
} satisfies Record<CaseNoteType, string>

/**
 * Shares 1, 3 and 4 in meaning or nearly so with `ConsultingCaseStatus`, but 2 is InProgress here
 * and OnHold there.
 */
export enum CaseTaskStatus {
  Pending = 1,
  InProgress = 2,
  Completed = 3,
  Cancelled = 4,
}

export const TASK_STATUS_LABELS = {
  [CaseTaskStatus.Pending]: 'Bekliyor',
  [CaseTaskStatus.InProgress]: 'Devam Ediyor',
  [CaseTaskStatus.Completed]: 'Tamamlandı',
  [CaseTaskStatus.Cancelled]: 'İptal',
} satisfies Record<CaseTaskStatus, string>

/**
 * Ascends with urgency, so sorting by the number in descending order puts Urgent (4) first.
 * `DeliveryPriority` uses another scale, where 2 is Urgent instead of Normal.
 */
export enum ConsultingPriority {
  Low = 1,
  Normal = 2,
  High = 3,
  Urgent = 4,
}

export const PRIORITY_LABELS = {
  [ConsultingPriority.Low]: 'Düşük',
  [ConsultingPriority.Normal]: 'Normal',
  [ConsultingPriority.High]: 'Yüksek',
  [ConsultingPriority.Urgent]: 'Acil',
} satisfies Record<ConsultingPriority, string>

/**
 * Built once, when the module loads, so it has to stay below `PRIORITY_LABELS`: reading that
 * constant before its declaration has run would throw.
 */
export const PRIORITY_OPTIONS = toSelectOptions(PRIORITY_LABELS)

/**
 * Completed is 2 here, not 3 as for cases and tasks.
 */
export enum ConsultingAppointmentStatus {
  Planned = 1,
  Completed = 2,
  NoShow = 3,
  Cancelled = 4,
}

/**
 * Belongs to `ConsultingAppointmentStatus` despite the different name; the labels for the kind of
 * meeting are in `MEETING_TYPE_LABELS`.
 */
export const MEETING_STATUS_LABELS = {
  [ConsultingAppointmentStatus.Planned]: 'Planlandı',
  [ConsultingAppointmentStatus.Completed]: 'Tamamlandı',
  [ConsultingAppointmentStatus.NoShow]: 'Gelmedi',
  [ConsultingAppointmentStatus.Cancelled]: 'İptal',
} satisfies Record<ConsultingAppointmentStatus, string>

/** Status of an installment. */
export enum ConsultingPaymentStatus {
  Pending = 1,
  PartiallyPaid = 2,
  Paid = 3,
  Cancelled = 4,
}

/**
 * The first three numbers agree with `InstallmentStatus` for customers, but only this enum has
 * Cancelled (4), so a table made for the other would give undefined for it.
 */
export const CASE_INSTALLMENT_STATUS_LABELS = {
  [ConsultingPaymentStatus.Pending]: 'Bekliyor',
  [ConsultingPaymentStatus.PartiallyPaid]: 'Kısmi Ödendi',
  [ConsultingPaymentStatus.Paid]: 'Ödendi',
  [ConsultingPaymentStatus.Cancelled]: 'İptal',
} satisfies Record<ConsultingPaymentStatus, string>

/** How an installment is collected. */
export const COLLECTION_METHOD_LABELS = {
  [PaymentMethod.Cash]: 'Nakit',
  [PaymentMethod.CreditCard]: 'Kredi Kartı',
  [PaymentMethod.DebitCard]: 'Banka/Debit Kartı',
  [PaymentMethod.BankTransfer]: 'Havale/EFT',
}

/**
 * Other is 0 and falsy, so compare with undefined to find out whether a type was chosen.
 */
export enum ConsultingPartnerType {
  Other = 0,
  School = 1,
  University = 2,
  LanguageSchool = 3,
  LawFirm = 4,
  Agency = 5,
  Consulate = 6,
  Employer = 7,
  Accommodation = 8,
}

export const PARTNER_TYPE_LABELS = {
  [ConsultingPartnerType.Other]: 'Diğer',
  [ConsultingPartnerType.School]: 'Okul',
  [ConsultingPartnerType.University]: 'Üniversite',
  [ConsultingPartnerType.LanguageSchool]: 'Dil Okulu',
  [ConsultingPartnerType.LawFirm]: 'Hukuk Bürosu',
  [ConsultingPartnerType.Agency]: 'Acente',
  [ConsultingPartnerType.Consulate]: 'Konsolosluk',
  [ConsultingPartnerType.Employer]: 'İşveren',
  [ConsultingPartnerType.Accommodation]: 'Konaklama',
} satisfies Record<ConsultingPartnerType, string>
