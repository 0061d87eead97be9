/*
 * Shows which branch an order belongs to, using the branches held in the session. An order without
 * a branch gets a grey badge of its own, so it is not mistaken for one whose branch is known.
 */
import { GitBranch } from 'lucide-react'
import { useAuthStore } from '@/services/session'
import { ToneBadge } from '@/ui/ToneBadge'

/** Branch of an order. Renders nothing if the business has only one. */
export function BranchBadge({ branchId }: { branchId?: string | null }) {
  const branches = useAuthStore(session => session.branches)
  if (branches.length <= 1) return null
  if (!branchId)
    return (
      <ToneBadge tone="gray" title="Bu sipariş bir şubeye atanmamış — tüm şubelerde görünür">
        <GitBranch size={12} aria-hidden /> Şube atanmamış
      </ToneBadge>
    )
  // A branch that is not in the session's list is shown by the first eight characters of its id.
  const name = branches.find(({ id }) => id === branchId)?.name ?? `Şube ${branchId.slice(0, 8)}`
  return (
    <ToneBadge tone="indigo" wrap title={`Şube: ${name}`}>
      <GitBranch size={12} aria-hidden className="shrink-0" /> {name}
    </ToneBadge>
  )
}
