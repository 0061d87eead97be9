import type { Branch } from '@/services/api/branches'
import { ToggleChips } from '@/ui/ToggleChips'

interface StaffBranchPickerProps {
  branches: readonly Branch[]
  selectedIds: readonly string[]
  onChange: (selectedIds: string[]) => void
  /** False while the branches of an existing employee are loading. */
  loaded?: boolean
}

export const StaffBranchPicker = ({ branches, selectedIds, onChange, loaded = true }: StaffBranchPickerProps) =>
  branches.length > 0 && (
    <ToggleChips
      label={loaded ? 'Atanmış Şubeler' : 'Atanmış Şubeler yükleniyor…'}
      options={branches}
      value={selectedIds}
      onChange={onChange}
      disabled={!loaded}
      note={selectedIds.length > 0 && `${selectedIds.length} şube seçildi`}
    />
  )
