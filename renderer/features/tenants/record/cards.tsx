/*
 * Three cards of the business page: a way into the accounting screens, the switch between active
 * and suspended, and usage figures. They take the loaded `tenant` from the page and fetch nothing
 * themselves. A change of status goes out through `activateTenant` or the suspend dialog, and the
 * new status comes back as a new `tenant` prop.
 */
import { BookOpenCheck } from 'lucide-react'
import { useState } from 'react'
import { useNavigate } from 'react-router'
import type { TenantDetail } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { CardRow } from '@/ui/RecordCard'
import { useWrite } from '@/ui/useWrite'
import { activateTenant } from '../activateTenant'
import { SuspendQuestion } from '../SuspendQuestion'

interface CardProps {
  id: string
  tenant: TenantDetail
}

export function BooksCard({ id, tenant }: CardProps) {
  const navigate = useNavigate()
  // Encoding keeps an id with a slash or a question mark within one path segment. `useTenantName`
  // reads `tenantName` from this state, so the key must be spelled the same there.
  const open = () => navigate(`/tenants/${encodeURIComponent(id)}/accounting`, { state: { tenantName: tenant.name } })
  return (
    <Panel title="Muhasebe & Faturalar">
      <Button look="secondary" icon={BookOpenCheck} className="w-full" onClick={open}>
        Muhasebe & Faturaları Görüntüle
      </Button>
      <p className="mt-2 text-faint text-sm">
        İşletmenin muhasebe defterleri, faturaları ve e-faturaları salt görüntüleme modunda açılır.
      </p>
    </Panel>
  )
}

/**
 * The status decides the buttons: an active business can be suspended, a suspended one activated,
 * and one that awaits approval offers both.
 */
export function StatusCard({ id, tenant }: CardProps) {
  const [isSuspending, setSuspending] = useState(false)
  // Shared by activation and `SuspendQuestion`, so that both report with the same words.
  const told = { done: 'Durum güncellendi', failed: 'Durum güncellenirken hata oluştu' }
  // `run` gets the status on the screen along with the id, so a status that a colleague has
  // changed meanwhile can be noticed instead of overwritten.
  const activate = useWrite({ ...told, send: activateTenant, changes: ['businesses'] })
  return (
    <Panel title="Durum Yönetimi">
      <div className="flex flex-wrap gap-3">
        {tenant.status !== TenantStatus.Active && (
          <Button disabled={activate.isPending} onClick={() => activate.run({ id, status: tenant.status })}>
            Aktif Et
          </Button>
        )}
        {tenant.status !== TenantStatus.Suspended && (
          <Button look="danger" onClick={() => setSuspending(true)}>
            Askıya Al
          </Button>
        )}
      </div>
      {isSuspending && (
        <SuspendQuestion
          {...told}
          business={{ id, name: tenant.name }}
          confirmText="Askıya Al"
          onClose={() => setSuspending(false)}
        />
      )}
    </Panel>
  )
}

/**
 * Label and field name of each row, in display order. `as const` keeps the names literal, which
 * lets them index `usageStats` with type checking.
 */
const USAGE = [
  ['SMS Gönderilen', 'totalSmsSent'],
  ['E-posta Gönderilen', 'totalEmailSent'],
  ['Müşteriler', 'totalCustomers'],
  ['Randevular', 'totalAppointments'],
  ['Personel', 'totalStaff'],
] as const

/**
 * `??` replaces just null and undefined: a count of 0 is shown as 0, while a missing figure or
 * missing statistics give a dash.
 */
export const UsageCard = ({ tenant: { usageStats } }: Pick<CardProps, 'tenant'>) => (
  <Panel title="Kullanım İstatistikleri">
    <dl className="space-y-1">
      {USAGE.map(([label, name]) => (
        <CardRow key={name} label={label}>
          {usageStats?.[name] ?? '-'}
        </CardRow>
      ))}
    </dl>
  </Panel>
)
