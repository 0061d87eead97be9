import { useAuthStore } from '@/services/session'

/** Names the branch in which money is taken. Renders nothing for users who have only one. */
export function ActiveBranch({ className = 'truncate' }: { className?: string }) {
  const name = useAuthStore(
    ({ branches, activeBranchId }) => branches.length > 1 && branches.find(({ id }) => id === activeBranchId)?.name,
  )
  return (
    name && (
      <p title={name} className={`text-xs ${className}`}>
        {name}
      </p>
    )
  )
}
