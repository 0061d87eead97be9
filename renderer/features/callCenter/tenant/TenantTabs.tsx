/*
 * Switches between three lists of one business and leaves editing, resolving and rescheduling to
 * the parent. The state of both paged lists is held up here rather than in the tab components,
 * because those are unmounted as soon as another tab opens. Selecting a tab flips isShown, which
 * lets only the visible list load. Callbacks need no paging, as the card carries the pending ones
 * itself.
 */
import { useState } from 'react'
import {
  type CallCenterTenantCard,
  type ScheduledCallback,
  type TenantNote,
  tenantCallsQuery,
  tenantNotesQuery,
} from '@/services/api/callCenter'
import type { CallNoteType } from '@/services/enums/calls'
import { TabBar } from '@/ui/TabBar'
import type { CallDialer } from '../call/useCallDialer'
import type { Viewer } from '../useViewer'
import { CallbacksTab } from './CallbacksTab'
import { CallsTab } from './CallsTab'
import { NotesTab } from './NotesTab'
import { useCardList } from './useCardList'

interface TenantTabsProps {
  card: CallCenterTenantCard
  viewer: Viewer
  dialer: CallDialer
  onEditNote: (note: TenantNote) => void
  onResolveNote: (note: TenantNote) => void
  onReschedule: (callback: ScheduledCallback) => void
}

/** The business's calls, notes and callbacks. Each list keeps its page while another tab is open. */
export function TenantTabs({ card, viewer, dialer, onEditNote, onResolveNote, onReschedule }: TenantTabsProps) {
  const { tenantId, recentCalls, recentNotes, pendingCallbacks } = card
  const [tab, setTab] = useState<'calls' | 'notes' | 'callbacks'>('calls')
  const [noteType, setNoteType] = useState<CallNoteType | null>(null)
  // The card already holds page 1, so opening this tab costs no request; laterPage is needed only
  // from page 2 on.
  const calls = useCardList({
    firstPage: recentCalls,
    laterPage: page => tenantCallsQuery(tenantId, page),
    isShown: tab === 'calls',
  })
  // recentNotes is unfiltered and can serve as page 1 only while no type is chosen. With a filter
  // firstPage is undefined, so page 1 too is loaded through laterPage.
  const notes = useCardList({
    firstPage: noteType === null ? recentNotes : undefined,
    laterPage: page => tenantNotesQuery(tenantId, noteType, page),
    isShown: tab === 'notes',
  })
  return (
    <section className="rounded-lg border border-line bg-surface p-4">
      <TabBar
        ariaLabel="Geçmiş"
        activeTab={tab}
        onSelect={setTab}
        tabs={[
          { key: 'calls', label: `Arama Geçmişi (${recentCalls.totalCount})` },
          { key: 'notes', label: `Notlar (${recentNotes.totalCount})` },
          { key: 'callbacks', label: `Tekrar Aramalar (${pendingCallbacks.length})` },
        ]}
      />
      <div className="mt-4">
        {tab === 'calls' && <CallsTab list={calls} onEnterResult={call => dialer.enterResult(call, card.name)} />}
        {tab === 'notes' && (
          <NotesTab
            list={notes}
            type={noteType}
            onTypeChange={type => {
              setNoteType(type)
              // Page 4 of all notes may not exist among those of one type, so a new filter starts
              // at page 1. React batches both updates, so no render pairs the new type with the
              // old page.
              notes.setPage(1)
            }}
            isSystemAdmin={viewer.isSystemAdmin}
            onEdit={onEditNote}
            onResolve={onResolveNote}
          />
        )}
        {tab === 'callbacks' && (
          <CallbacksTab card={card} viewer={viewer} dialer={dialer} onReschedule={onReschedule} />
        )}
      </div>
    </section>
  )
}
