/*
 * Keeps budgets by account and compares them with what the books show. A budget starts as a draft,
 * can be approved once, and can be removed only before that. The comparison reads the journal
 * through turnover for the budget's own days, so its result follows the books and is never stored.
 */
import { sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import { dayIn } from '../../days'
import { del, feature, get, post } from '../../feature'
import type { Fields } from '../../fields'
import { selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { change } from '../../resources'
import { type RowOf, table } from '../../tables'
import { entriesOf, turnover } from './books'
import { accountName } from './chart'

/**
 * The numbers are also positions in the lists of names below, so the order of those lists matters.
 */
const [DRAFT, APPROVED] = [0, 1]
const STATUS_NAMES = ['Taslak', 'Onaylandı']
const TYPE_NAMES = ['Yıllık', 'Çeyreklik', 'Aylık']
const [REVENUE, EXPENSE] = [0, 1]

/**
 * The account is given by its code, the same key that turnover uses for its totals.
 */
interface BudgetLine {
  accountCodeId: string
  lineType: number
  plannedAmount: number
}

const budgets = table({
  name: '',
  year: 0,
  budgetType: 0,
  description: '',
  startDate: '',
  endDate: '',
  status: DRAFT,
  lines: [] as BudgetLine[],
})
type Budget = RowOf<typeof budgets>

/**
 * The lines are replaced by their total, which adds income and expenses together. The seeded plan
 * of 180,000 shows 180,000 + 36,000 + 9,000 = 225,000.
 */
const view = ({ lines, ...budget }: Budget) => ({
  ...budget,
  statusName: STATUS_NAMES[budget.status],
  budgetTypeName: TYPE_NAMES[budget.budgetType],
  totalAmount: sumMoney(lines.map(({ plannedAmount }) => plannedAmount)),
})

/** A result above the plan is good for income, and bad for an expense. */
function compare(tenant: Tenant, { lines, startDate, endDate }: Budget) {
  // The first and the last day both count.
  const accounts = turnover(entriesOf(tenant), day => day >= startDate && day <= endDate)
  const rows = lines.map(({ accountCodeId, lineType, plannedAmount: budgetedAmount }) => {
    // Income is a credit and so a negative balance, which the sign turns: a balance of -250 on 600
    // is an actual amount of 250. An account without entries counts as 0.
    const sign = lineType === REVENUE ? -1 : 1
    const actualAmount = sign * (accounts.get(accountCodeId)?.balance ?? 0)
    // With 200 planned and 250 actual, the variance is 50 for either type. Times the sign this is
    // -50 for income, which is good, and 50 for an expense, which is bad. Hitting the plan exactly
    // is good too.
    const variance = sumMoney([actualAmount, -budgetedAmount])
    return {
      accountCodeId,
      accountName: accountName(accountCodeId),
      lineType,
      budgetedAmount,
      actualAmount,
      variance,
      varianceStatus: variance * sign <= 0 ? 'Olumlu' : 'Olumsuz',
    }
  })
  const totals = (type: number) => {
    const own = rows.filter(({ lineType }) => lineType === type)
    const planned = sumMoney(own.map(({ budgetedAmount }) => budgetedAmount))
    const actual = sumMoney(own.map(({ actualAmount }) => actualAmount))
    // A type with nothing planned gets 0, since dividing by the plan would give no usable number.
    // Otherwise 200 planned and 250 actual give 25.
    return { planned, actual, percent: planned ? roundTo(((actual - planned) / planned) * 100, 1) : 0 }
  }
  const [revenue, expense] = [totals(REVENUE), totals(EXPENSE)]
  return {
    totalBudgetedRevenue: revenue.planned,
    totalActualRevenue: revenue.actual,
    revenueVariancePercent: revenue.percent,
    totalBudgetedExpense: expense.planned,
    totalActualExpense: expense.actual,
    expenseVariancePercent: expense.percent,
    lines: rows,
  }
}

const readLine = (sent: Fields): BudgetLine => ({
  accountCodeId: sent.text('accountCodeId', ''),
  lineType: sent.number('lineType'),
  plannedAmount: sent.number('plannedAmount'),
})

feature({
  module: 'accounting',
  routes: [
    get('/accounting/budgets', ({ tenant, query }) => ({
      value: selectRows(budgets(tenant).all.reverse(), query).map(view),
    })),
    post('/accounting/budgets', ({ tenant, body }) => {
      const lines = body.items('lines').map(readLine)
      // Lines and status come after the draft, so they win over values taken from the body. A new
      // budget can't arrive already approved.
      const budget = { ...budgets(tenant).draft(body.raw), lines, status: DRAFT }
      if (!budget.name.trim()) throw invalid('Bütçe adı zorunludur.')
      // Names come from the standard chart in the code, so this works before the tenant has loaded
      // its own accounts.
      if (lines.some(({ accountCodeId }) => !accountName(accountCodeId))) throw invalid('Her kalem için hesap seçiniz.')
      // Compared as text, which is correct for ISO days. A budget of a single day passes.
      if (budget.endDate < budget.startDate) throw invalid('Bitiş tarihi başlangıçtan önce olamaz.')
      return view(budgets(tenant).add(budget))
    }),
    change('POST', '/accounting/budgets/:id/approve', budgets, { from: { status: [DRAFT] }, to: { status: APPROVED } }),
    del('/accounting/budgets/:id', ({ tenant }, id) => {
      // The status is tested before the removal, so an approved budget stays in place.
      if (budgets(tenant).get(id).status !== DRAFT) throw conflict('Onaylanmış bütçe silinemez.')
      budgets(tenant).remove(id)
    }),
    get('/accounting/reports/budget-vs-actual/:id', ({ tenant }, id) => ({
      value: compare(tenant, budgets(tenant).get(id)),
    })),
  ],
  seed({ restaurant }) {
    const year = Number(dayIn(0).slice(0, 4))
    // Both expense lines follow from the planned income: 210,000 gives 42,000 on 770 and 10,500 on
    // 621.
    const plan = (name: string, planned: number, status: number) =>
      budgets(restaurant).add({
        name,
        year,
        startDate: `${year}-01-01`,
        endDate: `${year}-12-31`,
        status,
        lines: [
          { accountCodeId: '600', lineType: REVENUE, plannedAmount: planned },
          { accountCodeId: '770', lineType: EXPENSE, plannedAmount: planned / 5 },
          { accountCodeId: '621', lineType: EXPENSE, plannedAmount: planned / 20 },
        ],
      })
    plan(`${year} Bütçesi`, 180_000, APPROVED)
    plan(`${year} Revize Bütçe`, 210_000, DRAFT)
  },
})
