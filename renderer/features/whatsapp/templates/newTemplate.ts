/*
 * Holds the choices, the starting values and the rules of the form for a new template.
 * `templateRefusal` checks the raw form values, then `toNewTemplate` turns them into the request;
 * both trim the name and the text, so what was checked is what is sent.
 */
import type { NewWhatsAppTemplate } from '@/services/api/whatsApp'
import { textOrNull } from '@/utils/text'

export const TEMPLATE_LANGUAGES = [
  { value: 'tr', label: 'Türkçe (tr)' },
  { value: 'en', label: 'İngilizce (en)' },
  { value: 'en_US', label: 'İngilizce - ABD (en_US)' },
  { value: 'ar', label: 'Arapça (ar)' },
  { value: 'de', label: 'Almanca (de)' },
  { value: 'ru', label: 'Rusça (ru)' },
]

export const TEMPLATE_CATEGORIES = [
  { value: 'UTILITY', label: 'Hizmet (UTILITY)', hint: 'Sipariş/randevu/ödeme bilgilendirmeleri' },
  { value: 'MARKETING', label: 'Pazarlama (MARKETING)', hint: 'Kampanya ve tanıtım mesajları' },
  { value: 'AUTHENTICATION', label: 'Doğrulama (AUTHENTICATION)', hint: 'Tek kullanımlık kod gönderimi' },
]

/**
 * The language and category must be values from the lists above, or the selects would start
 * without a matching option.
 */
export const EMPTY_TEMPLATE = {
  name: '',
  language: 'tr',
  category: 'UTILITY',
  headerText: '',
  bodyText: '',
  footerText: '',
}
type TemplateValues = typeof EMPTY_TEMPLATE

/**
 * Gives the first broken rule, or undefined if the form may be sent. The blank check comes first
 * because the pattern would refuse an empty name too, with a less fitting message.
 */
export function templateRefusal({ name, bodyText }: TemplateValues): string | undefined {
  if (!name.trim()) return 'Şablon adı zorunludur'
  if (!/^[a-z0-9_]+$/.test(name.trim())) return 'Şablon adı yalnızca küçük harf, rakam ve alt çizgi (_) içerebilir'
  if (!bodyText.trim()) return 'Şablon metni zorunludur'
}

export const toNewTemplate = (values: TemplateValues): NewWhatsAppTemplate => ({
  ...values,
  name: values.name.trim(),
  bodyText: values.bodyText.trim(),
  headerText: textOrNull(values.headerText),
  footerText: textOrNull(values.footerText),
})
