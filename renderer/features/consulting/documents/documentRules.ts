import type { ConsultingDocument } from '@/services/api/consulting'
import { ConsultingDocumentStatus } from '@/services/enums/consulting'
import { formatFileSize } from '@/utils/files'

type Expiring = Pick<ConsultingDocument, 'expiryDate' | 'isExpired' | 'daysToExpiry'>

const DAY_MS = 86_400_000
export const SOON_DAYS = 30

export const isOpenRequirement = ({ isRequired, status }: ConsultingDocument) =>
  isRequired && status !== ConsultingDocumentStatus.Approved

/** For the documents inside a case, which the server sends without `daysToExpiry`. */
export const expiresSoon = ({ expiryDate, isExpired }: Expiring, now = Date.now()) =>
  !!expiryDate && !isExpired && (Date.parse(expiryDate) - now) / DAY_MS <= SOON_DAYS

/** For the list of all cases' documents, which the server sends with `daysToExpiry`. */
export function expiryMark({ isExpired, daysToExpiry }: Expiring): 'expired' | 'soon' | undefined {
  if (isExpired) return 'expired'
  return typeof daysToExpiry === 'number' && daysToExpiry <= SOON_DAYS ? 'soon' : undefined
}

/** "pasaport.pdf (1.5 MB)". */
export function fileText({ fileName, fileSize }: Pick<ConsultingDocument, 'fileName' | 'fileSize'>): string {
  const size = fileSize ? ` (${formatFileSize(fileSize, { kilobyteDecimals: 0, separator: '.' })})` : ''
  return fileName ? fileName + size : ''
}
