import { get, post, put, unwrapped } from '../http/calls'

/** How the business shows itself to the public: its menu, its booking page and its online shop. */
export interface MenuSiteSettings extends Partial<OnlineBookingInput> {
  /** Without it there is no public menu yet, and the addresses mean nothing. */
  publicSlug?: string
  menuUrl?: string
  menuShortUrl?: string
  /** Missing: "classic". */
  menuTemplate?: string
  /** Object names. */
  menuCoverImage?: string | null
  menuBackgroundImage?: string | null
  businessName?: string
  /** The name from before there was a `businessName`. */
  salonName?: string
  bookingUrl?: string
  shortUrl?: string
  /** Product reviews wait for the business's approval. */
  productReviewPreModeration?: boolean
  salesUrl?: string
  /** Without it the short address of the shop means nothing. */
  shortCode?: string
  salesShortUrl?: string
}

export interface OnlineBookingInput {
  isOnlineBookingEnabled: boolean
  showServicesInBooking: boolean
  showProductsInBooking: boolean
  onlineBookingMaxDaysAhead: number
  onlineBookingMinHoursAhead: number
  /** Belongs to the online shop, but the server writes the whole record. */
  isOnlineSalesEnabled: boolean
}

/** What is left out keeps its value. */
export type OnlineSalesFlags = Partial<Pick<MenuSiteSettings, 'isOnlineSalesEnabled' | 'productReviewPreModeration'>>

export const onlineBookingSettingsApi = {
  get: () => unwrapped(get<MenuSiteSettings>('/settings/online-booking')),
  update: (data: OnlineBookingInput) => put('/settings/online-booking', data),
  updateOnlineSales: (flags: OnlineSalesFlags) => put<OnlineSalesFlags>('/settings/online-sales', flags),
}

/** The same settings, for an administrator who sets the business up. */
export const menuSetupApi = { get: () => unwrapped(get<MenuSiteSettings>('/settings/menu-setup')) }

export const menuTemplateApi = {
  update: (template: string) => put('/settings/menu-template', { template }),
}

/** The look that the business designs itself: first a draft, then in public. */
export interface MenuCustomTemplateState {
  /** Guests see it now. */
  isActive?: boolean
  /** Configurations are stored as they were sent, also those of older versions. */
  draft?: { config?: unknown; updatedAt?: string } | null
  published?: { config?: unknown; publishedAt?: string } | null
  /** Both take the place of the program's own lists, unless they are empty. */
  allowedFonts?: string[] | null
  palettePresets?: { name: string; palette: Record<PaletteField, string> }[] | null
}

type PaletteField = 'bg' | 'surface' | 'text' | 'textMuted' | 'accent' | 'accentText'

const CUSTOM_TEMPLATE = '/settings/menu-custom-template'

export const menuCustomTemplateApi = {
  getConfig: () => get<MenuCustomTemplateState>(CUSTOM_TEMPLATE),
  saveDraft: (config: object) => put<Pick<MenuCustomTemplateState, 'draft'>>(`${CUSTOM_TEMPLATE}/draft`, { config }),
  publish: () => post<Pick<MenuCustomTemplateState, 'isActive' | 'published'>>(`${CUSTOM_TEMPLATE}/publish`),
  unpublish: () => post<Pick<MenuCustomTemplateState, 'isActive'>>(`${CUSTOM_TEMPLATE}/unpublish`),
}

export const menuImagesSettingsApi = {
  /** Always both: null takes a picture away. */
  update: (images: { coverImage: string | null; backgroundImage: string | null }) =>
    put('/settings/menu-images', images),
}
