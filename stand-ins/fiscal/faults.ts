import { Readable } from 'node:stream'

/** Only "refuses" carries nothing out. */
export type Fault =
  | 'refuses'
  /** Says nothing. */
  | 'hangs'
  /** Breaks the line. */
  | 'drops'
  /** Answers what nobody can read. */
  | 'babbles'
  /** Never stops answering. */
  | 'floods'

function* blanks() {
  for (;;) yield Buffer.alloc(64 * 1024, ' ')
}
export const endlessReply = () => Readable.from(blanks())
