import { parseServerTimestamp } from '@/utils/dates'

/**
 * Whether the business may write what it likes: for 24 hours after the customer's last message. The server's own flag is
 * as old as its answer, so it never opens the window alone.
 */
export function isCustomerWindowOpen(
  isWindowOpen: boolean | undefined,
  endsAt: string | null | undefined,
  now = Date.now(),
): boolean {
  const end = parseServerTimestamp(endsAt)?.getTime()
  return isWindowOpen === true && end !== undefined && end > now
}
