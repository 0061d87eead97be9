/*
 * Brings together the linked businesses, the invitation codes and, for a business with branches,
 * the comparison reports. The page owns which dialog is open and the drafts of both dialogs, and
 * passes each dialog its draft and a way to close.
 */
import { useQuery } from '@tanstack/react-query'
import { KeyRound, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { linkedTenantsQuery } from '@/services/api/tenantLinks'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { createFormStore } from '@/ui/useForm'
import { BranchReportsPanel } from '../comparison/BranchReportsPanel'
import { InvitationList } from './InvitationList'
import { InviteDialog, NEW_INVITATION } from './InviteDialog'
import { JoinDialog, NO_CODE } from './JoinDialog'
import { LinkedTenants } from './LinkedTenants'

/** The links of this business to its branches or to its head office. */
export default function BranchSystemPage() {
  // The whole query goes to LinkedTenants, while its data also decides below whether reports are
  // shown.
  const links = useQuery(linkedTenantsQuery())
  // One state for both dialogs, so they can't be open together.
  const [dialog, setDialog] = useState<'invite' | 'join' | null>(null)
  // Held by the page, so that a half-filled dialog can be closed and opened again.
  const [drafts] = useState(() => ({ invite: createFormStore(NEW_INVITATION), join: createFormStore(NO_CODE) }))
  // Closing unmounts the dialog but leaves its draft alone.
  const close = () => setDialog(null)
  // Undefined until the links are loaded, which keeps the reports hidden. A single link of type
  // 'Child' is enough to show them.
  const hasBranches = links.data?.some(({ relationType }) => relationType === 'Child')
  return (
    <>
      <PageHeader title="Şube Sistemi" subtitle="Şube bağlantılarını ve davet kodlarını yönetin">
        <Button look="secondary" icon={KeyRound} onClick={() => setDialog('invite')}>
          Davet Kodu Oluştur
        </Button>
        <Button icon={UserPlus} onClick={() => setDialog('join')}>
          Şube Sistemine Katıl
        </Button>
      </PageHeader>
      <div className="space-y-6">
        <LinkedTenants links={links} />
        <InvitationList />
        {hasBranches && <BranchReportsPanel />}
      </div>
      {dialog === 'invite' && <InviteDialog draft={drafts.invite} onClose={close} />}
      {dialog === 'join' && <JoinDialog draft={drafts.join} onClose={close} />}
    </>
  )
}
