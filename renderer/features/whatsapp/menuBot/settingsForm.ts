/*
 * Converts the menu bot settings between the service's shape, where a text may be null, and the
 * form's, where it is a string. Incomplete settings are accepted: missing fields get defaults, and
 * trigger keywords that aren't an array become an empty list.
 */
import type { WhatsAppMenuSettings } from '@/services/api/whatsApp'
import { textOrNull } from '@/utils/text'

/** The values of the form, with an empty text in place of null. */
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
/**
 * Follows from `toFormValues`, so a field added there joins the type by itself. `toMenuSettings`
 * copies fields by name and needs it added too.
 */
export type MenuBotValues = ReturnType<typeof toFormValues>

/**
 * The working hours skip `textOrNull`: an empty string becomes null, and other text is passed on
 * exactly as it is.
 */
export const toMenuSettings = (values: MenuBotValues): WhatsAppMenuSettings => ({
  isBotEnabled: values.isBotEnabled,
  triggerKeywords: values.triggerKeywords,
  welcomeMessage: textOrNull(values.welcomeMessage),
  menuButtonLabel: textOrNull(values.menuButtonLabel),
  orderButtonLabel: textOrNull(values.orderButtonLabel),
  contactButtonLabel: textOrNull(values.contactButtonLabel),
  menuUrlOverride: textOrNull(values.menuUrlOverride),
  awayMessage: textOrNull(values.awayMessage),
  workingHoursJson: values.workingHoursJson || null,
})
