/** Settings are fixed at build time. A white-label or kiosk build sets them in its environment. */
const setting = (name: string, fallback: string): string => import.meta.env[name] || fallback

export const APP_TITLE = setting('VITE_APP_TITLE', 'Korvanta')
/** Sold under another provider's brand: no links to our own sites and support. */
export const WHITE_LABEL_BUILD = setting('VITE_WHITE_LABEL', '') === '1'
/** For a counter with one fixed business mode: no online-shop pages, and no switch to other modes. */
export const KIOSK_BUILD = setting('VITE_KIOSK', '') === '1'

export const BUILD_INFO = {
  /** A full hash, or "bilinmiyor" if the build didn't get one. */
  commit: setting('VITE_COMMIT', 'bilinmiyor'),
  commitDate: setting('VITE_COMMIT_DATE', ''),
  buildTime: setting('VITE_BUILD_TIME', ''),
}
export type BuildInfo = typeof BUILD_INFO

/** The reason for a lost connection if the clock shows a time before this build, when no certificate is valid yet. */
export const clockFault = (now = new Date()): string | null =>
  now < new Date(BUILD_INFO.buildTime)
    ? 'Bilgisayarın tarihi yanlış olduğu için bağlanılamıyor. Tarihi ve saati düzeltin.'
    : null

/** Where the server sends live events, such as new orders. Begins with a slash. */
export const HUB_PATH = setting('VITE_HUB_PATH', '/hub')

export const LOGIN_FOOTER_TEXT = setting('VITE_LOGIN_FOOTER', `© ${APP_TITLE} · İşletme yönetimi`)
export const PUBLIC_SITE = setting('VITE_PUBLIC_SITE', 'https://www.korvanta.example')
export const REGISTER_URL = `${PUBLIC_SITE}/register`
/** Where guests read the menus of all businesses. */
export const MENU_SITE_URL = setting('VITE_MENU_SITE', 'https://menu.korvanta.example')
export const MOBILE_SITE_URL = setting('VITE_MOBILE_SITE', 'https://m.korvanta.example')

/** Where shoppers find the shops of all businesses. */
export const SHOPPING_SITE = setting('VITE_SHOPPING_SITE', 'tarvesa.example')
/** Where the public looks around in bazaars and their shops. */
export const BOOKING_SITE_URL = setting('VITE_BOOKING_SITE', `https://${SHOPPING_SITE}`)
/** Where customers order from restaurants. */
export const ORDERING_SITE = setting('VITE_ORDERING_SITE', 'dulmaro.example')

/** Shows catalogues to their readers. The content policy in `index.html` allows frames of this site only. */
export const CATALOG_SITE_URL: string = import.meta.env.VITE_CATALOG_SITE

/** Where the server keeps uploaded files. */
export const FILE_STORAGE_HOST = setting('VITE_FILE_STORAGE_HOST', 'files.korvanta.example')
/** More hosts from which shoppers' files may be opened, separated by commas. A leading dot allows all subdomains. */
export const EXTRA_ATTACHMENT_HOSTS = setting('VITE_ATTACHMENT_HOSTS', '')
/** The SMS provider's address, for accounts that don't name another one. */
export const SMS_PROVIDER_URL = setting('VITE_SMS_PROVIDER', 'https://api.netgsm.com.tr')
/** Shows photos of a street. */
export const STREET_VIEW_MAPS = setting('VITE_STREET_VIEW', 'https://maps.google.com')
/** Gets the mails with which people ask for the deletion of their account. */
export const INFORMATION_MAILBOX = setting('VITE_INFORMATION_MAILBOX', 'bilgi@korvanta.example')
/** Serves the fonts of the menu that a business designs itself. */
export const WEB_FONTS_URL = setting('VITE_WEB_FONTS', 'https://fonts.googleapis.com')

/** International digits without a plus sign. */
const SUPPORT_WHATSAPP_NUMBER = setting('VITE_SUPPORT_PHONE', '908500000000')
export const SUPPORT_PHONE_DISPLAY = SUPPORT_WHATSAPP_NUMBER.replace(/^90(\d{3})(\d{3})(\d{2})(\d{2})$/, '0$1 $2 $3 $4')
const SUPPORT_WHATSAPP_TEXT = 'Merhaba, Korvanta hakkında destek almak istiyorum.'
export const SUPPORT_WHATSAPP_URL = `https://wa.me/${SUPPORT_WHATSAPP_NUMBER}?text=${encodeURIComponent(SUPPORT_WHATSAPP_TEXT)}`
