/*
 * Gives a system administrator short-lived owner accounts in a business, with routes to open, list
 * and revoke them. No record is kept beside the user table: listing and revoking both recognise
 * such an account through `isSupportLogin`.
 */
import { randomBytes } from 'node:crypto'
import { block, createAccount } from '../../accounts'
import { del, feature, get, post } from '../../feature'
import { isSupportLogin, users } from '../../people'
import { notFound } from '../../refusal'
import { tenantInCharge } from '../tenants/tenants'

const VALID_MS = 24 * 60 * 60 * 1000

// Temporary accounts with which the support team signs in to a business in its owner's place.
feature({
  for: ['SystemAdmin'],
  routes: [
    post('/tenants/:id/support-user', (call, id) => {
      const password = randomBytes(9).toString('base64url')
      const user = createAccount(call.service, {
        role: 'SalonOwner',
        firstName: 'Destek',
        lastName: 'Ekibi',
        email: `destek-${randomBytes(4).toString('hex')}@korvanta.test`,
        password,
        tenantId: tenantInCharge(call, id).id,
        expiresAt: new Date(Date.now() + VALID_MS).toISOString(),
      })
      // The password is generated in this call, and the list route below doesn't return it, so the
      // caller has to keep it from this answer.
      return { email: user.email, password, expiresAt: user.expiresAt }
    }),
    get('/tenants/:id/support-users', (call, id) => {
      const tenant = tenantInCharge(call, id)
      return users(call.service)
        .all.filter(user => isSupportLogin(user, tenant))
        .slice(-50)
        .toReversed()
        .map(({ id, email, expiresAt, isActive }) => {
          // Only the end is stored, so the creation time is worked back from it: an account that
          // ends on 2 May at 10:00 was created on 1 May at 10:00. A new VALID_MS would shift the
          // times shown for existing accounts.
          const end = Date.parse(expiresAt ?? '')
          const createdAt = new Date(end - VALID_MS).toISOString()
          return { userId: id, emailHint: email, createdAt, expiresAt, isActive, isExpired: end < Date.now() }
        })
    }),
    del('/tenants/:id/support-users/:userId', (call, id, userId) => {
      const user = users(call.service).get(userId)
      // Without this check, the route would block whatever user id it is given.
      if (!isSupportLogin(user, tenantInCharge(call, id))) throw notFound()
      block(call.service, user)
    }),
  ],
})
