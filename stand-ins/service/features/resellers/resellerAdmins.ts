/*
 * Lets a system admin manage the users of one reseller. Routes for a single user find it through
 * `adminOf`, and whatever takes access away also cuts off clients that are signed in.
 */
import { block, createAccount, setPassword } from '../../accounts'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { type User, users } from '../../people'
import { notFound } from '../../refusal'
import { adminsOf, resellers } from './resellers'

/**
 * Names the fields to send one by one, so the password stays out of every answer.
 */
const view = ({ id, firstName, lastName, email, phone, isActive, lastLoginAt }: User) => ({
  id,
  firstName,
  lastName,
  email,
  phone,
  isActive,
  lastLoginAt,
})

/**
 * Searches only the users of the given reseller. The id of anyone else's user therefore ends in a
 * 404, even if that user exists.
 */
function adminOf({ service }: Call, id: string, adminId: string) {
  const admin = adminsOf(service, resellers(service).get(id)).find(user => user.id === adminId)
  if (!admin) throw notFound('Kullanıcı bulunamadı.')
  return admin
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/resellers/:id/admins', ({ service }, id) => ({
      value: adminsOf(service, resellers(service).get(id)).map(view),
    })),
    post('/resellers/:id/admins', ({ service, body }, id) => {
      const { id: resellerId } = resellers(service).get(id)
      const account = {
        firstName: body.text('firstName'),
        lastName: body.text('lastName'),
        email: body.text('email'),
        phone: body.text('phone', ''),
        // Not trimmed, because blanks belong to a password.
        password: body.text('password', ''),
      }
      return view(createAccount(service, { ...account, role: 'ResellerAdmin', resellerId }))
    }),
    put('/resellers/:id/admins/:adminId/status', (call, id, adminId) => {
      const admin = adminOf(call, id, adminId)
      // Enabling needs only the flag, while disabling goes through `block`, which also shuts out a
      // client that is already signed in.
      if (call.body.flag('isActive')) admin.isActive = true
      else block(call.service, admin)
    }),
    post('/resellers/:id/admins/:adminId/reset-password', (call, id, adminId) => {
      const admin = adminOf(call, id, adminId)
      setPassword(admin, call.body.text('newPassword', ''))
      // A new password alone would leave sessions running that were opened with the old one.
      call.service.sessions.endWhere(({ user }) => user === admin)
    }),
    del('/resellers/:id/admins/:adminId', (call, id, adminId) => {
      const admin = adminOf(call, id, adminId)
      // Blocks while the account still exists, so that a signed-in client is refused at once and
      // not merely at its next login.
      block(call.service, admin)
      users(call.service).remove(admin.id)
    }),
  ],
})
