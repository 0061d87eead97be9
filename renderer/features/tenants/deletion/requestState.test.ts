/*
 * Checks the rules of `requestState` with tables of cases. `request` supplies a request that
 * passes every check, and a row lists just the fields that differ, so its expected result follows
 * from those fields.
 */
import { expect, test } from 'vitest'
import type { AccountDeletionRequest } from '@/services/api/accountDeletionRequests'
import { DeletionRequestStatus } from '@/services/enums/deletionRequests'
import { accountState, accountSummary, requestAction, requestRemarks } from './requestState'

/**
 * Pending, confirmed, with a valid address and an active account: with no changes this gives
 * 'Aktif' and 'suspend'. `details` is spread last, so an explicit undefined also replaces a
 * default, which the rows for missing flags rely on.
 */
const request = (details: Partial<AccountDeletionRequest>): AccountDeletionRequest => ({
  id: '1',
  createdAt: '',
  email: 'ayse@posta.test',
  source: 'email',
  isVerified: true,
  emailValid: true,
  status: DeletionRequestStatus.Pending,
  statusName: '',
  userExists: true,
  userIsActive: true,
  ...details,
})

// The third value is the text of the account state. The fourth is the action's kind, or its text
// if the action is refused. The processed row also has `isVerified: false`, which shows that the
// status is tested before the confirmation.
test.each([
  ['a confirmed request', {}, 'Aktif', 'suspend'],
  ['a request without a confirmation flag', { isVerified: undefined }, 'Aktif', 'suspend'],
  ['an unconfirmed request', { isVerified: false }, 'Aktif', 'resend'],
  [
    'an unconfirmed request with an invalid address',
    { isVerified: false, emailValid: false },
    'Aktif',
    'Onay bağlantısı gönderilemez',
  ],
  ['a request with an invalid address', { emailValid: false }, 'Aktif', 'Askıya alınamaz — e-posta adresi geçersiz'],
  [
    'a request from the program, whose address doesn’t matter',
    { source: 'in-app', emailValid: false },
    'Aktif',
    'suspend',
  ],
  [
    'a request that matches several accounts',
    { userExists: false, userMatchAmbiguous: true },
    'Birden fazla hesapla eşleşiyor',
    'Askıya alınamaz — hesabı kullanıcı yönetiminden belirleyin',
  ],
  ['a request for a deleted account', { userExists: false, userId: '7' }, 'Bağlı hesap bulunamadı', 'none'],
  ['a request without an account', { userExists: false }, 'Kullanıcı yok', 'none'],
  ['a request for a suspended account', { userIsActive: undefined }, 'Askıda', 'none'],
  ['a processed request', { status: DeletionRequestStatus.Processed, isVerified: false }, 'Aktif', 'none'],
] as const)('%s', (_, details, state, expected) => {
  expect(accountState(request(details)).text).toBe(state)
  const action = requestAction(request(details))
  // The kind 'refused' has several reasons, so its text is compared to tell them apart.
  expect(action.kind === 'refused' ? action.text : action.kind).toBe(expected)
})

// The whole list is compared, in order: the source first, then what is odd about the address. The
// third row keeps `userExists: true` from the defaults, which the contact address remark needs.
test.each([
  [{}, ['E-posta · e-posta doğrulandı']],
  [{ source: 'web-form', isVerified: false }, ['Web formu · doğrulanmadı']],
  [{ source: 'in-app', emailIsAccountEmail: false }, ['Uygulama içi', 'İletişim e-postası — doğrulanmamış']],
  [{ emailValid: false }, ['E-posta · e-posta doğrulandı', 'Geçersiz e-posta biçimi — işlenemez']],
] as const)('the remarks about the address with %o', (details, texts) =>
  expect(requestRemarks(request(details)).map(({ text }) => text)).toEqual(texts),
)

// In the second row the addresses differ only in case, so none is shown. In the last one there is
// no `userEmail`, and the contact address leads to 'hesapta e-posta yok'.
test.each([
  [{ userFullName: 'Ayşe Kurt', userPhone: '0532', userRole: 'Staff' }, 'Ayşe Kurt · 0532 · Staff'],
  [{ email: 'AYSE@POSTA.TEST', userEmail: 'ayse@posta.test' }, 'İsimsiz'],
  [{ userEmail: 'baska@posta.test' }, 'İsimsiz · Hesap e-postası: baska@posta.test'],
  [{ source: 'in-app', emailIsAccountEmail: false }, 'İsimsiz · hesapta e-posta yok'],
] as const)('the account with %o', (details, summary) => expect(accountSummary(request(details))).toBe(summary))
