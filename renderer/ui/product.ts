/** What this build calls itself. */
export const APP_TITLE: string = import.meta.env.VITE_APP_TITLE || 'Korvanta'

/** International digits without a plus sign. Each build names its own support line. */
export const SUPPORT_WHATSAPP_NUMBER: string = import.meta.env.VITE_SUPPORT_WHATSAPP_NUMBER || '908500000000'
export const SUPPORT_PHONE_DISPLAY = `0${SUPPORT_WHATSAPP_NUMBER.slice(-10)}`.replace(
  /^(\d{4})(\d{3})(\d{2})(\d{2})$/,
  '$1 $2 $3 $4',
)
export const SUPPORT_WHATSAPP_TEXT = 'Merhaba, Korvanta hakkında destek almak istiyorum.'
export const SUPPORT_WHATSAPP_URL = `https://wa.me/${SUPPORT_WHATSAPP_NUMBER}?text=${encodeURIComponent(SUPPORT_WHATSAPP_TEXT)}`
