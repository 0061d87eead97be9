import { useQueryClient } from '@tanstack/react-query'
import { GitBranch } from 'lucide-react'
import toast from 'react-hot-toast'
import { useAuthStore } from '@/services/session'
import { refreshEverything } from '@/ui/refreshEverything'
import { ToneBadge } from '@/ui/ToneBadge'
import { waitForWrites, windowPlace } from '@/ui/unsavedChanges'
import { apiErrorToastId } from '@/utils/apiErrors'
import { SwitcherMenu, type SwitcherProps } from './SwitcherMenu'

/** Picks the branch that every later request names. */
export function BranchSwitcher(props: SwitcherProps) {
  const { branches, activeBranchId, setActiveBranch } = useAuthStore()
  const queryClient = useQueryClient()
  if (branches.length < 2) return null
  const active = branches.find(branch => branch.id === activeBranchId)

  const choose = async (id: string) => {
    if (id === activeBranchId) return true
    // The later requests of a payment or save would be booked in the new branch.
    await waitForWrites(windowPlace)
    try {
      await setActiveBranch(id)
    } catch (error) {
      toast.error('Şube değiştirilirken bir hata oluştu', { id: apiErrorToastId(error) })
      // Requests have named the new branch until now.
      queryClient.invalidateQueries()
      return false
    }
    const name = branches.find(branch => branch.id === id)?.name || 'Şube'
    toast.success(`${name} aktif şube olarak seçildi`)
    refreshEverything(queryClient)
    return true
  }
  return (
    <SwitcherMenu
      {...props}
      icon={GitBranch}
      tooltip="Aktif Şube"
      current={active?.name || 'Şube Seç'}
      title="Aktif Şube Seçin"
      rows={branches.map(({ id, name, isDefault, district, city }) => ({
        id,
        name: (
          <>
            {name} {isDefault && <ToneBadge tone="gray">Varsayılan</ToneBadge>}
          </>
        ),
        detail: [district, city].filter(Boolean).join(', '),
        isCurrent: id === activeBranchId,
      }))}
      onChoose={choose}
    />
  )
}
