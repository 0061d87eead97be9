import type { PrintLogLine } from '@bridge/printing'
import { addNewest } from '@/utils/sets'
import type { PrintDocument } from './documents'

/** A document, as the log names it. */
export interface Paper {
  kind: 'kitchen' | 'receipt' | 'courier' | 'label'
  /** The document's number. Must never be a text that could hold a customer's name. */
  order: string
  /**
   * True when the hub or a feed brought the document. False when it was requested at this computer, or came in the
   * answer to a request from here.
   */
  isFromElsewhere?: boolean
}

/**
 * On a courier's receipt, the customer's name and a note follow the number, for printers without another place for
 * them. Neither may get into the log.
 */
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
  /** This computer has already printed the paper or left it out. */
  | 'repeated'
  | 'left-to-other-computer'
  | 'switched-off'
  | 'no-printer'
  /** The paper was already waiting when this computer began to watch. */
  | 'older'

const logged = new Set<string>()
const MOST_REMEMBERED = 2000

/** Logs each reason once, because the hub and the feeds bring the same papers again and again. */
export function logUnprinted(paper: Paper, outcome: WhyUnprinted) {
  const line = `${paper.kind} ${paper.order} ${outcome}`
  if (logged.has(line)) return
  addNewest(logged, line, MOST_REMEMBERED)
  logPaper(paper, { outcome })
}
