/*
 * Stores the bank account a business is paid out to, along with its web shop's checkout settings.
 * A save passes its checks of IBAN, tax number, terms and password before the account is written,
 * and a changed identity sends the account back to pending unless it is suspended. The platform's
 * decision arrives separately, through an exported function that writes to the same row. Card
 * payment is offered at checkout while four conditions hold together: the shop's own switch, the
 * platform's card offer, an approved account and an accepted fee disclosure.
 */
import { PayoutAccountType, PayoutAccountStatus as Status } from '@/services/enums/store'
import { compactIban, isValidIban, isValidTckn, isValidVkn } from '@/utils/identityNumbers'
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { checkFees, feeAckOf } from '../payments/feeDisclosure'
import { offersCards, platformSettings } from '../payouts/platformSettings'

/**
 * Compared with the version stored on the account. A new value here makes the next save of an
 * account that accepted an earlier one require `acceptTerms` again.
 */
const TERMS_VERSION = '2026-04'

/**
 * Starting values of a row. The casts on the null fields widen their types, so that the table also
 * accepts text there later.
 */
const NO_ACCOUNT = {
  accountType: PayoutAccountType.Company,
  legalName: '',
  iban: '',
  taxNumber: '',
  taxOffice: null as string | null,
  authorizedPersonName: null as string | null,
  phone: null as string | null,
  email: null as string | null,
  address: null as string | null,
  status: Status.Pending,
  reviewedAt: null as string | null,
  rejectionReason: null as string | null,
  termsAcceptedVersion: null as string | null,
  termsAcceptedAt: null as string | null,
  createdAt: '',
  updatedAt: '',
  /** When name, number or IBAN last changed. */
  sensitiveChangedAt: null as string | null,
}
/** At most one for each business. */
export const payoutAccounts = table(NO_ACCOUNT)

/**
 * Undefined until the business has an account, which callers use to tell "none yet" from
 * "pending".
 */
export const payoutAccountOf = (tenant: Tenant) => payoutAccounts(tenant).all[0]
export const isPayoutReady = (tenant: Tenant) => payoutAccountOf(tenant)?.status === Status.Approved

/** Stores the platform's decision about an account. */
export function platformDecides(tenant: Tenant, status: Status, rejectionReason: string | null = null) {
  // One moment serves both dates. The reason defaults to null, so an approval also clears the
  // reason of an earlier rejection.
  const now = new Date().toISOString()
  return Object.assign(payoutAccounts(tenant).single, { status, rejectionReason, reviewedAt: now, updatedAt: now })
}

/**
 * The middle is a fixed run of eight stars, so the result doesn't reveal the length. With `shown`
 * 4, TR330006100519786457841326 becomes TR33********1326; with 0, 4810000001 becomes ********0001.
 */
const masked = (text: string, shown: number) => `${text.slice(0, shown)}${'*'.repeat(8)}${text.slice(-4)}`

/**
 * Taking both numbers out of the rest keeps the full values out of responses; only the masked
 * forms go back in.
 */
export const viewPayoutAccount = ({ iban, taxNumber, ...account }: RowOf<typeof payoutAccounts>) => ({
  ...account,
  ibanMasked: masked(iban, 4),
  taxNumberMasked: masked(taxNumber, 0),
})

/**
 * Creates or changes the account. The client sees only masked numbers, so an omitted IBAN or tax
 * number falls back to the stored one.
 */
function upsert({ tenant, user, body }: Call) {
  const stored = payoutAccountOf(tenant)
  const accountType = body.number('accountType')
  const legalName = body.text('legalName')
  const iban = compactIban(body.text('iban', stored?.iban ?? ''))
  // The stored number is reused only while the account type stays the same, because companies and
  // persons are validated by different rules.
  const taxNumber = body.text('taxNumber', accountType === stored?.accountType ? stored.taxNumber : '')
  // Must be worked out before the row is written, since it compares with the old values. A first
  // save counts as a change.
  const isIdentityChanged =
    !stored ||
    accountType !== stored.accountType ||
    legalName !== stored.legalName ||
    iban !== stored.iban ||
    taxNumber !== stored.taxNumber

  if (!isValidIban(iban)) throw new Refusal(400, 'IBAN geçersiz.', 'INVALID_IBAN')
  if (!(accountType === PayoutAccountType.Company ? isValidVkn : isValidTckn)(taxNumber))
    throw new Refusal(400, 'Vergi / kimlik numarası geçersiz.', 'INVALID_TAX_NUMBER')
  // An account that already accepted the current version can be saved without the flag.
  if (stored?.termsAcceptedVersion !== TERMS_VERSION && !body.flag('acceptTerms', false))
    throw new Refusal(400, 'Koşulları onaylayın.', 'TERMS_REQUIRED')
  // Edits to contact details alone, such as phone or address, need no password.
  if (isIdentityChanged) {
    const password = body.textOrNull('currentPassword')
    if (!password) throw new Refusal(400, 'Mevcut şifrenizi girin.', 'PASSWORD_REQUIRED')
    if (password !== user.password) throw new Refusal(403, 'Şifre doğrulanamadı.', 'INVALID_PASSWORD')
  }

  const now = new Date().toISOString()
  const account = payoutAccounts(tenant).single
  Object.assign(account, {
    accountType,
    legalName,
    iban,
    taxNumber,
    taxOffice: body.textOrNull('taxOffice'),
    authorizedPersonName: body.textOrNull('authorizedPersonName'),
    phone: body.textOrNull('phone'),
    email: body.textOrNull('email'),
    address: body.textOrNull('address'),
    updatedAt: now,
  })
  // A suspended account stays suspended, whatever data is entered.
  if (isIdentityChanged && account.status !== Status.Suspended) account.status = Status.Pending
  if (isIdentityChanged) account.sensitiveChangedAt = now
  // Set by the first save only; later saves find a value and keep it.
  account.createdAt ||= now
  if (body.flag('acceptTerms', false))
    Object.assign(account, { termsAcceptedVersion: TERMS_VERSION, termsAcceptedAt: now })
  return viewPayoutAccount(account)
}

/** The shop's delivery fee, and whether shoppers may pay by card. */
export const checkoutSettings = table({
  shippingFee: null as number | null,
  freeShippingThreshold: null as number | null,
  onlinePaymentEnabled: false,
})

function checkout({ service, tenant }: Pick<Call, 'service' | 'tenant'>) {
  // Leaves the row's id out of the answer.
  const { id: _, ...settings } = checkoutSettings(tenant).single
  const marketplaceFeeAck = feeAckOf(tenant)
  return {
    ...settings,
    onlinePaymentAvailable:
      settings.onlinePaymentEnabled &&
      offersCards(service, tenant) &&
      isPayoutReady(tenant) &&
      marketplaceFeeAck.accepted,
    platformReady: offersCards(service, tenant),
    payoutAccountStatus: payoutAccountOf(tenant)?.status ?? null,
    marketplaceFeeAck,
  }
}

feature({ routes: get('/settings/ecommerce-checkout', checkout) })

feature({
  for: ['SalonOwner'],
  routes: [
    get('/marketplace-payout/account', ({ service, tenant }) => {
      const account = payoutAccountOf(tenant)
      return {
        exists: account !== undefined,
        account: account && viewPayoutAccount(account),
        currentTermsVersion: TERMS_VERSION,
        platformReady: offersCards(service, tenant),
        platformTestMode: platformSettings(service).single.testMode,
      }
    }),
    put('/marketplace-payout/account', upsert),
    put('/settings/ecommerce-checkout', ({ service, tenant, body }) => {
      const isOnline = body.flag('onlinePaymentEnabled')
      // Runs before the settings are written, so an error thrown here leaves them unchanged.
      checkFees(tenant, isOnline, body.textOrNull('acceptMarketplaceFeeDisclosureVersion') ?? undefined)
      // A missing or negative number is stored as null, while 0 stays 0. For the threshold these
      // differ: null means delivery is never free, 0 that any order reaches it.
      const amount = (name: string) => {
        const value = body.number(name, -1)
        return value < 0 ? null : value
      }
      Object.assign(checkoutSettings(tenant).single, {
        shippingFee: amount('shippingFee'),
        freeShippingThreshold: amount('freeShippingThreshold'),
        onlinePaymentEnabled: isOnline,
      })
      return checkout({ service, tenant })
    }),
  ],
})
