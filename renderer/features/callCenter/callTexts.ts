/*
 * Turns call centre records into short texts and sorts notes by type; an agent without a name but
 * with extension 12 reads "- (12)".
 */
import type { CallRecord, TenantNote } from '@/services/api/callCenter'
import { CallNoteType } from '@/services/enums/calls'
import { formatTime } from '@/utils/dates'

export const formatIstanbulDate = (time: string | Date | null | undefined) =>
  formatTime(time, 'dd.MM.yyyy', { zone: 'turkey' })

/** The agent who made a call, with their extension. */
export const agentOf = ({ agentName, agentExtension }: Pick<CallRecord, 'agentName' | 'agentExtension'>) =>
  `${agentName || '-'}${agentExtension ? ` (${agentExtension})` : ''}`

/**
 * Looks at the type alone, so a complaint that is already resolved passes too.
 */
export const isOpenItem = ({ type }: Pick<TenantNote, 'type'>) =>
  type === CallNoteType.Complaint || type === CallNoteType.Request
