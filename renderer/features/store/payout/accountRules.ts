/*
 * Holds the rules of the payout account form as pure functions: filling it from the stored
 * account, formatting and checking the IBAN and tax number, and building the request. Most rules
 * compare the form with the stored account, because an empty IBAN or tax number means "unchanged"
 * once there is one. The components use the same need and fault functions that accountFaults
 * combines before a save, so what a field marks as required and what blocks saving stay in
 * agreement.
 */
import type { PayoutAccount, PayoutAccountRequest } from '@/services/api/marketplacePayout'
import { PayoutAccountType } from '@/services/enums/store'
import { compactIban, isValidIban, isValidTckn, isValidVkn } from '@/utils/identityNumbers'
import { textOrNull } from '@/utils/text'

export interface AccountForm {
  accountType: PayoutAccountType
  legalName: string
  /** Empty keeps the stored IBAN, which is never shown whole. `taxNumber` works likewise. */
  iban: string
  /**
   * Digits only, as the input strips the rest. Whether it is read as a VKN or a TCKN depends on
   * accountType.
   */
  taxNumber: string
  taxOffice: string
  authorizedPersonName: string
  phone: string
  email: string
  address: string
  acceptTerms: boolean
  /**
   * Asked for only when needsPassword says so, and left out of the request otherwise.
   */
  currentPassword: string
}

type Stored = PayoutAccount | null | undefined

/**
 * Never copies the masked IBAN or tax number into the form, where they would count as typed values
 * and be sent as changes. The terms and the password also start blank each time. Any type other
 * than Company, including none, becomes Individual.
 */
export const toAccountForm = (stored: Stored): AccountForm => ({
  accountType:
    stored?.accountType === PayoutAccountType.Company ? PayoutAccountType.Company : PayoutAccountType.Individual,
  legalName: stored?.legalName ?? '',
  iban: '',
  taxNumber: '',
  taxOffice: stored?.taxOffice ?? '',
  authorizedPersonName: stored?.authorizedPersonName ?? '',
  phone: stored?.phone ?? '',
  email: stored?.email ?? '',
  address: stored?.address ?? '',
  acceptTerms: false,
  currentPassword: '',
})

export const IBAN_LENGTH = 26

/** While it is typed: "TR33 0006 …", with "TR" in front of bare digits. */
export function formatIbanInput(text: string): string {
  // Drops whatever isn't a digit or capital letter after compacting, such as dots or dashes from a
  // pasted number.
  const signs = compactIban(text).replace(/[^0-9A-Z]/g, '')
  // The prefix goes on before the cut, so it counts towards the 26 characters. Typing "3300061"
  // gives "TR3300061", which is shown as "TR33 0006 1".
  const iban = (/^\d/.test(signs) ? `TR${signs}` : signs).slice(0, IBAN_LENGTH)
  // The lookahead sets a space only where another character follows. "TR33" therefore stays
  // without a trailing space, which would otherwise come straight back each time the user deleted
  // it.
  return iban.replace(/(.{4})(?=.)/g, '$1 ')
}

/** Undefined for an empty field. */
export function ibanFault(text: string): string | undefined {
  // The checks run from coarse to fine, so the message names the first thing to put right: the
  // country, then the length, and the check digits only for a complete Turkish IBAN.
  const iban = compactIban(text)
  if (!iban) return
  if (!iban.startsWith('TR')) return `IBAN "TR" ile başlamalıdır (yalnız Türk bankası IBAN'ı kabul edilir).`
  if (iban.length !== IBAN_LENGTH) return `IBAN TR + 24 haneden oluşmalıdır (şu an ${iban.length} karakter).`
  if (!isValidIban(iban)) return 'IBAN geçersiz — kontrol basamağı tutmuyor. Lütfen yeniden kontrol edin.'
}

export const isCompany = ({ accountType }: Pick<AccountForm, 'accountType'>) =>
  accountType === PayoutAccountType.Company

export function taxNumberFault({ accountType, taxNumber }: AccountForm): string | undefined {
  // An empty number is no fault here. Whether it may be empty depends on the stored account, which
  // accountFaults looks at.
  if (!taxNumber) return
  if (isCompany({ accountType }))
    return isValidVkn(taxNumber) ? undefined : 'Vergi kimlik numarası (VKN, 10 hane) geçersiz.'
  return isValidTckn(taxNumber) ? undefined : 'T.C. kimlik numarası (11 hane) geçersiz.'
}

/**
 * Used for comparing, measuring and sending the name alike, so changing "Ali Veli" to " Ali  Veli
 * " counts as no change and asks for no password. A change of capitals does count.
 */
const collapseWhitespace = (text: string | null | undefined) => (text ?? '').trim().replace(/\s+/g, ' ')

export const needsTermsAcceptance = (stored: Stored, currentVersion: string | null | undefined) =>
  !stored || stored.termsAcceptedVersion !== currentVersion

/** Needed for each change that decides where the money goes: another user of this session could divert it unnoticed. */
export const needsPassword = (form: AccountForm, stored: Stored) =>
  !stored ||
  form.accountType !== stored.accountType ||
  collapseWhitespace(form.legalName) !== collapseWhitespace(stored.legalName) ||
  compactIban(form.iban) !== '' ||
  form.taxNumber !== ''

/**
 * A number stored for one account type can't serve the other, so a change of type needs a new one
 * even if an account exists.
 */
export const needsTaxNumber = (form: AccountForm, stored: Stored) => !stored || form.accountType !== stored.accountType

type Faults = { [Name in keyof AccountForm]?: string }

/** The faults that prevent saving, in the order of the fields. */
export function accountFaults(form: AccountForm, stored: Stored, termsVersion: string | null | undefined): Faults {
  // Measured after collapsing, so spaces can't lift a name to the minimum of 3 characters.
  const { length } = collapseWhitespace(form.legalName)
  const missingTaxNumber = isCompany(form)
    ? 'Vergi kimlik numarası (VKN) zorunludur.'
    : 'T.C. kimlik numarası zorunludur.'
  // The order of the keys matters: the form reports the first fault it finds in this object. An
  // empty IBAN is a fault only without a stored account, and a missing tax number is told apart
  // from an invalid one.
  return {
    legalName:
      length < 3 || length > 200
        ? 'Hesap sahibi ünvanı / ad soyad 3–200 karakter olmalıdır (IBAN sahibiyle birebir aynı).'
        : undefined,
    iban: compactIban(form.iban) || stored ? ibanFault(form.iban) : 'IBAN zorunludur.',
    taxNumber: !form.taxNumber && needsTaxNumber(form, stored) ? missingTaxNumber : taxNumberFault(form),
    email: form.email.trim() && !form.email.includes('@') ? 'E-posta geçersiz.' : undefined,
    acceptTerms:
      needsTermsAcceptance(stored, termsVersion) && !form.acceptTerms
        ? 'Devam etmek için pazaryeri ödeme hizmeti koşullarını onaylayın.'
        : undefined,
    currentPassword:
      needsPassword(form, stored) && !form.currentPassword ? 'Güvenlik için mevcut şifrenizi girin.' : undefined,
  }
}

/**
 * Empty fields become null, which for the IBAN and tax number means "keep the stored one". A
 * password typed before the user undid the change is dropped, because its field is no longer shown
 * and needsPassword is false again.
 */
export const toAccountRequest = (
  form: AccountForm,
  stored: Stored,
  termsVersion: string | null | undefined,
): PayoutAccountRequest => ({
  accountType: form.accountType,
  legalName: collapseWhitespace(form.legalName),
  iban: compactIban(form.iban) || null,
  taxNumber: textOrNull(form.taxNumber),
  taxOffice: textOrNull(form.taxOffice),
  authorizedPersonName: textOrNull(form.authorizedPersonName),
  phone: textOrNull(form.phone),
  email: textOrNull(form.email),
  address: textOrNull(form.address),
  acceptTerms: form.acceptTerms,
  termsVersion: termsVersion ?? null,
  currentPassword: needsPassword(form, stored) ? form.currentPassword || null : null,
})
