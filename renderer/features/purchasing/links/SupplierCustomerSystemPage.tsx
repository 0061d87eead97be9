import { useQuery } from '@tanstack/react-query'
import { KeyRound, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { supplierCustomerLinksQuery, supplierInvitationsQuery } from '@/services/api/supplierLinks'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { InvitationList } from './InvitationList'
import { InviteDialog, newInvitation } from './InviteDialog'
import { JoinDialog } from './JoinDialog'
import { LinkList } from './LinkList'

type Tab = 'links' | 'codes'

export default function SupplierCustomerSystemPage() {
  const [tab, setTab] = useState<Tab>('links')
  const [dialog, setDialog] = useState<'invite' | 'join' | null>(null)
  const [invitation] = useState(newInvitation)
  const [typedCode, setTypedCode] = useState('')
  const { data: links } = useQuery(supplierCustomerLinksQuery())
  const { data: codes = [] } = useQuery(supplierInvitationsQuery())
  const linkCount = links ? links.asSupplier.length + links.asCustomer.length : 0
  const close = () => setDialog(null)
  return (
    <>
      <PageHeader
        title="Tedarikçi-Müşteri Sistemi"
        subtitle="Tedarikçileriniz ve müşterilerinizle online bağlantı kurun"
      >
        <Button look="secondary" icon={KeyRound} onClick={() => setDialog('invite')}>
          Davet Kodu Oluştur
        </Button>
        <Button icon={UserPlus} onClick={() => setDialog('join')}>
          Müşteri Olarak Katıl
        </Button>
      </PageHeader>
      <div className="mb-6">
        <TabBar<Tab>
          ariaLabel="Tedarikçi-Müşteri Sistemi"
          tabs={[
            { key: 'links', label: `Bağlı İşletmeler (${linkCount})` },
            { key: 'codes', label: `Davet Kodlarım (${codes.length})` },
          ]}
          activeTab={tab}
          onSelect={setTab}
        />
      </div>
      {tab === 'links' ? <LinkList /> : <InvitationList />}
      {dialog === 'invite' && <InviteDialog invitation={invitation} onClose={close} />}
      {dialog === 'join' && <JoinDialog code={typedCode} onType={setTypedCode} onClose={close} />}
    </>
  )
}
