import { useNavigate } from 'react-router'
import { SupportTicketCategory } from '@/services/enums/support'
import { isRecord, textOf } from '@/utils/foreignData'

/** The texts with which another screen opens the form for a new support ticket. */
export interface SupportTicketPrefill {
  subject: string
  description: string
  category: SupportTicketCategory
}

const MAX_SUBJECT_LENGTH = 1000
const MAX_DESCRIPTION_LENGTH = 10_000

/** Fits a prefill of any origin to the form's limits. Null if it has neither subject nor description. */
export function normalizeSupportTicketPrefill(value: unknown): SupportTicketPrefill | null {
  if (!isRecord(value)) return null
  const subject = textOf(value.subject).trim().slice(0, MAX_SUBJECT_LENGTH)
  // The user goes on writing where the description ends.
  const description = textOf(value.description).trimStart().slice(0, MAX_DESCRIPTION_LENGTH)
  if (!subject && !description) return null
  const category = Number(value.category)
  return {
    subject,
    description,
    category: category in SupportTicketCategory ? category : SupportTicketCategory.General,
  }
}

function decodeQueryComponent(text: string): string | null {
  try {
    return decodeURIComponent(text.replaceAll('+', ' '))
  } catch {
    return null
  }
}

/**
 * Reads a link made elsewhere: "?newTicket=1&subject=…&description=…&category=…". A field that can't be decoded is left
 * out, because `URLSearchParams` would fill it with unreadable characters.
 */
function parseNewTicketQuery(query: string): SupportTicketPrefill | null {
  const fields = new Map<string, string>()
  for (const part of query.replace(/^\?/, '').split('&')) {
    const [, name = '', value = ''] = /^([^=]*)=?(.*)$/s.exec(part) ?? []
    const [key, text] = [decodeQueryComponent(name), decodeQueryComponent(value)]
    if (part && key !== null && text !== null && !fields.has(key)) fields.set(key, text)
  }
  return fields.get('newTicket') === '1' ? normalizeSupportTicketPrefill(Object.fromEntries(fields)) : null
}

const KEPT_MS = 10 * 60_000

/** The one prefill on its way to the tickets page. In memory: an address has no room for a long description. */
let stash: { token: string; prefill: SupportTicketPrefill; at: number } | null = null

export function stashSupportTicketPrefill(prefill: SupportTicketPrefill): string {
  const token = Date.now().toString(36) + Math.random().toString(36).slice(2, 10)
  stash = { token, prefill, at: Date.now() }
  return token
}

function takeStashedPrefill(token: string): SupportTicketPrefill | null {
  if (stash?.token !== token) return null
  const { prefill, at } = stash
  stash = null
  return Date.now() - at > KEPT_MS ? null : normalizeSupportTicketPrefill(prefill)
}

/** The texts for the tickets page's form: from memory, from the navigation state or from the address itself. */
export function resolveSupportTicketPrefill(query: string, state: unknown): SupportTicketPrefill | null {
  const [, token] = /^\??(?:[^&]*&)*?prefill=([^&]*)/.exec(query) ?? []
  return (
    (token && takeStashedPrefill(token)) ||
    normalizeSupportTicketPrefill(isRecord(state) ? state.supportTicketPrefill : null) ||
    parseNewTicketQuery(query)
  )
}

/** Opens the form for a new ticket, filled in, in the same workspace tab. */
export function useOpenSupportTicket() {
  const navigate = useNavigate()
  return (prefill: SupportTicketPrefill) =>
    navigate(`/support-tickets?newTicket=1&prefill=${stashSupportTicketPrefill(prefill)}`)
}
