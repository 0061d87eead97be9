import type { BulkTableRequest } from '@/services/api/restoTables'
import { unwrapValue } from '@/services/lists'
import { fieldsOf } from '@/utils/foreignData'
import { readNumber } from '@/utils/numbers'
import { hasInvisibleCharacters } from '@/utils/text'

// Many tables at once, named by a prefix and a running number. The server names them by the same rule.

export const BULK_TABLE_DEFAULT_PREFIX = 'Masa-'
export const BULK_TABLE_PREFIX_MAX_LENGTH = 100
const MAX_COUNT = 200
const MAX_NUMBER = 9999
const MAX_NAME_LENGTH = 200
const MAX_CAPACITY = 1000

const BULK_TABLE_ERROR_MESSAGES = {
  PREFIX_REQUIRED: 'Masa adı öneki girin (ör. "Masa-").',
  PREFIX_INVALID: 'Masa adı öneki görünmeyen (kontrol / yön / biçim) karakter içeremez.',
  INVALID_COUNT: `Adet 1 ile ${MAX_COUNT} arasında bir tam sayı olmalı.`,
  INVALID_START: 'Başlangıç numarası 1 veya daha büyük bir tam sayı olmalı.',
  NUMBER_TOO_LARGE: `Son masa numarası ${MAX_NUMBER} değerini aşamaz.`,
  NAME_TOO_LONG: `Masa adı ${MAX_NAME_LENGTH} karakteri aşamaz; öneki kısaltın.`,
  INVALID_CAPACITY: `Kapasite boş bırakılabilir ya da 1 ile ${MAX_CAPACITY} arasında bir tam sayı olmalı.`,
}

/** The fields as they are typed. `count`, `startNumber` and `capacity` contain only digits. */
export interface BulkTableForm {
  zoneId: string
  prefix: string
  count: string
  startNumber: string
  capacity: string
}

type BulkTableCheck = { ok: true; request: BulkTableRequest } | { ok: false; error: string }

function errorCode({ prefix, count, startNumber, capacity }: BulkTableRequest) {
  const lastNumber = startNumber + count - 1
  if (!prefix) return 'PREFIX_REQUIRED'
  if (hasInvisibleCharacters(prefix)) return 'PREFIX_INVALID'
  if (count < 1 || count > MAX_COUNT) return 'INVALID_COUNT'
  if (startNumber < 1) return 'INVALID_START'
  if (lastNumber > MAX_NUMBER) return 'NUMBER_TOO_LARGE'
  if (prefix.length + numberWidth(lastNumber) > MAX_NAME_LENGTH) return 'NAME_TOO_LONG'
  if (capacity !== null && (capacity < 1 || capacity > MAX_CAPACITY)) return 'INVALID_CAPACITY'
}

export function validateBulkTableRequest(form: BulkTableForm): BulkTableCheck {
  const request = {
    zoneId: form.zoneId,
    // The server removes some white space that `trim` would leave, such as U+0085.
    prefix: form.prefix.replace(/^\p{White_Space}+|\p{White_Space}+$/gu, ''),
    count: Number(form.count),
    startNumber: Number(form.startNumber || 1),
    capacity: form.capacity ? Number(form.capacity) : null,
  }
  const code = errorCode(request)
  return code ? { ok: false, error: BULK_TABLE_ERROR_MESSAGES[code] } : { ok: true, request }
}

/** All names of a request have numbers of the same length, of two digits at least. */
const numberWidth = (lastNumber: number) => Math.max(2, String(lastNumber).length)

export function buildBulkTableNames({ prefix, count, startNumber }: BulkTableRequest): string[] {
  const width = numberWidth(startNumber + count - 1)
  return Array.from({ length: count }, (_, index) => prefix + String(startNumber + index).padStart(width, '0'))
}

const SHOWN_NAMES = 3

/** "Masa-01, Masa-02, Masa-03 … Masa-25" */
export function previewBulkTableNames(request: BulkTableRequest): string {
  const names = buildBulkTableNames(request)
  if (names.length <= SHOWN_NAMES + 1) return names.join(', ')
  return `${names.slice(0, SHOWN_NAMES).join(', ')} … ${names.at(-1)}`
}

/** Numbers of created and of skipped tables. The server skips names that exist already. */
export function normalizeBulkTableResult(body: unknown) {
  const answer = unwrapValue(body)
  const { created, skipped, createdCount, skippedCount } = fieldsOf(answer)
  const countOf = (count: unknown, list: unknown) =>
    Math.max(0, readNumber(count) ?? (Array.isArray(list) ? list.length : 0))
  return { createdCount: countOf(createdCount, created), skippedCount: countOf(skippedCount, skipped) }
}

export function bulkTableResultMessage({ createdCount, skippedCount }: ReturnType<typeof normalizeBulkTableResult>) {
  const created = createdCount > 0 ? `${createdCount} masa oluşturuldu` : 'Yeni masa oluşturulmadı'
  return skippedCount > 0 ? `${created}, ${skippedCount} zaten vardı (atlandı)` : created
}
