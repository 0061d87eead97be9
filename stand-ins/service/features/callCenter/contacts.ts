import { formatPhoneDisplay, normalizePhone } from '@/utils/phones'
import { fullName, ownersOf, type Tenant } from '../../people'
import type { Service } from '../../service'
import { refusal } from './records'

/** The exchange reaches fixed and mobile lines in Turkey. */
const isTurkish = (phone: string | null) => /^90[2-58]\d{9}$/.test(phone ?? '')

/** Phone numbers of a business, the best one first. */
export function contactsOf(service: Service, tenant: Tenant) {
  const [owner] = ownersOf(service, tenant)
  return [
    owner && { kind: 'owner', label: 'İşletme sahibi', name: fullName(owner), phone: owner.phone, email: owner.email },
    { kind: 'business', label: 'İşletme', name: tenant.name, phone: tenant.contactPhone, email: tenant.contactEmail },
  ].flatMap(contact => {
    if (!contact?.phone) return []
    const normalizedPhone = normalizePhone(contact.phone)
    return [{ ...contact, normalizedPhone, dialable: isTurkish(normalizedPhone) }]
  })
}

/** The contact with this number, or the first one. Refuses a number that the call centre must not or can't dial. */
export function contactToCall(service: Service, tenant: Tenant, phone: string | null) {
  const contacts = contactsOf(service, tenant)
  if (contacts.length === 0) throw refusal(409, 'NO_PHONE_ON_RECORD')
  const wanted = normalizePhone(phone)
  if (phone && !wanted) throw refusal(400, 'INVALID_PHONE')
  const contact = wanted ? contacts.find(({ normalizedPhone }) => normalizedPhone === wanted) : contacts[0]
  if (!contact) throw refusal(409, 'PHONE_NOT_ALLOWED')
  if (!contact.dialable)
    throw refusal(
      409,
      'DESTINATION_NOT_ALLOWED',
      'Bu numara çağrı merkezinden aranamaz (yalnızca Türkiye sabit/mobil numaralar).',
    )
  return { contactName: contact.name, phoneNumber: formatPhoneDisplay(contact.phone) }
}
