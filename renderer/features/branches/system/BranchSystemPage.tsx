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

/** The businesses that this one is the head office or a branch of. */
export default function BranchSystemPage() {
  const links = useQuery(linkedTenantsQuery())
  const [dialog, setDialog] = useState<'invite' | 'join' | null>(null)
  // What somebody began to fill in is still there when the dialog opens again.
  const [drafts] = useState(() => ({ invite: createFormStore(NEW_INVITATION), join: createFormStore(NO_CODE) }))
  const close = () => setDialog(null)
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
