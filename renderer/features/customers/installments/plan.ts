/*
 * Turns the typed fields of an instalment plan into a request, and holds the texts and debt rules
 * around it. initialPlanForm gives fields that already make up a plan for the whole debt. Numbers
 * of the schedule stay text while they are typed and are parsed only in toPlanRequest.
 */
import type {
  CustomerAccountTransaction,
  InstallmentPlan,
  InstallmentPlanRequest,
} from '@/services/api/customerAccounts'
import { InstallmentPlanBasis, InstallmentPlanStatus } from '@/services/enums/customers'
import { toLocalIsoDate } from '@/utils/days'
import { sumMoney } from '@/utils/money'

const { FullDebt, Amount, Sales } = InstallmentPlanBasis

export const NO_DEBT_NOTE = 'Taksitlendirmek için müşterinin açık borcu olmalı.'

const PREVIEW_HELP = 'Taksit sayısı, başlangıç tarihi ve ayın gününü girdikçe ödeme planı önizlemesi aşağıda görünür.'

/**
 * With satisfies, a basis without a text fails to compile.
 */
const BASIS_HELP = {
  [FullDebt]: 'Tüm Borç: müşterinin açık borcunun tamamı taksitlere bölünür.',
  [Amount]: 'Tutar Bazlı: girdiğiniz tutar (açık borcu aşmadan) taksitlere bölünür.',
  [Sales]: 'Satış Bazlı: seçtiğiniz borç (satış) işlemlerinin toplamı taksitlere bölünür.',
} satisfies Record<InstallmentPlanBasis, string>

export const installmentBasisHelp = (basis: InstallmentPlanBasis) => `${BASIS_HELP[basis]} ${PREVIEW_HELP}`

/** The dialog's fields as they are typed. */
export interface PlanForm {
  basis: InstallmentPlanBasis
  amount: number | null
  /** In the order in which they were chosen. */
  chargeIds: string[]
  installmentCount: string
  startDate: string
  dayOfMonth: string
  description: string
}

/**
 * The Date constructor carries month 12 over into January of the next year, so December needs no
 * case of its own.
 */
export const initialPlanForm = (today = new Date()): PlanForm => ({
  basis: FullDebt,
  amount: null,
  chargeIds: [],
  installmentCount: '1',
  startDate: toLocalIsoDate(new Date(today.getFullYear(), today.getMonth() + 1, 1)),
  dayOfMonth: '1',
  description: '',
})

/** The part of the debt that other plans have already split. */
export const plannedDebt = (plans: readonly InstallmentPlan[]) =>
  sumMoney(plans.map(({ status, remainingAmount }) => (status === InstallmentPlanStatus.Active ? remainingAmount : 0)))

/** A charge that was taken back can't be split. */
export const isReversedEntry = ({ isReversed, reversalOfTransactionId }: CustomerAccountTransaction) =>
  isReversed === true || Boolean(reversalOfTransactionId)

/** Null until the fields make up a plan. */
export function toPlanRequest(form: PlanForm): InstallmentPlanRequest | null {
  // parseInt reads the leading digits: '3.7' gives 3, while 'abc' and '' give NaN. NaN fails each
  // comparison in hasSchedule, so it needs no check of its own.
  const installmentCount = Number.parseInt(form.installmentCount, 10)
  const dayOfMonth = Number.parseInt(form.dayOfMonth, 10)
  const hasSchedule = installmentCount >= 1 && dayOfMonth >= 1 && dayOfMonth <= 31 && form.startDate !== ''
  // An amount of null or 0 counts as missing. Chosen charges count only for the sales basis.
  const hasSum = form.basis === FullDebt || (form.basis === Amount ? Boolean(form.amount) : form.chargeIds.length > 0)
  if (!hasSchedule || !hasSum) return null
  // Values left over from another basis are not sent. With Amount, 300 and a chosen 'c1', the
  // request has amount 300 and null for the transactions.
  return {
    basis: form.basis,
    installmentCount,
    startDate: form.startDate,
    dayOfMonth,
    amount: form.basis === Amount ? form.amount : null,
    sourceTransactionIds: form.basis === Sales ? form.chargeIds : null,
    description: form.description || null,
  }
}
