import { get, post, put } from '../http/calls'
import type { ValueEnvelope } from '../lists'

/** The business's public menu. Other settings of the same record belong to other screens. */
export interface MenuSiteSettings {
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
}

type SettingsAnswer = MenuSiteSettings | ValueEnvelope<MenuSiteSettings>

export const onlineBookingSettingsApi = { get: () => get<SettingsAnswer>('/settings/online-booking') }

/** The same settings, for an administrator who sets the business up. */
export const menuSetupApi = { get: () => get<SettingsAnswer>('/settings/menu-setup') }

export const menuTemplateApi = {
  update: (template: string) => put('/settings/menu-template', { template }),
}

const CUSTOM_TEMPLATE = '/settings/menu-custom-template'

/** The look that the business designs itself: first a draft, then in public. */
export const menuCustomTemplateApi = {
  getConfig: () => get<unknown>(CUSTOM_TEMPLATE),
  saveDraft: (config: object) => put<{ updatedAt?: string }>(`${CUSTOM_TEMPLATE}/draft`, { config }),
  publish: () => post<{ isActive?: boolean; publishedAt?: string }>(`${CUSTOM_TEMPLATE}/publish`),
  unpublish: () => post<{ isActive?: boolean }>(`${CUSTOM_TEMPLATE}/unpublish`),
}

export const menuImagesSettingsApi = {
  /** Always both: null takes a picture away. */
  update: (images: { coverImage: string | null; backgroundImage: string | null }) =>
    put('/settings/menu-images', images),
}
