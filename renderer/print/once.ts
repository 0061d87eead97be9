import { addNewest } from '@/utils/sets'
import { logUnprinted, type Paper } from './printLog'

// The answer to a step, the hub and the polled lists all bring the same orders. Each paper comes out once.

const MOST_REMEMBERED = 2000
/** Outlives a sign-out: the next user's session hears of the same orders. */
const taken = new Set<string>()

const nameOf = ({ kind }: Paper, orderId: string) => `${kind} ${orderId}`

/** Before printing. False: it is on paper, on its way there, or was left out on purpose. */
export function takePaper(paper: Paper, orderId: string): boolean {
  const name = nameOf(paper, orderId)
  if (taken.has(name)) {
    logUnprinted(paper, 'repeated')
    return false
  }
  addNewest(taken, name, MOST_REMEMBERED)
  return true
}

/** Surely nothing is on paper: whoever hears of the order next may print it. */
export const givePaperBack = (paper: Paper, orderId: string) => taken.delete(nameOf(paper, orderId))
