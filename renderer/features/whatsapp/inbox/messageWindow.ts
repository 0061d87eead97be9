import { parseServerTimestamp } from '@/utils/dates'

/**
 * Whether the business may send free text: only for 24 hours after the customer's last message. The server's flag is as
 * old as its answer, so the end of the window is checked too.
 */
export function isCustomerWindowOpen(
  isWindowOpen: boolean | undefined,
  endsAt: string | null | undefined,
  now = Date.now(),
): boolean {
  const end = parseServerTimestamp(endsAt)?.getTime()
  return isWindowOpen === true && end !== undefined && end > now
}
