import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { useParams } from 'react-router'
import { callCenterTenantQuery, type ScheduledCallback, type TenantNote } from '@/services/api/callCenter'
import { BackLink } from '@/ui/BackLink'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { useCallDialer } from './call/useCallDialer'
import { CallbackDialog } from './callbacks/CallbackDialog'
import { NoteDialog } from './notes/NoteDialog'
import { ResolveNoteDialog } from './notes/ResolveNoteDialog'
import { DoNotCallDialog } from './tenant/DoNotCallDialog'
import { TenantHeader } from './tenant/TenantHeader'
import { TenantSummary } from './tenant/TenantSummary'
import { TenantTabs } from './tenant/TenantTabs'
import { useBasePath } from './useBasePath'
import { useViewer } from './useViewer'

export default function CallCenterTenantPage() {
  const { id = '' } = useParams()
  const { base } = useBasePath()
  return (
    <>
      <BackLink to={base}>Arama Kuyruğu</BackLink>
      <TenantCard key={id} id={id} />
    </>
  )
}

type OpenDialog =
  | { kind: 'note'; note?: TenantNote }
  | { kind: 'resolution'; note: TenantNote }
  | { kind: 'callback'; callback?: ScheduledCallback }
  | { kind: 'mark'; tenantName: string; isMarked: boolean }

/**
 * All data of the call centre about a business. The dialogs are outside the query's view, so that a failed refresh
 * doesn't close them and lose typed text. That of a call just placed waits until the others are closed: it would take the
 * words being typed.
 */
function TenantCard({ id }: { id: string }) {
  const query = useQuery({ ...callCenterTenantQuery(id), enabled: id !== '' })
  const viewer = useViewer()
  const dialer = useCallDialer()
  const [dialog, setDialog] = useState<OpenDialog>()
  const about = { tenantId: id, isSystemAdmin: viewer.isSystemAdmin, onClose: () => setDialog(undefined) }
  return (
    <>
      <QueryView
        query={query}
        loading={<PageLoader />}
        errorTitle="İşletme kartı yüklenemedi"
        errorText="İşletme bulunamadı veya bir hata oluştu."
      >
        {card => (
          <div className="space-y-4">
            <TenantHeader
              card={card}
              viewer={viewer}
              dialer={dialer}
              onAddNote={() => setDialog({ kind: 'note' })}
              onPlanCallback={() => setDialog({ kind: 'callback' })}
              onChangeMark={() =>
                setDialog({ kind: 'mark', tenantName: card.name, isMarked: card.callState.doNotCall })
              }
            />
            <TenantSummary card={card} />
            <TenantTabs
              card={card}
              viewer={viewer}
              dialer={dialer}
              onEditNote={note => setDialog({ kind: 'note', note })}
              onResolveNote={note => setDialog({ kind: 'resolution', note })}
              onReschedule={callback => setDialog({ kind: 'callback', callback })}
            />
          </div>
        )}
      </QueryView>
      {dialog?.kind === 'note' && <NoteDialog {...about} note={dialog.note} />}
      {dialog?.kind === 'resolution' && <ResolveNoteDialog note={dialog.note} onClose={about.onClose} />}
      {dialog?.kind === 'callback' && <CallbackDialog {...about} callback={dialog.callback} />}
      {dialog?.kind === 'mark' && (
        <DoNotCallDialog {...about} tenantName={dialog.tenantName} isMarked={dialog.isMarked} />
      )}
      {!dialog && dialer.dialogs}
    </>
  )
}
