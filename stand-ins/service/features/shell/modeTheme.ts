/*
 * Reads and changes the theme fields kept on the business itself; both changing routes are for its
 * owner and answer with the fields as they now stand.
 */
import { feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'

const theme = ({ modeBackgroundColor, modeThemeAppearance, modeThemeHintDismissed }: Tenant) => ({
  modeBackgroundColor,
  modeThemeAppearance,
  modeThemeHintDismissed,
})

feature({ routes: get('/settings/mode-background', ({ tenant }) => theme(tenant)) })

feature({
  for: ['SalonOwner'],
  routes: [
    put('/settings/mode-background', ({ tenant, body }) => {
      tenant.modeBackgroundColor = body.textOrNull('modeBackgroundColor')
      tenant.modeThemeAppearance = body.textOrNull('modeThemeAppearance')
      return theme(tenant)
    }),
    post('/settings/mode-theme-hint/dismiss', ({ tenant }) => {
      // Goes one way: the routes here can't bring the hint back.
      tenant.modeThemeHintDismissed = true
      return theme(tenant)
    }),
  ],
})
