/*
 * Converts resellers between the stored record, the form and the request, and holds the rules for
 * the texts typed in. A stored record enters the form through `resellerFormOf`, a new one starts
 * from `EMPTY_RESELLER`, and both can leave through `toResellerInput`. Inside the form a missing
 * text is an empty string, so inputs have a string to show; null comes back only in the request,
 * for optional fields.
 */
import type { Reseller, ResellerInput } from '@/services/api/resellers'
import { validators } from '@/ui/validators'
import { textOrNull } from '@/utils/text'

/** A missing text is "". */
export type ResellerForm = Record<Exclude<keyof ResellerInput, 'isCourierFleet'>, string> & { isCourierFleet: boolean }

/**
 * The type demands each key, so a field added to `ResellerInput` won't compile until it has a
 * start value here and a source in `resellerFormOf`.
 */
export const EMPTY_RESELLER: ResellerForm = {
  name: '',
  slug: '',
  brandName: '',
  contactEmail: '',
  contactPhone: '',
  domain: '',
  logoUrl: '',
  primaryColor: '',
  address: '',
  taxNumber: '',
  taxOffice: '',
  defaultSmsHeader: '',
  notes: '',
  isCourierFleet: false,
}

/**
 * `??` replaces just null and undefined. The comparison with `true` makes a missing flag false, so
 * the checkbox has a boolean from the start.
 */
export const resellerFormOf = (reseller: Reseller): ResellerForm => ({
  name: reseller.name ?? '',
  slug: reseller.slug ?? '',
  brandName: reseller.brandName ?? '',
  contactEmail: reseller.contactEmail ?? '',
  contactPhone: reseller.contactPhone ?? '',
  domain: reseller.domain ?? '',
  logoUrl: reseller.logoUrl ?? '',
  primaryColor: reseller.primaryColor ?? '',
  address: reseller.address ?? '',
  taxNumber: reseller.taxNumber ?? '',
  taxOffice: reseller.taxOffice ?? '',
  defaultSmsHeader: reseller.defaultSmsHeader ?? '',
  notes: reseller.notes ?? '',
  isCourierFleet: reseller.isCourierFleet === true,
})

/**
 * The first five texts are required and stay strings even when blank, so `RESELLER_RULES` or
 * `resellerRefusal` has to be applied before. The optional ones go through `textOrNull`: a domain
 * of two blanks is sent as null, and " eski " as "eski".
 */
export const toResellerInput = (form: ResellerForm): ResellerInput => ({
  name: form.name.trim(),
  slug: form.slug.trim(),
  brandName: form.brandName.trim(),
  contactEmail: form.contactEmail.trim(),
  contactPhone: form.contactPhone.trim(),
  domain: textOrNull(form.domain),
  logoUrl: textOrNull(form.logoUrl),
  primaryColor: textOrNull(form.primaryColor),
  address: textOrNull(form.address),
  taxNumber: textOrNull(form.taxNumber),
  taxOffice: textOrNull(form.taxOffice),
  defaultSmsHeader: textOrNull(form.defaultSmsHeader),
  notes: textOrNull(form.notes),
  isCourierFleet: form.isCourierFleet,
})

const { required, email, phone } = validators
const INVALID_EMAIL = 'Geçerli bir email adresi giriniz'

/** For a new reseller. */
export const RESELLER_RULES = {
  name: [required('Bayi adı zorunludur')],
  slug: [required('Slug zorunludur')],
  brandName: [required('Marka adı zorunludur')],
  contactEmail: [required('Email zorunludur'), email(INVALID_EMAIL)],
  contactPhone: [required('Telefon zorunludur'), phone('Geçerli bir telefon numarası giriniz')],
}

/** For a stored reseller, whose e-mail address and phone number may be older than `RESELLER_RULES`. */
export function resellerRefusal({ name, slug, brandName, contactEmail, contactPhone }: ResellerForm) {
  // The result is the first message that applies, or undefined if the form may be sent. A form
  // lacking both slug and phone gets this message alone. Formats aren't tested, so a stored phone
  // such as "41 41" doesn't block a change to another field.
  if (![name, slug, brandName].every(text => text.trim())) return 'Bayi adı, slug ve marka adı zorunludur'
  if (![contactEmail, contactPhone].every(text => text.trim())) return 'İletişim email ve telefon zorunludur'
}

/**
 * An empty password is also shorter than 8 characters, so the test for emptiness stands first to
 * supply the message when the rules are read in order.
 */
export const ADMIN_RULES = {
  email: [required('Email zorunludur'), email(INVALID_EMAIL)],
  password: [
    // A password may consist of blanks, so it isn't trimmed.
    { validate: (text: unknown) => text !== '', message: 'Şifre zorunludur' },
    validators.minLength(8, 'Şifre en az 8 karakter olmalıdır'),
  ],
  firstName: [required('Ad zorunludur')],
  lastName: [required('Soyad zorunludur')],
}

export const FLEET_NOTE = 'İşaretlenirse bu bayinin panelinde kurye ve filo yönetimi menüleri görünür.'
