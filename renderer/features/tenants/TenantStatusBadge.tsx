import { CircleCheck, CircleOff, CircleQuestionMark, Clock } from 'lucide-react'
import { TENANT_LIST_STATUS_LABELS, TENANT_STATUS_LABELS, TenantStatus, tenantStatusTone } from '@/services/enums/users'
import { ToneBadge } from '@/ui/ToneBadge'

const LOOKS = {
  [TenantStatus.Active]: { tone: 'green', icon: CircleCheck },
  [TenantStatus.Suspended]: { tone: 'red', icon: CircleOff },
  [TenantStatus.PendingApproval]: { tone: 'amber', icon: Clock },
} as const

const UNKNOWN = { tone: 'gray', icon: CircleQuestionMark } as const

const hasLook = (status: TenantStatus): status is keyof typeof LOOKS => status in LOOKS

/** A business's status, for the lists of administrators. */
export function TenantListStatusBadge({ status }: { status: TenantStatus }) {
  const { tone, icon: Icon } = hasLook(status) ? LOOKS[status] : UNKNOWN
  return (
    <ToneBadge tone={tone}>
      <Icon size={12} aria-hidden />
      {TENANT_LIST_STATUS_LABELS[status] ?? 'Bilinmiyor'}
    </ToneBadge>
  )
}

/** A business's status with its full label, for the call centre and the senders of messages. Empty if unknown. */
export const TenantStatusBadge = ({ status }: { status: TenantStatus | undefined }) =>
  status !== undefined &&
  TENANT_STATUS_LABELS[status] && <ToneBadge tone={tenantStatusTone(status)}>{TENANT_STATUS_LABELS[status]}</ToneBadge>
