import type { Customer } from '@/services/api/customers'
import { formatTl, toKurus } from '@/utils/money'

/** Shows the customer's prepaid amount or debt. Renders nothing for a balance of 0 or an unknown customer. */
export function CustomerBalance({ customer }: { customer: Customer | undefined }) {
  const kurus = toKurus(customer?.balance)
  if (kurus === 0) return null
  const amount = formatTl(Math.abs(kurus) / 100)
  return kurus < 0 ? (
    <span className="font-medium text-green-ink">Önceden ödenen: {amount}</span>
  ) : (
    <span className="font-medium text-red-ink">Borç: {amount}</span>
  )
}
