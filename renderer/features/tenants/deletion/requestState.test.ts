import { expect, test } from 'vitest'
import type { AccountDeletionRequest } from '@/services/api/accountDeletionRequests'
import { DeletionRequestStatus } from '@/services/enums/deletionRequests'
import { accountState, accountSummary, requestAction, requestRemarks } from './requestState'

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

test.each([
  ['a confirmed one', {}, 'Aktif', 'suspend'],
  ['one without a word on confirmation', { isVerified: undefined }, 'Aktif', 'suspend'],
  ['one that waits for its owner', { isVerified: false }, 'Aktif', 'resend'],
  ['one that waits at no address', { isVerified: false, emailValid: false }, 'Aktif', 'Onay bağlantısı gönderilemez'],
  ['one without an address', { emailValid: false }, 'Aktif', 'Askıya alınamaz — e-posta adresi geçersiz'],
  [
    'one from the program, whose address counts for nothing',
    { source: 'in-app', emailValid: false },
    'Aktif',
    'suspend',
  ],
  [
    'one that fits several accounts',
    { userExists: false, userMatchAmbiguous: true },
    'Birden fazla hesapla eşleşiyor',
    'Askıya alınamaz — hesabı kullanıcı yönetiminden belirleyin',
  ],
  ['one of a deleted account', { userExists: false, userId: '7' }, 'Bağlı hesap bulunamadı', 'none'],
  ['one of nobody', { userExists: false }, 'Kullanıcı yok', 'none'],
  ['one of a closed account', { userIsActive: undefined }, 'Askıda', 'none'],
  ['a settled one', { status: DeletionRequestStatus.Processed, isVerified: false }, 'Aktif', 'none'],
] as const)('%s', (_, details, state, expected) => {
  expect(accountState(request(details)).text).toBe(state)
  const action = requestAction(request(details))
  expect(action.kind === 'refused' ? action.text : action.kind).toBe(expected)
})

test.each([
  [{}, ['E-posta · e-posta doğrulandı']],
  [{ source: 'web-form', isVerified: false }, ['Web formu · doğrulanmadı']],
  [{ source: 'in-app', emailIsAccountEmail: false }, ['Uygulama içi', 'İletişim e-postası — doğrulanmamış']],
  [{ emailValid: false }, ['E-posta · e-posta doğrulandı', 'Geçersiz e-posta biçimi — işlenemez']],
] as const)('the remarks about the address with %o', (details, texts) =>
  expect(requestRemarks(request(details)).map(({ text }) => text)).toEqual(texts),
)

test.each([
  [{ userFullName: 'Ayşe Kurt', userPhone: '0532', userRole: 'Staff' }, 'Ayşe Kurt · 0532 · Staff'],
  [{ email: 'AYSE@POSTA.TEST', userEmail: 'ayse@posta.test' }, 'İsimsiz'],
  [{ userEmail: 'baska@posta.test' }, 'İsimsiz · Hesap e-postası: baska@posta.test'],
  [{ source: 'in-app', emailIsAccountEmail: false }, 'İsimsiz · hesapta e-posta yok'],
] as const)('the account with %o', (details, summary) => expect(accountSummary(request(details))).toBe(summary))
