import type { Cheque, Endorsement, PaperMoney, PromissoryNote } from '@/services/api/papers'
import { ChequeStatus, PaperDirection } from '@/services/enums/finance'
import type { ListPage } from '@/services/lists'
import type { BadgeTone } from '@/ui/ToneBadge'

/** A cheque or a promissory note, in the form that their common screen needs. */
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

/** Values that the forms of all actions share. */
export interface ActionValues {
  collectionDate: string
  paymentDate: string
  endorsementDate: string
  cashRegisterId: string
  bankAccountId: string
  endorsedTo: string
  supplierId: string
  notes: string
}

/** Form values of a new cheque or note. Each kind sends only the fields that it has. */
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
  /** Shown after the number of papers that fall due soon. */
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
  /** Start of its query keys. */
  key: string
  texts: Texts
  statusOptions: { value: string; label: string }[]
  statuses: Record<number, readonly [BadgeTone, string]>
  /** False if the server sends all papers at once. */
  isPaged: boolean
  files: { folder: string; stopsAtFailure?: boolean }
  nameFields: readonly { name: 'bankName' | 'branchName' | 'drawerName' | 'beneficiaryName'; label: string }[]
  /** Button label of each action, and the heading of its form. */
  actions: Partial<Record<PaperAction, readonly [label: string, heading: string]>>
  load: (find: Find) => Promise<ListPage<Paper> & { totalAmount: number }>
  loadMaturing: (daysAhead: number) => Promise<readonly unknown[]>
  actionsFor: (paper: Pick<Paper, 'direction' | 'status'>) => readonly PaperAction[]
  /** Whether the dialog of a paper without actions shows `noAction`. */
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

const { Received } = PaperDirection

/** Shown in place of an empty name. */
export const NO_NAME = '-'

export const commonFields = ({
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
  party: customerName || supplierName || NO_NAME,
  // Both kinds use the same number for this status, which is their first.
  isInPortfolio: Number(status) === ChequeStatus.Portfolio,
})

export const mapItems = <From, To>(page: ListPage<From> & { totalAmount: number }, toPaper: (row: From) => To) => ({
  ...page,
  items: page.items.map(toPaper),
})

export function newPaper(direction: PaperDirection, values: NewPaperValues, attachments: string[] | undefined) {
  const { amount, drawerName, issueDate, dueDate, notes, partyId } = values
  const party = { [direction === Received ? 'customerId' : 'supplierId']: partyId || undefined }
  return { amount: amount ?? 0, drawerName, issueDate, dueDate, notes, attachments, ...party }
}

export const moneyOf = ({ cashRegisterId, bankAccountId }: ActionValues): PaperMoney => ({
  cashRegisterId: cashRegisterId || undefined,
  bankAccountId: bankAccountId || undefined,
})
export const noteOf = ({ notes }: ActionValues) => ({ notes: notes || undefined })
export const endorsementOf = ({ endorsedTo, endorsementDate, supplierId }: ActionValues): Endorsement => ({
  endorsedTo,
  endorsementDate,
  supplierId: supplierId || undefined,
})
