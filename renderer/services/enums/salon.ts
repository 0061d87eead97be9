/*
 * Defines the codes for a salon's units, appointments, cash entries and customer gender, with
 * Turkish labels for most of them. The appointment payment labels are read from `PAYMENT_METHODS`
 * while this module loads, so `./payments` must not come to import this module, or the table could
 * be read before it exists.
 */
import { PAYMENT_METHODS, PaymentMethod } from './payments'

export enum UnitType {
  Chair = 1,
  Room = 2,
  Salon = 3,
  Section = 4,
}

export const UNIT_TYPE_LABELS = {
  [UnitType.Chair]: 'Koltuk',
  [UnitType.Room]: 'Oda',
  [UnitType.Salon]: 'Salon',
  [UnitType.Section]: 'Bölüm',
} satisfies Record<UnitType, string>

/**
 * InProgress is 7, above Completed at 4, so the numbers do not follow the course of an
 * appointment.
 */
export enum AppointmentStatus {
  Pending = 1,
  Approved = 2,
  Rejected = 3,
  Completed = 4,
  Cancelled = 5,
  NoShow = 6,
  InProgress = 7,
}

/**
 * These texts are written without Turkish letters, so comparing them with labels from other tables
 * may fail; compare codes instead.
 */
export const APPOINTMENT_STATUS_LABELS = {
  [AppointmentStatus.Pending]: 'Bekliyor',
  [AppointmentStatus.Approved]: 'Onaylandi',
  [AppointmentStatus.Rejected]: 'Reddedildi',
  [AppointmentStatus.Completed]: 'Tamamlandi',
  [AppointmentStatus.Cancelled]: 'Iptal Edildi',
  [AppointmentStatus.NoShow]: 'Gelmedi',
  [AppointmentStatus.InProgress]: 'Devam Ediyor',
} satisfies Record<AppointmentStatus, string>

/** How an appointment was paid. Cash is 0 here, unlike in `PaymentMethod`. */
export enum AppointmentPaymentCode {
  Cash = 0,
  CreditCard = 1,
  DebitCard = 2,
  BankTransfer = 3,
}

/**
 * Translates between the two numberings by member: code 1 is CreditCard, which is 2 in
 * `PaymentMethod`, and gives 'Kredi Karti'.
 */
export const APPOINTMENT_PAYMENT_LABELS = {
  [AppointmentPaymentCode.Cash]: PAYMENT_METHODS[PaymentMethod.Cash].plain,
  [AppointmentPaymentCode.CreditCard]: PAYMENT_METHODS[PaymentMethod.CreditCard].plain,
  [AppointmentPaymentCode.DebitCard]: PAYMENT_METHODS[PaymentMethod.DebitCard].plain,
  [AppointmentPaymentCode.BankTransfer]: PAYMENT_METHODS[PaymentMethod.BankTransfer].plain,
} satisfies Record<AppointmentPaymentCode, string>

export enum TransactionType {
  Income = 1,
  Expense = 2,
}

export enum Gender {
  NotSpecified = 0,
  Male = 1,
  Female = 2,
}

export const GENDER_LABELS = {
  [Gender.NotSpecified]: 'Belirtilmemiş',
  [Gender.Male]: 'Erkek',
  [Gender.Female]: 'Kadın',
} satisfies Record<Gender, string>
