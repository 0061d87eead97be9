import { type CallOptions, get, post, put } from '../http/calls'

interface ModeThemeWish {
  /** Null for the default background. */
  modeBackgroundColor: string | null
  /** Empty for the default. */
  modeThemeAppearance: string
}

/** The colours of the business-mode screens, the same on every device of the business. */
export const modeThemeSettingsApi = {
  get: (options?: CallOptions) => get<unknown>('/settings/mode-background', undefined, options),
  update: (data: ModeThemeWish) => put<unknown>('/settings/mode-background', data),
  dismissHint: () => post<unknown>('/settings/mode-theme-hint/dismiss', {}),
}
