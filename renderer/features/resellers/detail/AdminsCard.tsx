import { useQuery } from '@tanstack/react-query'
import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { type ResellerAdminUser, resellerAdminsQuery } from '@/services/api/resellers'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { formatTime } from '@/utils/dates'
import { type AdminChange, AdminQuestion } from './AdminQuestion'
import { CreateResellerAdminDialog } from './CreateResellerAdminDialog'
import { NewPasswordDialog } from './NewPasswordDialog'

type OpenDialog = { kind: 'new' } | { kind: 'password' | AdminChange; admin: ResellerAdminUser }

export function AdminsCard({ resellerId }: { resellerId: string }) {
  const [open, setOpen] = useState<OpenDialog | null>(null)
  const close = () => setOpen(null)
  const columns: Column<ResellerAdminUser>[] = [
    ...COLUMNS,
    {
      header: 'İşlemler',
      isActions: true,
      cell: admin => (
        <span className="flex items-center gap-1">
          <Button
            look="quiet"
            size="sm"
            onClick={() => setOpen({ kind: admin.isActive ? 'switchOff' : 'switchOn', admin })}
          >
            {admin.isActive ? 'Pasifleştir' : 'Aktifleştir'}
          </Button>
          <Button look="quiet" size="sm" onClick={() => setOpen({ kind: 'password', admin })}>
            Şifre Sıfırla
          </Button>
          <IconButton icon={Trash2} label="Sil" onClick={() => setOpen({ kind: 'remove', admin })} />
        </span>
      ),
    },
  ]
  return (
    <Panel
      title="Bayi Admin Kullanıcıları"
      actions={
        <Button look="secondary" size="sm" icon={Plus} onClick={() => setOpen({ kind: 'new' })}>
          Yeni Admin
        </Button>
      }
    >
      <QueryView
        query={useQuery(resellerAdminsQuery(resellerId))}
        empty={<p className="py-6 text-center text-faint">Henüz bayi admin kullanıcısı oluşturulmamış.</p>}
        errorText="Bayi admin kullanıcıları yüklenemedi."
      >
        {admins => <DataTable label="Bayi Admin Kullanıcıları" rows={admins} columns={columns} />}
      </QueryView>
      {open?.kind === 'new' && <CreateResellerAdminDialog resellerId={resellerId} onClose={close} />}
      {open?.kind === 'password' && <NewPasswordDialog resellerId={resellerId} admin={open.admin} onClose={close} />}
      {open && open.kind !== 'new' && open.kind !== 'password' && (
        <AdminQuestion resellerId={resellerId} admin={open.admin} change={open.kind} onClose={close} />
      )}
    </Panel>
  )
}

const COLUMNS: Column<ResellerAdminUser>[] = [
  {
    header: 'Kullanıcı',
    cell: ({ firstName, lastName, email }) => (
      <span className="wrap-anywhere">
        {firstName} {lastName}
        <span className="block font-normal text-muted text-sm">{email}</span>
      </span>
    ),
  },
  { header: 'Telefon', from: 'xl', cell: ({ phone }) => phone || '-', note: ({ phone }) => phone },
  {
    header: 'Durum',
    cell: ({ isActive }) => <ActiveBadge isActive={isActive} offTone="gray" />,
  },
  {
    header: 'Son Giriş',
    from: 'xl',
    cell: ({ lastLoginAt }) => formatTime(lastLoginAt, 'd MMM yyyy HH:mm', { missing: 'Hiç giriş yapmadı' }),
  },
]
