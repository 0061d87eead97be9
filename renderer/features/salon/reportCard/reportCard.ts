import type { ReportCard, ReportCardMedium, ReportCardUpdate } from '@/services/api/reportCards'
import { AppointmentStatus } from '@/services/enums/salon'
import type { BadgeTone } from '@/ui/ToneBadge'

/** Why an appointment of this status can't have a card. Undefined where it can. */
const OBSTACLES: Partial<Record<AppointmentStatus, string>> = {
  [AppointmentStatus.Cancelled]: 'Iptal edilmis randevular icin karne olusturulamaz.',
  [AppointmentStatus.NoShow]: 'Gelmedi olarak isaretlenmis randevular icin karne olusturulamaz.',
}
export const reportCardObstacle = (status: AppointmentStatus) => OBSTACLES[status]

/** Whether there is anything to read. */
export const hasContent = ({ description, services, products, images, customerPackageId }: ReportCard) =>
  Boolean(description || services?.length || products?.length || images?.length || customerPackageId)

type StoredProduct = NonNullable<ReportCard['products']>[number]

/** The name that the card stores comes first: the product may no longer be active. */
export const usedProductName = (product: StoredProduct | undefined) =>
  product?.productName || product?.product?.name || 'Urun'

interface UsedProduct {
  productId: string
  quantity: number
  /** Not edited here, but sent back as it came: a save replaces the whole list. */
  notes?: string | null
}

/** A stored file of the card, and its address. */
export interface CardMedium {
  key: string
  address: string
}

const toMedium = ({ objectName, imageUrl }: ReportCardMedium): CardMedium => ({
  key: objectName || imageUrl,
  address: imageUrl,
})

export const reportCardValues = (card: ReportCard | null) => ({
  serviceIds: (card?.services ?? []).map(({ serviceId }) => serviceId),
  products: (card?.products ?? []).map(
    ({ productId, quantity, notes }): UsedProduct => ({ productId, quantity: quantity || 1, notes }),
  ),
  /** Chosen in the fields above the list, but not added yet. It is saved all the same. */
  nextProduct: { productId: '', quantity: 1 },
  media: (card?.images ?? []).map(toMedium),
  description: card?.description ?? '',
  customerPackageId: card?.customerPackageId ?? '',
  sessionNumber: card?.sessionNumber || null,
})
export type ReportCardValues = ReturnType<typeof reportCardValues>

/** The list with `nextProduct` added, unless none is chosen or the list has it already. */
export const withNextProduct = ({ products, nextProduct }: Pick<ReportCardValues, 'products' | 'nextProduct'>) =>
  !nextProduct.productId || products.some(({ productId }) => productId === nextProduct.productId)
    ? products
    : [...products, nextProduct]

const undefinedIfEmpty = <Item>(list: Item[]) => (list.length > 0 ? list : undefined)

export const toReportCardUpdate = (values: ReportCardValues): ReportCardUpdate => ({
  serviceIds: undefinedIfEmpty(values.serviceIds),
  products: undefinedIfEmpty(withNextProduct(values)),
  imageUrls: undefinedIfEmpty(values.media.map(({ key }) => key)),
  description: values.description || undefined,
  customerPackageId: values.customerPackageId || undefined,
  sessionNumber: values.sessionNumber ?? undefined,
})

export const remainingTone = (sessions: number): BadgeTone =>
  sessions <= 1 ? 'red' : sessions <= 3 ? 'amber' : 'green'
