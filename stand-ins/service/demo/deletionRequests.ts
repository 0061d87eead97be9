/*
 * Seeds account deletion requests for the system administrator, together with the accounts that
 * some of them refer to. The requests differ in source, verification, status and in how well their
 * address matches an account. The accounts are created in the salon's tenant, before the requests
 * that depend on them.
 */
import { DeletionRequestStatus } from '@/services/enums/deletionRequests'
import { block } from '../accounts'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { deletionRequests } from '../features/tenants/deletionRequests'
import { users } from '../people'
import type { RowOf } from '../tables'

// A request in each state that administrators meet.
feature({
  for: ['SystemAdmin'],
  seed({ service, people, salon }) {
    // The second argument spreads the requests over the day, from 10 to 16: a request 9 days old
    // gets 10 + 2 = 12. Fields in the request come last and win over createdAt.
    const add = (days: number, request: Partial<RowOf<typeof deletionRequests>>) =>
      deletionRequests(service).add({ createdAt: daysAgo(days, 10 + (days % 7)), ...request })
    const customerOf = (email: string, firstName: string) =>
      users(service).add({
        firstName,
        lastName: 'Kurt',
        email,
        phone: '0537 000 88 20',
        password: 'demo1234',
        tenantId: salon.id,
      })

    add(1, {
      email: 'technik@ihlamur.test',
      userId: people.technician.id,
      isVerified: true,
      reason: 'İşten ayrılıyorum, hesabımın kapatılmasını istiyorum.',
    })
    add(2, { email: 'merve.ozturk@posta.test', source: 'web-form', reason: 'Artık kullanmıyorum' })
    // The same incomplete address arrives through two sources, and only the second request is
    // verified.
    add(3, { email: 'kadir@ihlamur', source: 'web-form', reason: 'Hesabımı silin' })
    add(4, { email: 'kadir@ihlamur', source: 'email', isVerified: true, adminNotes: 'Eski sistemden taşındı' })
    // Two accounts differ only in the case of their address, and the request below uses a third
    // spelling without a userId, so the address alone does not settle which account is meant.
    customerOf('gul@posta.test', 'Gül')
    customerOf('Gul@posta.test', 'Gülay')
    add(6, { email: 'GUL@posta.test', source: 'email', isVerified: true, reason: 'KVKK kapsamında silinsin' })
    customerOf('ışıl@çiçek.test', 'Işıl')
    add(9, {
      email: 'ışıl@çiçek.test',
      emailAscii: 'xn--l-2yab7b@xn--iek-1lac.test',
      source: 'web-form',
      isVerified: true,
      reason: 'Bilgilerimin silinmesini istiyorum',
    })
    // This userId matches no account created here.
    add(12, { email: 'eski@posta.test', userId: 'deleted-account', isVerified: true, reason: 'Hesabımı kapatın' })
    const gone = customerOf('tolga@posta.test', 'Tolga')
    // The account is blocked as well, so that it agrees with the processed request that follows.
    block(service, gone)
    add(20, {
      email: gone.email,
      userId: gone.id,
      isVerified: true,
      status: DeletionRequestStatus.Processed,
      processedAt: daysAgo(18, 15),
      reason: 'İşletmem kapandı',
    })
    add(25, {
      email: 'bilinmeyen@posta.test',
      source: 'email',
      status: DeletionRequestStatus.Rejected,
      processedAt: daysAgo(24, 11),
      adminNotes: 'Adresin sahibi talebi reddetti',
    })
  },
})
