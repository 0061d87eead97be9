/*
 * Serves the panel in which a reseller manages its own profile, logo and mail account. No route
 * takes a reseller's id: each starts from the signed-in user through `ownReseller`, so nobody can
 * name another reseller. The mail password goes out only as a mask, which the update route
 * recognises when it comes back.
 */
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { table } from '../../tables'
import { keepFiles } from '../shell/files'
import { ownReseller, statsOf } from './resellers'

/** Mail account from which a reseller's mails are sent. */
export const mailAccounts = table({
  smtpHost: '',
  smtpPort: 587,
  smtpUsername: '',
  smtpPassword: '',
  fromEmail: '',
  fromName: '',
  useSsl: true,
  isEnabled: false,
  lastTestedAt: null as string | null,
  lastTestSuccess: false,
  lastTestError: null as string | null,
})

const STORED_PASSWORD_MASK = '********'

const mailAccountOf = (call: Call) => mailAccounts(ownReseller(call)).single

/**
 * Replaces the password by the mask, or by '' if none is stored. `hasPassword` tells the two apart
 * without comparing texts.
 */
function mailAccountView(call: Call) {
  const { id: _, smtpPassword, ...account } = mailAccountOf(call)
  const hasPassword = smtpPassword !== ''
  return { ...account, hasPassword, smtpPassword: hasPassword ? STORED_PASSWORD_MASK : '' }
}

feature({
  for: ['ResellerAdmin'],
  routes: [
    get('/reseller-panel/me', call => {
      const { notes: _, ...reseller } = ownReseller(call)
      return { reseller, stats: statsOf(call.service, ownReseller(call)) }
    }),
    put('/reseller-panel/profile', call => {
      // Copies these five fields only. Others in the body, such as a slug, have no effect.
      Object.assign(ownReseller(call), {
        brandName: call.body.text('brandName'),
        contactEmail: call.body.text('contactEmail'),
        contactPhone: call.body.text('contactPhone'),
        primaryColor: call.body.textOrNull('primaryColor'),
        address: call.body.textOrNull('address'),
      })
    }),
    post('/reseller-panel/logo', async call => {
      const reseller = ownReseller(call)
      const [logo] = await keepFiles(call, 'file', 'reseller-logos')
      // If no file was kept, the logo is cleared, just as by the delete route.
      reseller.logoUrl = logo?.url ?? null
      return { value: { logoUrl: reseller.logoUrl } }
    }),
    del('/reseller-panel/logo', call => {
      ownReseller(call).logoUrl = null
    }),
    get('/reseller-panel/email-config', call => ({ value: mailAccountView(call) })),
    put('/reseller-panel/email-config', call => {
      const { body } = call
      // The mask means "unchanged": the spread of `false` then adds no field, and the stored
      // password stays. Any other text replaces it, and an empty or missing one clears it.
      const typed = body.text('smtpPassword', '')
      Object.assign(mailAccountOf(call), {
        smtpHost: body.text('smtpHost', ''),
        smtpPort: body.number('smtpPort'),
        smtpUsername: body.text('smtpUsername', ''),
        fromEmail: body.text('fromEmail', ''),
        fromName: body.text('fromName', ''),
        useSsl: body.flag('useSsl'),
        isEnabled: body.flag('isEnabled'),
        ...(typed !== STORED_PASSWORD_MASK && { smtpPassword: typed }),
      })
    }),
  ],
})
