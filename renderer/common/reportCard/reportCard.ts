import type { ReportCard, ReportCardMedium, ReportCardUpdate } from '@/services/api/reportCards'
import { AppointmentStatus } from '@/services/enums/salon'
import type { BadgeTone } from '@/ui/ToneBadge'

/** Why an appointment can't have a card. */
const BARS: Partial<Record<AppointmentStatus, string>> = {
  [AppointmentStatus.Cancelled]: 'Iptal edilmis randevular icin karne olusturulamaz.',
  [AppointmentStatus.NoShow]: 'Gelmedi olarak isaretlenmis randevular icin karne olusturulamaz.',
}
export const barToReportCard = (status: AppointmentStatus) => BARS[status]

/** A used session alone is nothing to read. */
export const hasContent = ({ description, services, products, images }: ReportCard) =>
  Boolean(description || services?.length || products?.length || images?.length)

interface UsedProduct {
  productId: string
  quantity: number
  /** Written elsewhere, and kept. */
  notes?: string | null
}

/** A stored file of the card, and where it can be seen. */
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
  /** Chosen, but not in the list yet. It counts all the same. */
  nextProduct: { productId: '', quantity: 1 },
  media: (card?.images ?? []).map(toMedium),
  description: card?.description ?? '',
  customerPackageId: card?.customerPackageId ?? '',
  sessionNumber: card?.sessionNumber || null,
})
export type ReportCardValues = ReturnType<typeof reportCardValues>

/** The products with the chosen one, unless it is among them. */
export const withNextProduct = ({ products, nextProduct }: Pick<ReportCardValues, 'products' | 'nextProduct'>) =>
  !nextProduct.productId || products.some(({ productId }) => productId === nextProduct.productId)
    ? products
    : [...products, nextProduct]

const orNothing = <Item>(list: Item[]) => (list.length > 0 ? list : undefined)

export const toReportCardUpdate = (values: ReportCardValues): ReportCardUpdate => ({
  serviceIds: orNothing(values.serviceIds),
  products: orNothing(withNextProduct(values)),
  imageUrls: orNothing(values.media.map(({ key }) => key)),
  description: values.description || undefined,
  customerPackageId: values.customerPackageId || undefined,
  sessionNumber: values.sessionNumber ?? undefined,
})

/** What a quantity field holds: the whole number at the beginning of the text, at least 1. */
export const readQuantity = (text: string) => Math.max(1, Number.parseInt(text, 10) || 1)

export const remainingTone = (sessions: number): BadgeTone =>
  sessions <= 1 ? 'red' : sessions <= 3 ? 'amber' : 'green'
