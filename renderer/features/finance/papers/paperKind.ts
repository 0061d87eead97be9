import {
  type Cheque,
  chequesApi,
  type Endorsement,
  type PaperMoney,
  type PromissoryNote,
  promissoryNotesApi,
} from '@/services/api/papers'
import {
  CHEQUE_STATUS_LABELS,
  ChequeStatus,
  PaperDirection,
  PROMISSORY_NOTE_STATUS_LABELS,
  PromissoryNoteStatus,
} from '@/services/enums/finance'
import { toSelectOptions } from '@/services/enums/options'
import type { ListPage } from '@/services/lists'
import type { BadgeTone } from '@/ui/ToneBadge'

/** A cheque or a promissory note, as the one screen of both shows it. */
export interface Paper {
  id: string
  number: string
  /** Bank and drawer, or drawer and beneficiary. */
  names: readonly [string, string]
  direction: PaperDirection
  status: number
  isInPortfolio: boolean
  amount: number
  dueDate: string
  party: string
  attachments?: string | null
}

export type PaperAction = 'collect' | 'deposit' | 'endorse' | 'return' | 'protest' | 'cancel' | 'markPaid'

/** What the forms of all actions hold together. */
export interface ActionValues {
  date: string
  cashRegisterId: string
  bankAccountId: string
  endorsedTo: string
  supplierId: string
  notes: string
}

/** What is typed for a new paper. Each kind sends its own part of it. */
export interface NewPaperValues {
  number: string
  amount: number | null
  bankName: string
  branchName: string
  drawerName: string
  beneficiaryName: string
  issueDate: string
  dueDate: string
  partyId: string
  notes: string
}

interface Texts {
  title: string
  subtitle: string
  take: string
  give: string
  totalAmount: string
  totalCount: string
  /** After the number of those that fall due soon. */
  unit: string
  number: string
  names: string
  search: string
  empty: string
  actions: string
  noAction: string
}

type Find = { searchTerm?: string; direction?: number; status?: number; page: number; pageSize: number }

export interface PaperKind {
  /** Of its queries. */
  key: string
  texts: Texts
  statusOptions: { value: string; label: string }[]
  statuses: Record<number, readonly [BadgeTone, string]>
  /** The server answers one page at a time, or all at once. */
  isPaged: boolean
  files: { folder: string; stopsAtFailure?: boolean }
  nameFields: readonly { name: 'bankName' | 'branchName' | 'drawerName' | 'beneficiaryName'; label: string }[]
  /** Each with what its button says and what stands above its form. */
  actions: Partial<Record<PaperAction, readonly [label: string, heading: string]>>
  load: (find: Find) => Promise<ListPage<Paper> & { totalAmount: number }>
  loadMaturing: (daysAhead: number) => Promise<readonly unknown[]>
  actionsFor: (paper: Pick<Paper, 'direction' | 'status'>) => readonly PaperAction[]
  /** Whether a paper without actions says so. */
  tellsNoAction: (paper: Pick<Paper, 'direction' | 'status'>) => boolean
  /** The two lines under the number. */
  describe: (paper: Paper) => string
  create: (
    direction: PaperDirection,
    values: NewPaperValues,
    attachments: string[] | undefined,
    key: string,
  ) => Promise<unknown>
  act: (action: PaperAction, id: string, values: ActionValues, key: string) => Promise<unknown>
}

const { Received, Given } = PaperDirection
const missing = '-'

const commonFields = ({
  id,
  direction,
  status,
  amount,
  dueDate,
  customerName,
  supplierName,
  attachments,
}: Cheque | PromissoryNote) => ({
  id,
  direction,
  status,
  amount,
  dueDate,
  attachments,
  party: customerName || supplierName || missing,
  // The first stage of both.
  isInPortfolio: Number(status) === ChequeStatus.Portfolio,
})

const mapItems = <From, To>(page: ListPage<From> & { totalAmount: number }, toPaper: (row: From) => To) => ({
  ...page,
  items: page.items.map(toPaper),
})

function newPaper(direction: PaperDirection, values: NewPaperValues, attachments: string[] | undefined) {
  const { amount, drawerName, issueDate, dueDate, notes, partyId } = values
  const party = { [direction === Received ? 'customerId' : 'supplierId']: partyId || undefined }
  return { amount: amount ?? 0, drawerName, issueDate, dueDate, notes, attachments, ...party }
}

const moneyOf = ({ cashRegisterId, bankAccountId }: ActionValues): PaperMoney => ({
  cashRegisterId: cashRegisterId || undefined,
  bankAccountId: bankAccountId || undefined,
})
const noteOf = ({ notes }: ActionValues) => ({ notes: notes || undefined })
const endorsementOf = ({ endorsedTo, date, supplierId }: ActionValues): Endorsement => ({
  endorsedTo,
  endorsementDate: date,
  supplierId: supplierId || undefined,
})

export const CHEQUES: PaperKind = {
  key: 'checks',
  texts: {
    title: 'Çek Yönetimi',
    subtitle: 'Alınan ve verilen çekleri yönetin',
    take: 'Çek Al',
    give: 'Çek Ver',
    totalAmount: 'Toplam Çek Tutarı',
    totalCount: 'Toplam Çek Sayısı',
    unit: 'Çek',
    number: 'Çek No',
    names: 'Banka / Keşideci',
    search: 'Çek no, keşideci ara...',
    empty: 'Henüz çek kaydı bulunmuyor',
    actions: 'Çek İşlemleri',
    noAction: 'Bu çek için işlem yapılamaz.',
  },
  statusOptions: toSelectOptions(CHEQUE_STATUS_LABELS),
  statuses: {
    [ChequeStatus.Portfolio]: ['blue', CHEQUE_STATUS_LABELS[ChequeStatus.Portfolio]],
    [ChequeStatus.InBank]: ['purple', CHEQUE_STATUS_LABELS[ChequeStatus.InBank]],
    [ChequeStatus.Collected]: ['green', CHEQUE_STATUS_LABELS[ChequeStatus.Collected]],
    [ChequeStatus.Endorsed]: ['orange', CHEQUE_STATUS_LABELS[ChequeStatus.Endorsed]],
    [ChequeStatus.Returned]: ['red', CHEQUE_STATUS_LABELS[ChequeStatus.Returned]],
    [ChequeStatus.Paid]: ['teal', CHEQUE_STATUS_LABELS[ChequeStatus.Paid]],
    [ChequeStatus.Cancelled]: ['gray', CHEQUE_STATUS_LABELS[ChequeStatus.Cancelled]],
  },
  isPaged: true,
  files: { folder: 'checks' },
  nameFields: [
    { name: 'bankName', label: 'Banka' },
    { name: 'branchName', label: 'Şube' },
    { name: 'drawerName', label: 'Keşideci' },
  ],
  actions: {
    collect: ['Tahsil Et', 'Çek Tahsil Et'],
    deposit: ['Bankaya Yatır', 'Bankaya Yatır'],
    endorse: ['Ciro Et', 'Çek Ciro Et'],
    return: ['Karşılıksız', 'Karşılıksız Çek'],
    cancel: ['İptal Et', 'Çek İptal'],
    markPaid: ['Ödenmiş Olarak İşaretle', 'Çeki Ödenmiş Olarak İşaretle'],
  },
  load: async find =>
    mapItems(await chequesApi.getAll(find), cheque => ({
      ...commonFields(cheque),
      number: cheque.checkNo,
      names: [cheque.bankName || missing, cheque.drawerName || missing],
    })),
  loadMaturing: chequesApi.getMaturing,
  actionsFor({ direction, status }) {
    if (direction === Given) return status === ChequeStatus.Portfolio ? ['markPaid', 'cancel'] : []
    if (status === ChequeStatus.Portfolio) return ['collect', 'deposit', 'endorse', 'return', 'cancel']
    return status === ChequeStatus.InBank ? ['collect', 'return'] : []
  },
  tellsNoAction: ({ status }) => status !== ChequeStatus.InBank,
  describe: ({ names }) => names.join(' - '),
  create(direction, values, attachments, key) {
    const { number: checkNo, bankName, branchName } = values
    const cheque = { ...newPaper(direction, values, attachments), checkNo, bankName, branchName }
    return direction === Received ? chequesApi.receive(cheque, key) : chequesApi.give(cheque, key)
  },
  act(action, id, values, key) {
    const { date, bankAccountId } = values
    switch (action) {
      case 'collect':
        return chequesApi.collect(id, { collectionDate: date, ...moneyOf(values) }, key)
      case 'markPaid':
        return chequesApi.markPaid(id, { paymentDate: date, ...moneyOf(values) }, key)
      case 'deposit':
        return chequesApi.depositToBank(id, { bankAccountId }, key)
      case 'endorse':
        return chequesApi.endorse(id, endorsementOf(values), key)
      case 'cancel':
        return chequesApi.cancel(id, noteOf(values), key)
      default:
        return chequesApi.return(id, noteOf(values), key)
    }
  },
}

export const PROMISSORY_NOTES: PaperKind = {
  key: 'promissoryNotes',
  texts: {
    title: 'Senet Yönetimi',
    subtitle: 'Alınan ve verilen senetleri yönetin',
    take: 'Senet Al',
    give: 'Senet Ver',
    totalAmount: 'Toplam Senet Tutarı',
    totalCount: 'Toplam Senet Sayısı',
    unit: 'Senet',
    number: 'Senet No',
    names: 'Borçlu / Alacaklı',
    search: 'Senet no, borçlu ara...',
    empty: 'Henüz senet kaydı bulunmuyor',
    actions: 'Senet İşlemleri',
    noAction: 'Bu senet için işlem yapılamaz.',
  },
  statusOptions: toSelectOptions(PROMISSORY_NOTE_STATUS_LABELS),
  statuses: {
    [PromissoryNoteStatus.Portfolio]: ['blue', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Portfolio]],
    [PromissoryNoteStatus.Collected]: ['green', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Collected]],
    [PromissoryNoteStatus.Endorsed]: ['orange', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Endorsed]],
    [PromissoryNoteStatus.Protested]: ['red', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Protested]],
    [PromissoryNoteStatus.Paid]: ['teal', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Paid]],
    [PromissoryNoteStatus.Cancelled]: ['gray', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Cancelled]],
  },
  isPaged: false,
  files: { folder: 'promissory-notes', stopsAtFailure: true },
  nameFields: [
    { name: 'drawerName', label: 'Borçlu (Keşideci)' },
    { name: 'beneficiaryName', label: 'Alacaklı (Lehtar)' },
  ],
  actions: {
    collect: ['Tahsil Et', 'Senet Tahsil Et'],
    endorse: ['Ciro Et', 'Senet Ciro Et'],
    protest: ['Protesto Et', 'Senet Protesto Et'],
    cancel: ['İptal Et', 'Senet İptal'],
    markPaid: ['Ödenmiş Olarak İşaretle', 'Senedi Ödenmiş Olarak İşaretle'],
  },
  load: async ({ page: _page, pageSize: _size, ...find }) =>
    mapItems(await promissoryNotesApi.getAll(find), note => ({
      ...commonFields(note),
      number: note.noteNo,
      names: [note.drawerName || missing, note.beneficiaryName || missing],
    })),
  loadMaturing: promissoryNotesApi.getMaturing,
  actionsFor({ direction, status }) {
    if (status !== PromissoryNoteStatus.Portfolio) return []
    return direction === Given ? ['markPaid', 'cancel'] : ['collect', 'endorse', 'protest', 'cancel']
  },
  tellsNoAction: () => true,
  describe: ({ names: [drawer] }) => `Borçlu: ${drawer}`,
  create(direction, values, attachments, key) {
    const { number: noteNo, beneficiaryName } = values
    const note = { ...newPaper(direction, values, attachments), noteNo, beneficiaryName }
    return direction === Received ? promissoryNotesApi.receive(note, key) : promissoryNotesApi.give(note, key)
  },
  act(action, id, values, key) {
    const { date } = values
    switch (action) {
      case 'collect':
        return promissoryNotesApi.collect(id, { collectionDate: date, ...moneyOf(values) }, key)
      case 'markPaid':
        return promissoryNotesApi.markPaid(id, { paymentDate: date, ...moneyOf(values) }, key)
      case 'endorse':
        return promissoryNotesApi.endorse(id, endorsementOf(values), key)
      case 'cancel':
        return promissoryNotesApi.cancel(id, noteOf(values), key)
      default:
        return promissoryNotesApi.protest(id, noteOf(values), key)
    }
  },
}
