/*
 * Follows cheques and promissory notes from entry to their end, booking each change in the ledger.
 * enterPaper gives a paper its worth and settles the customer or supplier at once; later steps
 * turn that worth into money, pass it on or give it back. takeStep is the gate to these steps: it
 * looks up the rule in STEPS, checks direction and state, and then runs it. paperRoutes builds the
 * same endpoints for both kinds, which share one table and differ in their numbers for a state and
 * in the steps they offer.
 */
import { CustomerAccountEntryType } from '@/services/enums/customers'
import {
  ChequeStatus,
  PromissoryNoteStatus as NoteStatus,
  PaperDirection,
  SupplierAccountEntryType,
} from '@/services/enums/finance'
import { TransactionType } from '@/services/enums/salon'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { postAccountMovement } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { momentOf, postEntry } from '../customers/customerAccounts'
import { partyNames } from '../stock/stockDocuments'
import { postSupplierEntry, suppliers } from '../suppliers/suppliers'
import { bankAccounts, readHolder } from './moneyHolders'
import { bookTransaction } from './transactions'

/** Cheques and promissory notes. Each one is an account of the ledger, whose balance is its remaining worth. */
export const papers = table({
  kind: 'cheque' as 'cheque' | 'note',
  state: 'portfolio' as keyof typeof STATUSES.cheque,
  direction: PaperDirection.Received,
  amount: 0,
  issueDate: '',
  dueDate: '',
  drawerName: '',
  notes: '',
  customerId: null as string | null,
  supplierId: null as string | null,
  endorsedTo: '',
  /** The account at whose bank the cheque was deposited; null otherwise. */
  bankAccountId: null as string | null,
  /** A list as JSON text. */
  attachments: '',
  checkNo: '',
  bankName: '',
  branchName: '',
  noteNo: '',
  beneficiaryName: '',
})
type Paper = RowOf<typeof papers>

/** Cheques and notes have different numbers for the same state. */
const STATUSES = {
  cheque: {
    portfolio: ChequeStatus.Portfolio,
    inBank: ChequeStatus.InBank,
    collected: ChequeStatus.Collected,
    endorsed: ChequeStatus.Endorsed,
    bounced: ChequeStatus.Returned,
    paid: ChequeStatus.Paid,
    cancelled: ChequeStatus.Cancelled,
  },
  note: {
    portfolio: NoteStatus.Portfolio,
    inBank: NoteStatus.Portfolio,
    collected: NoteStatus.Collected,
    endorsed: NoteStatus.Endorsed,
    bounced: NoteStatus.Protested,
    paid: NoteStatus.Paid,
    cancelled: NoteStatus.Cancelled,
  },
}

/**
 * A deposited cheque is still open: it keeps its worth in the ledger until it is collected or
 * returned.
 */
export const isOpenPaper = ({ state }: Paper) => state === 'portfolio' || state === 'inBank'

const titleOf = ({ kind, checkNo, noteNo }: Paper) =>
  kind === 'cheque' ? `${checkNo} numaralı çek` : `${noteNo} numaralı senet`

/**
 * `change` is positive when a paper comes in and negative when its worth leaves. The returned id
 * of the movement lets another booking name it as its source.
 */
const postPaper = (tenant: Tenant, paper: Paper, change: number, date = '', sourceId: string | null = null) =>
  postAccountMovement(tenant, paper.id, change, {
    type: paper.direction,
    description: titleOf(paper),
    transactionDate: momentOf(date),
    sourceId,
  }).id

/** A paper counts as a payment: its giver owes less, and its receiver is owed less. `sign` -1 takes that back. */
function settleParty(tenant: Tenant, paper: Paper, sign: 1 | -1, date?: string) {
  const { customerId, supplierId, amount } = paper
  const details = { description: titleOf(paper), transactionDate: momentOf(date) }
  // The customer comes first: a paper that names both parties is booked only for the customer.
  if (customerId) {
    // For customers the amount stays positive and the type tells the direction.
    const type = sign > 0 ? CustomerAccountEntryType.Payment : CustomerAccountEntryType.PaymentReversal
    return postEntry(tenant, customerId, { type, amount, source: 'paper', ...details })
  }
  if (!supplierId) return null
  const type = sign > 0 ? SupplierAccountEntryType.Payment : SupplierAccountEntryType.PaymentReversal
  // For suppliers the sign carries the direction: a payment of 1000 is booked as -1000 and its
  // reversal as 1000.
  return postSupplierEntry(tenant, supplierId, type, -amount * sign, details).id
}

/** Adds a received or given paper. */
export function enterPaper(tenant: Tenant, details: Partial<Paper>) {
  const paper = papers(tenant).add(details)
  // The party's entry is booked first, as an argument, so that the paper's own movement can name
  // it as its source.
  postPaper(tenant, paper, paper.amount, paper.issueDate, settleParty(tenant, paper, 1, paper.issueDate))
  return paper
}

interface Step {
  of: PaperDirection[]
  /**
   * States in which the step may begin. `run` sets the new state itself.
   */
  from: Paper['state'][]
  run: (tenant: Tenant, paper: Paper, body: Fields) => void
}

const { Received, Given } = PaperDirection

/** Collects a received paper, or pays a given one. From now on the paper is worth nothing. */
function turnIntoMoney(tenant: Tenant, paper: Paper, body: Fields, date: string) {
  const { amount, direction } = paper
  const [cashRegisterId, bankAccountId] = [body.textOrNull('cashRegisterId'), body.textOrNull('bankAccountId')]
  // Reading the holder comes before any booking, so an unusable register or account leaves the
  // paper as it was.
  const part = readHolder(tenant, { amount, cashRegisterId, bankAccountId })
  const isReceived = direction === Received
  // The paper's movement is booked while the arguments are built, and its id links the transaction
  // to it. For a cheque of 500 the paper loses 500 and the transaction carries 500. The customer
  // or supplier isn't touched, since the paper already counted as a payment when it was entered.
  bookTransaction(tenant, isReceived ? TransactionType.Income : TransactionType.Expense, part, {
    categoryName: isReceived ? 'Çek ve Senet Tahsilatı' : 'Çek ve Senet Ödemesi',
    description: titleOf(paper),
    transactionDate: momentOf(date),
    sourceId: postPaper(tenant, paper, -amount, date),
  })
  paper.state = isReceived ? 'collected' : 'paid'
}

/**
 * Builds the `run` of a step that undoes the settlement and ends in the given state.
 */
const giveBack =
  (state: Paper['state']): Step['run'] =>
  (tenant, paper, body) => {
    // The party owes or is owed the amount again, and the paper's worth drops to 0. The reversal
    // is booked first because its id is the source of the paper's movement.
    postPaper(tenant, paper, -paper.amount, '', settleParty(tenant, paper, -1))
    // Empty notes in the request keep the ones the paper already has.
    Object.assign(paper, { state, notes: body.text('notes', '') || paper.notes })
  }

/**
 * The keys are also the last part of each route's address. `satisfies` checks the entries but
 * keeps the exact keys, from which the allowed step names are derived.
 */
const STEPS = {
  collect: {
    of: [Received],
    from: ['portfolio', 'inBank'],
    run: (tenant, paper, body) => turnIntoMoney(tenant, paper, body, body.text('collectionDate')),
  },
  'mark-paid': {
    of: [Given],
    from: ['portfolio'],
    run: (tenant, paper, body) => turnIntoMoney(tenant, paper, body, body.text('paymentDate')),
  },
  'deposit-to-bank': {
    of: [Received],
    from: ['portfolio'],
    run(tenant, paper, body) {
      const bankAccountId = body.textOrNull('bankAccountId')
      if (!bankAccountId) throw invalid('Banka hesabı seçiniz.')
      // Nothing is booked here: the cheque only changes place, so it still counts with its full
      // amount.
      Object.assign(paper, { state: 'inBank', bankAccountId: bankAccounts(tenant).get(bankAccountId).id })
    },
  },
  endorse: {
    of: [Received],
    from: ['portfolio'],
    run(tenant, paper, body) {
      const [endorsedTo, supplierId] = [body.text('endorsedTo', '').trim(), body.textOrNull('supplierId')]
      if (!endorsedTo) throw invalid('Kime ciro edildiğini yazınız.')
      const date = body.text('endorsementDate')
      // The result isn't used. The lookup stands before the first booking so that a failing one
      // leaves nothing half done.
      if (supplierId) suppliers(tenant).get(supplierId)
      // A copy without the customer makes settleParty book for the supplier who receives the
      // paper; the customer's payment stands as it was. Without a supplier it returns null, and
      // only the paper's worth is taken out.
      const entryId = settleParty(tenant, { ...paper, customerId: null, supplierId }, 1, date)
      postPaper(tenant, paper, -paper.amount, date, entryId)
      Object.assign(paper, { state: 'endorsed', endorsedTo })
    },
  },
  return: { of: [Received], from: ['portfolio', 'inBank'], run: giveBack('bounced') },
  protest: { of: [Received], from: ['portfolio'], run: giveBack('bounced') },
  cancel: { of: [Received, Given], from: ['portfolio'], run: giveBack('cancelled') },
} satisfies Record<string, Step>

export function takeStep(tenant: Tenant, paper: Paper, name: keyof typeof STEPS, body: Fields) {
  const { of, from, run }: Step = STEPS[name]
  // Both tests come before `run`, so a refused step changes nothing. A cheque that was already
  // collected can't be collected again, and a received one can't be marked as paid.
  if (!of.includes(paper.direction) || !from.includes(paper.state))
    throw conflict('Kayıt bu işlem için uygun durumda değil.')
  run(tenant, paper, body)
}

/**
 * `kind` and `state` are internal and left out; clients get the number from STATUSES instead.
 */
const view = (tenant: Tenant, { kind, state, ...paper }: Paper) => ({
  ...paper,
  ...partyNames(tenant, paper),
  status: STATUSES[kind][state],
})

function paperRoutes(path: string, kind: Paper['kind'], steps: (keyof typeof STEPS)[]) {
  // filter returns a new array, so reversing it for the list doesn't disturb the order of the
  // table.
  const own = (tenant: Tenant) => papers(tenant).all.filter(paper => paper.kind === kind)
  const create =
    (direction: PaperDirection) =>
    ({ tenant, body }: Call) => {
      const attachments = body.texts('attachments', [])
      // Requests send attachments as a list, but the table keeps text. The draft gets an empty
      // text in a copy of the body, and the list is stored as JSON further down.
      const sent = papers(tenant).draft(Object.assign({}, body.raw, { attachments: '' }))
      if (sent.amount < 0 || !sent.issueDate || !sent.dueDate) throw invalid('Tutar veya tarih geçersiz.')
      // The kind and direction come from the route and stand after the spread, so values in the
      // request can't override them.
      const stored = {
        ...sent,
        kind,
        direction,
        attachments: attachments.length > 0 ? JSON.stringify(attachments) : '',
      }
      return view(tenant, enterPaper(tenant, stored))
    }
  return [
    get(path, ({ tenant, query }) => {
      const rows = own(tenant)
        .reverse()
        .map(paper => view(tenant, paper))
      const found = selectRows(rows, query, { search: [kind === 'cheque' ? 'checkNo' : 'noteNo', 'drawerName'] })
      // Without the other paging fields: the client computes the number of pages itself.
      const { items, totalCount } = pageOf(found, query)
      // The total covers every paper that was found, not just those on the current page.
      return { items, totalCount, totalAmount: sumMoney(found.map(({ amount }) => amount)) }
    }),
    get(`${path}/maturing`, ({ tenant, query }) => {
      // Both ends are included. Without `daysAhead` the number is 0, and only papers due today are
      // listed.
      const [today, last] = [dayIn(0), dayIn(Number(query.get('daysAhead')))]
      return own(tenant)
        .filter(paper => isOpenPaper(paper) && paper.dueDate >= today && paper.dueDate <= last)
        .map(paper => view(tenant, paper))
    }),
    post(`${path}/receive`, create(Received)),
    post(`${path}/give`, create(Given)),
    ...steps.map(name =>
      put(`${path}/:id/${name}`, ({ tenant, body }, id) => takeStep(tenant, papers(tenant).get(id), name, body)),
    ),
  ]
}

feature({
  module: 'checks',
  routes: paperRoutes('/checks', 'cheque', ['collect', 'deposit-to-bank', 'endorse', 'return', 'cancel', 'mark-paid']),
})

// Notes can't be deposited at a bank and are protested where cheques are returned; both of those
// steps end in the bounced state.
feature({
  module: 'promissory_notes',
  routes: paperRoutes('/promissory-notes', 'note', ['collect', 'endorse', 'protest', 'cancel', 'mark-paid']),
})
