import { addNewest } from '@/utils/sets'
import { logUnprinted, type Paper } from './printLog'

// The same order may come in an answer, from the hub and in a polled list. Each of its papers is printed once.

const MOST_REMEMBERED = 2000
/** Survives a sign-out, because the next user's session receives the same orders. */
const taken = new Set<string>()

const nameOf = ({ kind }: Paper, orderId: string) => `${kind} ${orderId}`

/** Call this before printing. False: the paper was printed, is being printed or was left out on purpose. */
export function claimPaper(paper: Paper, orderId: string): boolean {
  const name = nameOf(paper, orderId)
  if (taken.has(name)) {
    logUnprinted(paper, 'repeated')
    return false
  }
  addNewest(taken, name, MOST_REMEMBERED)
  return true
}

/** Only when certainly nothing is on paper: the next event of the order may print it again. */
export const releasePaper = (paper: Paper, orderId: string) => taken.delete(nameOf(paper, orderId))
