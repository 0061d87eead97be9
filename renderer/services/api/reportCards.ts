import { queryOptions } from '@tanstack/react-query'
import { appointmentsApi } from './appointments'

/** A photo or video of the work. */
export interface ReportCardMedium {
  /** Path of the file on the server. */
  objectName?: string | null
  imageUrl: string
  caption?: string | null
}

/** Record of the work done for a customer at an appointment. */
export interface ReportCard {
  description?: string | null
  services?: { serviceId: string; serviceName?: string | null; service?: { name?: string } | null }[] | null
  products?:
    | {
        productId: string
        quantity?: number | null
        notes?: string | null
        productName?: string | null
        product?: { name?: string } | null
      }[]
    | null
  images?: ReportCardMedium[] | null
  /** The package from which the appointment used a session. */
  customerPackageId?: string | null
  sessionNumber?: number | null
}

/** The server clears a field that is left out. */
export interface ReportCardUpdate {
  serviceIds?: string[]
  products?: { productId: string; quantity: number; notes?: string | null }[]
  imageUrls?: string[]
  description?: string
  customerPackageId?: string
  sessionNumber?: number
}

export const reportCardQuery = (appointmentId: string) =>
  queryOptions({
    queryKey: ['report-card', appointmentId],
    queryFn: () => appointmentsApi.getReportCard(appointmentId),
    meta: { shows: ['calendar'] },
    staleTime: 0,
  })
