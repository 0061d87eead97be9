import { PAYMENT_METHODS } from '@/services/enums/payments'
import { bareApiPath } from '@/services/http/requests'
import { currentIdentity, sameIdentity } from '@/services/offline/identity'
import { isPaymentOrOrder } from '@/services/offline/requestRules'
import type { QueuedWrite } from '@/services/offline/writeQueue'
import { isOwnerUser } from '@/services/roles'
import type { SessionUser } from '@/services/session'
import { fieldsOf } from '@/utils/foreignData'
import { formatLira } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { titleOf } from './unbooked'
import { linesOf } from './waitingBills'

/** The waiting payments and orders that other users of the business made. Only the owner may read them. */
export const heldBills = (writes: readonly QueuedWrite[], user: SessionUser | null) =>
  writes.filter(
    ({ method, url, owner }) =>
      isOwnerUser(user) &&
      isPaymentOrOrder(method, bareApiPath(url)) &&
      owner?.tenantId === user?.tenantId &&
      !sameIdentity(owner, currentIdentity()),
  )

const METHODS: Partial<Record<string, { label: string }>> = PAYMENT_METHODS

/** The texts that the owner needs to enter a waiting payment or order by hand. */
export const describeHeldBill = (write: QueuedWrite) => ({
  title: titleOf(write),
  paidWith: METHODS[String(fieldsOf(write.body).paymentMethod)]?.label,
  /** One line for each item: "2 × Ayran · ₺90,00". */
  goods: linesOf(write)
    .map(({ quantity, productName = 'Ürün', lineTotal }) =>
      joined(' · ', `${formatNumber(quantity, [0, 3])} × ${productName}`, formatLira(lineTotal)),
    )
    .join('\n'),
})
