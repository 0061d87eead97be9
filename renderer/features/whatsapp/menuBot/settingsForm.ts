import type { WhatsAppMenuSettings } from '@/services/api/whatsApp'

/** The fields of the form: no text is null there. */
export const toFormValues = (settings: Partial<WhatsAppMenuSettings>) => ({
  isBotEnabled: settings.isBotEnabled ?? false,
  welcomeMessage: settings.welcomeMessage ?? '',
  triggerKeywords: Array.isArray(settings.triggerKeywords) ? settings.triggerKeywords : [],
  menuButtonLabel: settings.menuButtonLabel ?? '',
  orderButtonLabel: settings.orderButtonLabel ?? '',
  contactButtonLabel: settings.contactButtonLabel ?? '',
  menuUrlOverride: settings.menuUrlOverride ?? '',
  awayMessage: settings.awayMessage ?? '',
  workingHoursJson: settings.workingHoursJson ?? '',
})
export type MenuBotValues = ReturnType<typeof toFormValues>

export const toMenuSettings = (values: MenuBotValues): WhatsAppMenuSettings => ({
  isBotEnabled: values.isBotEnabled,
  triggerKeywords: values.triggerKeywords,
  welcomeMessage: values.welcomeMessage.trim() || null,
  menuButtonLabel: values.menuButtonLabel.trim() || null,
  orderButtonLabel: values.orderButtonLabel.trim() || null,
  contactButtonLabel: values.contactButtonLabel.trim() || null,
  menuUrlOverride: values.menuUrlOverride.trim() || null,
  awayMessage: values.awayMessage.trim() || null,
  workingHoursJson: values.workingHoursJson || null,
})
