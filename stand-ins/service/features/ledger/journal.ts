/*
 * Lists and shows journal entries, and turns drafts into posted entries. Reading goes through
 * entriesOf, while posting and the demo seed work on writtenEntries. A line holds one signed
 * amount, positive for debit and negative for credit, and the views split it into two columns.
 */
import { JournalEntryStatus, JournalEntrySourceType as Source } from '@/services/enums/finance'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { feature, get, post } from '../../feature'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, notFound } from '../../refusal'
import { type BookEntry, entriesOf, writtenEntries } from './books'
import { accountName } from './chart'

const { Draft, Posted } = JournalEntryStatus

/**
 * Replaces the lines by their debit total. Lines of 500 and -500 give 500, as the negative one
 * counts as 0.
 */
const listed = ({ lines, ...entry }: BookEntry) => ({
  ...entry,
  totalDebit: sumMoney(lines.map(({ debit }) => Math.max(0, debit))),
})

function viewEntry(tenant: Tenant, id: string) {
  const entry = entriesOf(tenant).find(each => each.id === id)
  if (!entry) throw notFound('Yevmiye kaydı bulunamadı.')
  // The same sum for the credit side, with the sign turned, so that it can be compared with the
  // debit total. The two are equal in a balanced entry.
  const totalCredit = sumMoney(entry.lines.map(({ debit }) => Math.max(0, -debit)))
  const { totalDebit } = listed(entry)
  // Year and period are cut from the ISO date: '2025-03-09' gives 2025 and 3.
  return {
    ...listed(entry),
    totalCredit,
    isBalanced: totalDebit === totalCredit,
    year: Number(entry.entryDate.slice(0, 4)),
    period: Number(entry.entryDate.slice(5, 7)),
    lines: entry.lines.map(({ code, debit }) => ({
      accountCode: code,
      accountName: accountName(code),
      debitAmount: Math.max(0, debit),
      creditAmount: Math.max(0, -debit),
    })),
  }
}

feature({
  module: 'accounting',
  routes: [
    get('/accounting/journal-entries', ({ tenant, query }) => {
      // Dates are compared as text. An empty start lies before any date and '9999' after those of
      // four-digit years, so a missing bound leaves that side open. An empty endDate parameter
      // counts as missing too.
      const [from, to, status] = [query.get('startDate') ?? '', query.get('endDate') || '9999', query.get('status')]
      const found = entriesOf(tenant).filter(
        entry => entry.entryDate >= from && entry.entryDate <= to && (!status || String(entry.status) === status),
      )
      // The filter made a new array, so reversing it in place leaves the source's order alone.
      // Totals are worked out after paging, for the rows of the page.
      const page = pageOf(found.reverse(), query)
      return { value: { ...page, items: page.items.map(listed) } }
    }),
    get('/accounting/journal-entries/:id', ({ tenant }, id) => viewEntry(tenant, id)),
    post('/accounting/journal-entries/:id/post', ({ tenant }, id) => {
      const entry = writtenEntries(tenant).find(id)
      // An id that writtenEntries doesn't hold gives undefined here and ends in the same conflict
      // as an entry that is already posted. So an entry that can be viewed can't necessarily be
      // posted.
      if (entry?.status !== Draft) throw conflict('Yalnızca taslak kayıtlar onaylanabilir.')
      entry.status = Posted
    }),
  ],
  seed: ({ restaurant }) => seedEntries(restaurant),
})

/** Entries without a movement of money: used goods and the month's depreciation. */
function seedEntries(tenant: Tenant) {
  // One amount goes to both lines with opposite signs, so an entry written here balances. The
  // details come last and can set the type or status.
  const write = (daysBack: number, description: string, debit: string, credit: string, lira: number, details = {}) =>
    writtenEntries(tenant).add({
      entryDate: dayIn(-daysBack),
      description,
      lines: [
        { code: debit, debit: lira },
        { code: credit, debit: -lira },
      ],
      ...details,
    })
  const opening = { entryType: Source.Opening }
  write(90, 'Mutfak ve salon demirbaşları', '255', '500', 184_000, opening)
  write(60, 'İşletme kredisi ile alınan fırın', '253', '300', 96_500, opening)
  write(25, 'Satılan malların maliyeti', '621', '153', 4_860.75, { entryType: Source.Stock })
  write(12, 'Elektrik ve su tahakkuku', '770', '336', 7_412.4)
  write(10, 'Belediye ilan vergisi', '770', '360', 1_180)
  // The one seeded entry with an explicit draft status, which gives the post route something to
  // accept.
  write(0, 'Aylık amortisman', '770', '257', 3_066.67, { entryType: Source.Depreciation, status: Draft })
}
