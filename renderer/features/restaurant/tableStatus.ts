import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import type { BadgeTone } from '@/ui/ToneBadge'
import { createErrorText } from '@/utils/apiErrors'

const { empty, occupied, reserved, billRequested, dirty } = RESTO_TABLE_STATUS
const STATUSES: Partial<Record<number, readonly [label: string, tone: BadgeTone]>> = {
  [empty]: ['Boş', 'green'],
  [occupied]: ['Dolu', 'red'],
  [reserved]: ['Rezerve', 'blue'],
  [billRequested]: ['Hesap Bekleniyor', 'orange'],
  [dirty]: ['Temizlenecek', 'teal'],
}

export const tableStatusLabel = (status: number) => STATUSES[status]?.[0]
export const tableStatusTone = (status: number) => STATUSES[status]?.[1] ?? 'gray'

export const VERSION_CONFLICT_TEXT = 'Masa bilgisi başka bir cihazda değişti. Liste yenilendi, lütfen tekrar deneyin.'

export const tableMoveErrorText = createErrorText({
  TABLE_NOT_FOUND: 'Masa bulunamadı. Liste yenilenmiş olabilir, tekrar deneyin.',
  SAME_TABLE: 'Kaynak ve hedef masa aynı olamaz.',
  TABLE_BRANCH_MISMATCH: 'Bu masa başka bir şubeye ait, taşıma yapılamaz.',
  VERSION_CONFLICT: VERSION_CONFLICT_TEXT,
  NO_OPEN_DOCUMENTS: 'Bu masada taşınacak açık adisyon yok.',
  TARGET_TABLE_OCCUPIED: 'Hedef masada açık hesap var.',
})
