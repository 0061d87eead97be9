import type { PrintLogLine } from '@bridge/printing'
import { addNewest } from '@/utils/sets'
import type { PrintDocument } from './documents'

/** A document, as the log names it. */
export interface Paper {
  kind: 'kitchen' | 'receipt' | 'courier' | 'label'
  /** Its number: never a text that could hold a customer's name. */
  order: string
  /** The hub or a feed brought it. Otherwise it was asked for at this computer, or came with the answer to a step. */
  isFromElsewhere?: boolean
}

/** Behind the number of a courier's receipt stand the customer's name and a note, for printers that know no other place. */
export const paperOf = (
  { type: kind, orderNo, documentNo }: PrintDocument,
  { isFromElsewhere }: Pick<Paper, 'isFromElsewhere'> = {},
): Paper => ({ kind, order: orderNo ?? documentNo.split(/ · | — /)[0] ?? '', isFromElsewhere })

type Result = Pick<PrintLogLine, 'printer' | 'ways' | 'outcome'>

/** The host keeps one line for each document. A page without a host has no log. */
export function logPaper({ kind, order, isFromElsewhere }: Paper, result: Result) {
  const line = { kind, order, step: isFromElsewhere ? 'elsewhere' : 'own', ...result }
  void window.desktopBridge?.logPrint?.(line).catch(() => {})
}

type WhyUnprinted =
  /** It was printed, left or passed over here before. */
  | 'repeated'
  | 'left-to-other-computer'
  | 'switched-off'
  | 'no-printer'
  /** It was waiting already when this computer began to watch. */
  | 'older'

const told = new Set<string>()
const MOST_TOLD = 2000

/** For papers that the hub and the feeds bring again and again: each reason stands there once. */
export function logUnprinted(paper: Paper, outcome: WhyUnprinted) {
  const line = `${paper.kind} ${paper.order} ${outcome}`
  if (told.has(line)) return
  addNewest(told, line, MOST_TOLD)
  logPaper(paper, { outcome })
}
