import type { Readable } from 'node:stream'

/** More than any register sends. */
const LONGEST_REPLY_BYTES = 1024 * 1024

/** The whole reply. Undefined when it exceeds the limit: a device that never stops sending must not fill the memory. */
export async function readReply(stream: Readable): Promise<Buffer | undefined> {
  const chunks: Buffer[] = []
  let length = 0
  for await (const chunk of stream) {
    chunks.push(chunk)
    length += chunk.length
    if (length > LONGEST_REPLY_BYTES) return
  }
  return Buffer.concat(chunks)
}
