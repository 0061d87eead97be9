import { Readable } from 'node:stream'

/**
 * Faults of a simulated fiscal device. With all but `refuses`, it carries the command out, and only the answer goes
 * wrong.
 */
export type Fault =
  | 'refuses'
  /** Never answers, and keeps the connection open. */
  | 'hangs'
  /** Closes the connection without an answer. */
  | 'drops'
  /** Answers HTML in place of JSON. */
  | 'babbles'
  /** Sends an answer that never ends. */
  | 'floods'

function* blanks() {
  for (;;) yield Buffer.alloc(64 * 1024, ' ')
}
export const endlessReply = () => Readable.from(blanks())
