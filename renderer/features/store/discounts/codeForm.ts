import type { DiscountCode, DiscountCodeRequest } from '@/services/api/discountCodes'
import { DiscountType } from '@/services/enums/store'
import type { ValidationRule } from '@/ui/validators'
import { dateTimeInputToIso, toDateTimeInput } from '@/utils/dates'
import { CODE_LENGTH, normalizeDiscountCode } from './codeRules'

const MAX_USES = 1_000_000
const MAX_USES_EACH = 10_000
export const DESCRIPTION_LENGTH = 200

/** A day and an optional time, as the fields hold them. */
export interface Moment {
  date: string
  time: string
}

/** Null stands for an empty field. Amounts are in lira. */
export interface CodeForm {
  code: string
  description: string
  discountType: DiscountType
  discountValue: number | null
  maxDiscountAmount: number | null
  minOrderAmount: number | null
  validFrom: Moment
  validTo: Moment
  maxUsageCount: number | null
  perUserLimit: number | null
  firstOrderOnly: boolean
  isActive: boolean
}

function toMoment(time: string | null | undefined): Moment {
  const [date = '', hour = ''] = toDateTimeInput(time).split('T')
  return { date, time: hour }
}

export const toCodeForm = (code?: DiscountCode): CodeForm => ({
  code: code?.code ?? '',
  description: code?.description ?? '',
  discountType: code?.discountType === DiscountType.Fixed ? DiscountType.Fixed : DiscountType.Percentage,
  discountValue: code?.discountValue ?? null,
  maxDiscountAmount: code?.maxDiscountAmount ?? null,
  minOrderAmount: code?.minOrderAmount ?? null,
  validFrom: toMoment(code?.validFrom),
  validTo: toMoment(code?.validTo),
  maxUsageCount: code?.maxUsageCount || null,
  perUserLimit: code ? code.perUserLimit || null : 1,
  firstOrderOnly: code?.firstOrderOnly === true,
  isActive: code?.isActive !== false,
})

const startOf = ({ date, time }: Moment) => (date ? dateTimeInputToIso(`${date}T${time || '00:00'}`) : null)
const endOf = ({ date, time }: Moment) => (date ? dateTimeInputToIso(`${date}T${time || '23:59'}`) : null)

export const toCodeRequest = (form: CodeForm): DiscountCodeRequest => ({
  ...form,
  code: normalizeDiscountCode(form.code),
  description: form.description.trim() || null,
  discountValue: form.discountValue ?? 0,
  // A fixed amount needs no cap.
  maxDiscountAmount: form.discountType === DiscountType.Percentage ? form.maxDiscountAmount || null : null,
  minOrderAmount: form.minOrderAmount || null,
  validFrom: startOf(form.validFrom),
  validTo: endOf(form.validTo),
  maxUsageCount: form.maxUsageCount ?? 0,
  perUserLimit: form.perUserLimit ?? 0,
})

/** The request that changes a code's switch and nothing else. It must contain the whole code. */
export const withActivity = ({ id, usedCount, ...code }: DiscountCode, isActive: boolean): DiscountCodeRequest => ({
  ...code,
  description: code.description ?? null,
  maxDiscountAmount: code.maxDiscountAmount ?? null,
  minOrderAmount: code.minOrderAmount ?? null,
  validFrom: code.validFrom ?? null,
  validTo: code.validTo ?? null,
  maxUsageCount: code.maxUsageCount ?? 0,
  perUserLimit: code.perUserLimit ?? 0,
  firstOrderOnly: code.firstOrderOnly === true,
  isActive,
})

const rule = (message: string, holds: (form: CodeForm) => boolean): ValidationRule<CodeForm> => ({
  message,
  validate: (_, form) => holds(form),
})

const isPercentage = ({ discountType }: CodeForm) => discountType === DiscountType.Percentage

export const CODE_RULES: { [Name in keyof CodeForm]?: ValidationRule<CodeForm>[] } = {
  code: [
    rule(
      `Kod ${CODE_LENGTH.min}–${CODE_LENGTH.max} karakter olmalıdır.`,
      ({ code }) => code.length >= CODE_LENGTH.min && code.length <= CODE_LENGTH.max,
    ),
    rule('Kod yalnızca A-Z, 0-9, "-" ve "_" içerebilir.', ({ code }) => code === normalizeDiscountCode(code)),
  ],
  discountValue: [
    rule("Yüzde 0'dan büyük, en fazla 100 olmalıdır.", form => {
      const value = form.discountValue ?? 0
      return !isPercentage(form) || (value > 0 && value <= 100)
    }),
    rule("İndirim tutarı 0'dan büyük olmalıdır.", form => isPercentage(form) || (form.discountValue ?? 0) > 0),
  ],
  maxDiscountAmount: [
    rule(
      "En fazla indirim tutarı 0'dan büyük bir sayı olmalıdır (ya da boş bırakın).",
      form => !isPercentage(form) || form.maxDiscountAmount === null || form.maxDiscountAmount > 0,
    ),
  ],
  validFrom: [
    rule('Başlangıç saati için tarih de seçin.', ({ validFrom }) => !validFrom.time || validFrom.date !== ''),
  ],
  validTo: [
    rule('Bitiş saati için tarih de seçin.', ({ validTo }) => !validTo.time || validTo.date !== ''),
    rule('Bitiş, başlangıçtan sonra olmalıdır.', ({ validFrom, validTo }) => {
      const [from, to] = [startOf(validFrom), endOf(validTo)]
      return !from || !to || from < to
    }),
  ],
  maxUsageCount: [
    rule(
      'Toplam kullanım limiti 0 ile 1.000.000 arasında tam sayı olmalıdır (boş = sınırsız).',
      ({ maxUsageCount }) => (maxUsageCount ?? 0) <= MAX_USES,
    ),
  ],
  perUserLimit: [
    rule(
      'Kişi başı kullanım limiti 0 ile 10.000 arasında tam sayı olmalıdır (boş = sınırsız).',
      ({ perUserLimit }) => (perUserLimit ?? 0) <= MAX_USES_EACH,
    ),
  ],
}
