/*
 * Lists the invitation codes of this business with their state, access, expiry and user, and lets
 * an active code be copied or cancelled. The server's status name drives both the badge's look and
 * whether a row offers cancelling. After a cancellation the business data is marked as changed.
 */
import { useQuery } from '@tanstack/react-query'
import { Ban, CircleCheck, CircleX, Clock, KeyRound, type LucideIcon } from 'lucide-react'
import { toast } from 'react-hot-toast'
import { type TenantInvitation, tenantInvitationsQuery, tenantLinksApi } from '@/services/api/tenantLinks'
import { IconButton } from '@/ui/Button'
import { CopyIconButton } from '@/ui/CopyIconButton'
import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { toTrDateString } from '@/utils/dates'

/**
 * Compared with the server's text as well as shown, so it must match that text exactly. Otherwise
 * active codes would lose their badge colour and their cancel button.
 */
const ACTIVE = 'Aktif'

/** By the name of the status that the server sends. */
const STATUS_LOOKS: Partial<Record<string, { tone: BadgeTone; icon: LucideIcon }>> = {
  [ACTIVE]: { tone: 'blue', icon: KeyRound },
  Kullanıldı: { tone: 'green', icon: CircleCheck },
  'Süresi Doldu': { tone: 'orange', icon: Clock },
  'İptal Edildi': { tone: 'red', icon: CircleX },
}

function StatusBadge({ name }: { name: string }) {
  // A status that the map doesn't know still shows its name, in grey and without an icon. The
  // Partial type above makes the compiler insist on this fallback.
  const { tone, icon: Icon } = STATUS_LOOKS[name] ?? { tone: 'gray' as const }
  return (
    <ToneBadge tone={tone}>
      {Icon && <Icon size={12} aria-hidden />}
      {name}
    </ToneBadge>
  )
}

/** The codes with which other businesses become branches of this one. */
export function InvitationList() {
  const invitations = useQuery(tenantInvitationsQuery())
  // Has no success message; the row's changed status shows the result.
  const cancel = useWrite({
    send: (id: string) => tenantLinksApi.cancelInvitation(id),
    changes: ['businesses'],
    failed: 'İptal edilemedi',
  })
  // Kept apart from COLUMNS because it needs the write, and appended as the last column.
  const cancellation: Column<TenantInvitation> = {
    header: 'İşlem',
    isActions: true,
    // For any other status the cell is `false`, which React renders as nothing. While one
    // cancellation is pending, the buttons of all rows are disabled.
    cell: ({ id, statusName }) =>
      statusName === ACTIVE && (
        <IconButton icon={Ban} label="İptal Et" disabled={cancel.isPending} onClick={() => cancel.run(id)} />
      ),
  }
  return (
    <Panel title="Davet Kodlarım">
      <QueryView query={invitations} errorText="Davet kodları yüklenemedi" empty="Henüz davet kodu oluşturmadınız">
        {rows => <DataTable label="Davet Kodlarım" rows={rows} columns={[...COLUMNS, cancellation]} />}
      </QueryView>
    </Panel>
  )
}

/**
 * The role matters only for two-way access. 'FullAccess' reads "Çift Yönlü (Tam)", and any other
 * role is shown as viewing only. One-way access ignores the role.
 */
const accessText = ({ isBidirectional, childToParentRoleName }: TenantInvitation) =>
  isBidirectional ? `Çift Yönlü (${childToParentRoleName === 'FullAccess' ? 'Tam' : 'Görüntüleme'})` : 'Tek Yönlü'

const COLUMNS: Column<TenantInvitation>[] = [
  {
    header: 'Kod',
    // If copying is refused, a toast says so; the code stays readable in the cell for copying by
    // hand.
    cell: ({ code }) => (
      <span className="inline-flex items-center gap-1 whitespace-nowrap font-mono">
        {code}
        <CopyIconButton text={code} label="Kodu kopyala" onRefused={() => toast.error('Kopyalanamadı')} />
      </span>
    ),
  },
  { header: 'Durum', from: 'sm', cell: ({ statusName }) => <StatusBadge name={statusName} /> },
  { header: 'Erişim', from: 'lg', cell: accessText },
  { header: 'Geçerlilik', from: 'md', cell: ({ expiresAt }) => toTrDateString(expiresAt) },
  { header: 'Kullanan', cell: ({ usedByTenantName }) => usedByTenantName || '-' },
]
