import { get, post, put, unwrapped } from '../http/calls'

/** Settings of the business's public pages: its menu, its booking page and its online shop. */
export interface MenuSiteSettings extends Partial<OnlineBookingInput> {
  /** Undefined while the business has no public menu. The addresses below aren't valid then. */
  publicSlug?: string
  menuUrl?: string
  menuShortUrl?: string
  /** Undefined means "classic". */
  menuTemplate?: string
  /** Name of a stored object, as is `menuBackgroundImage`. */
  menuCoverImage?: string | null
  menuBackgroundImage?: string | null
  businessName?: string
  /** Used if `businessName` is missing or empty. */
  salonName?: string
  bookingUrl?: string
  shortUrl?: string
  /** True if product reviews wait for the business's approval. */
  productReviewPreModeration?: boolean
  salesUrl?: string
  /** If undefined, `salesShortUrl` isn't valid. */
  shortCode?: string
  salesShortUrl?: string
}

export interface OnlineBookingInput {
  isOnlineBookingEnabled: boolean
  showServicesInBooking: boolean
  showProductsInBooking: boolean
  onlineBookingMaxDaysAhead: number
  onlineBookingMinHoursAhead: number
  /** A setting of the online shop. Sent as well, because the server overwrites the whole record. */
  isOnlineSalesEnabled: boolean
}

/** A flag that is left out keeps its value. */
export type OnlineSalesFlags = Partial<Pick<MenuSiteSettings, 'isOnlineSalesEnabled' | 'productReviewPreModeration'>>

export const onlineBookingSettingsApi = {
  get: () => unwrapped(get<MenuSiteSettings>('/settings/online-booking')),
  update: (data: OnlineBookingInput) => put('/settings/online-booking', data),
  /** Returns the flags that the answer names. Servers may send null for the others. */
  async updateOnlineSales(flags: OnlineSalesFlags): Promise<OnlineSalesFlags> {
    const answer = await put<object | null>('/settings/online-sales', flags)
    return Object.fromEntries(Object.entries(answer ?? {}).filter(([, value]) => typeof value === 'boolean'))
  },
}

/** Reads the settings for an administrator who sets the business up. */
export const menuSetupApi = { get: () => unwrapped(get<MenuSiteSettings>('/settings/menu-setup')) }

export const menuTemplateApi = {
  update: (template: string) => put('/settings/menu-template', { template }),
}

/** The business's own design for its menu. It is edited as a draft and then published. */
export interface MenuCustomTemplateState {
  /** Whether guests see the published design now. */
  isActive?: boolean
  /** `config` is stored as it was sent, so it may come from an older version of the program. */
  draft?: { config?: unknown; updatedAt?: string } | null
  published?: { config?: unknown; publishedAt?: string } | null
  /** Replaces the program's own list of fonts, unless it is empty. `palettePresets` does so for the palettes. */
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
  /** Both pictures are always sent. Null removes a picture. */
  update: (images: { coverImage: string | null; backgroundImage: string | null }) =>
    put('/settings/menu-images', images),
}
