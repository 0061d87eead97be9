import type { ChequeStatus, PaperDirection, PromissoryNoteStatus } from '../enums/finance'
import { get, getList, getPageWithTotal, once, path, post, put } from '../http/calls'

/** Fields that cheques and promissory notes share. */
interface PaperFields<Status> {
  id: string
  direction: PaperDirection
  status: Status
  /** In lira. */
  amount: number
  dueDate: string
  drawerName?: string | null
  customerName?: string | null
  supplierName?: string | null
  /** Names of the stored files, as a JSON list in a string. */
  attachments?: string | null
}

export interface Cheque extends PaperFields<ChequeStatus> {
  checkNo: string
  bankName?: string | null
}

export interface PromissoryNote extends PaperFields<PromissoryNoteStatus> {
  noteNo: string
  /** The person or firm that the drawer must pay. */
  beneficiaryName?: string | null
}

export interface NewPaper {
  amount: number
  issueDate: string
  dueDate: string
  drawerName: string
  notes: string
  /** Only for a received paper. */
  customerId?: string
  /** Only for a given paper. */
  supplierId?: string
  attachments?: string[]
}
export type NewCheque = NewPaper & { checkNo: string; bankName: string; branchName: string }
export type NewPromissoryNote = NewPaper & { noteNo: string; beneficiaryName: string }

/** The register or account that receives or pays the money. If both ids are undefined, it is the default register. */
export interface PaperMoney {
  cashRegisterId?: string
  bankAccountId?: string
}

export interface Endorsement {
  endorsedTo: string
  endorsementDate: string
  supplierId?: string
}

interface PaperNote {
  notes?: string
}

const papersApi = <Paper, New>(root: '/checks' | '/promissory-notes') => {
  const step = (id: string, name: string, data: object = {}, idempotencyKey: string) =>
    put(root + path`/${id}/${name}`, data, once(idempotencyKey))
  return {
    getAll: (filter: object) => getPageWithTotal<Paper>(root, filter),
    getById: (id: string) => get<Paper>(root + path`/${id}`),
    getMaturing: (daysAhead?: number) => getList<Paper>(`${root}/maturing`, { daysAhead: daysAhead || 30 }),
    receive: (paper: New, idempotencyKey: string) => post(`${root}/receive`, paper, once(idempotencyKey)),
    give: (paper: New, idempotencyKey: string) => post(`${root}/give`, paper, once(idempotencyKey)),
    collect: (id: string, data: PaperMoney & { collectionDate: string }, idempotencyKey: string) =>
      step(id, 'collect', data, idempotencyKey),
    endorse: (id: string, data: Endorsement, idempotencyKey: string) => step(id, 'endorse', data, idempotencyKey),
    cancel: (id: string, data: PaperNote | undefined, idempotencyKey: string) =>
      step(id, 'cancel', data, idempotencyKey),
    markPaid: (id: string, data: PaperMoney & { paymentDate: string }, idempotencyKey: string) =>
      step(id, 'mark-paid', data, idempotencyKey),
    step,
  }
}

const { step: chequeStep, ...chequeCalls } = papersApi<Cheque, NewCheque>('/checks')
const { step: noteStep, ...noteCalls } = papersApi<PromissoryNote, NewPromissoryNote>('/promissory-notes')

export const chequesApi = {
  ...chequeCalls,
  depositToBank: (id: string, data: { bankAccountId: string }, idempotencyKey: string) =>
    chequeStep(id, 'deposit-to-bank', data, idempotencyKey),
  /** For a cheque that bounced. */
  return: (id: string, data: PaperNote | undefined, idempotencyKey: string) =>
    chequeStep(id, 'return', data, idempotencyKey),
}

export const promissoryNotesApi = {
  ...noteCalls,
  protest: (id: string, data: PaperNote | undefined, idempotencyKey: string) =>
    noteStep(id, 'protest', data, idempotencyKey),
}
