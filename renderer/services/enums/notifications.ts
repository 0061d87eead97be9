/**
 * Defines the codes for a notification's type, channel and delivery status, and the Turkish labels
 * that go with them. The type codes are not continuous: they run from 1 to 8, then jump to 15 and
 * 99. Code must therefore not loop over a range or treat a code as a position in a list.
 */
export enum NotificationType {
  AppointmentReminder1Hour = 1,
  AppointmentReminder1Day = 2,
  PackageExpiryReminder = 3,
  CampaignNotification = 4,
  DebtReminder = 5,
  BirthdayGreeting = 6,
  AppointmentConfirmation = 7,
  AppointmentCancellation = 8,
  MaintenanceDueReminder = 15,
  Custom = 99,
}

/**
 * A number without a member, such as 9, finds no entry here and gives undefined at run time.
 */
export const NOTIFICATION_TYPE_LABELS = {
  [NotificationType.AppointmentReminder1Hour]: 'Randevu Hatırlatma (1 saat)',
  [NotificationType.AppointmentReminder1Day]: 'Randevu Hatırlatma (1 gün)',
  [NotificationType.PackageExpiryReminder]: 'Paket Süre Sonu',
  [NotificationType.CampaignNotification]: 'Kampanya',
  [NotificationType.DebtReminder]: 'Borç Hatırlatma',
  [NotificationType.BirthdayGreeting]: 'Doğum Günü',
  [NotificationType.AppointmentConfirmation]: 'Randevu Onayı',
  [NotificationType.AppointmentCancellation]: 'Randevu İptali',
  [NotificationType.MaintenanceDueReminder]: 'Bakım Hatırlatma',
  [NotificationType.Custom]: 'Özel',
} satisfies Record<NotificationType, string>

/**
 * Both is a value of its own, so a check for whether push is used must accept 1 and 3, and a check
 * for SMS 2 and 3.
 */
export enum NotificationChannel {
  Push = 1,
  SMS = 2,
  Both = 3,
}

export const NOTIFICATION_CHANNEL_LABELS = {
  [NotificationChannel.Push]: 'Push',
  [NotificationChannel.SMS]: 'SMS',
  [NotificationChannel.Both]: 'Push + SMS',
} satisfies Record<NotificationChannel, string>

/**
 * Sent is 3, between Processing and Failed, so a greater number does not mean further progress.
 */
export enum NotificationStatus {
  Pending = 1,
  Processing = 2,
  Sent = 3,
  Failed = 4,
  Cancelled = 5,
}

export const NOTIFICATION_STATUS_LABELS = {
  [NotificationStatus.Pending]: 'Bekliyor',
  [NotificationStatus.Processing]: 'İşleniyor',
  [NotificationStatus.Sent]: 'Gönderildi',
  [NotificationStatus.Failed]: 'Başarısız',
  [NotificationStatus.Cancelled]: 'İptal',
} satisfies Record<NotificationStatus, string>
