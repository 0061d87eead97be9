/*
 * Shows one hotspot row as a card with its store, label, position, radius and active switch. The
 * card keeps no state: every edit goes to the parent as a partial row together with the row's key,
 * and the changed row comes back as a prop. Because it is memoized, a card renders again only when
 * one of its props changes, which relies on the parent passing stable callbacks and a stable store
 * list.
 */
import { memo } from 'react'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { withSelectedOption } from '@/utils/lists'
import { type HotspotRow, LABEL_MAX } from './hotspotRows'

interface HotspotCardProps {
  row: HotspotRow
  /** Position in the list, counted from 1. */
  place: number
  /**
   * Must keep its identity between renders while the choices are the same, otherwise all cards
   * render again.
   */
  stores: readonly { value: string; label: string }[]
  /**
   * Receives only the changed fields. The parent finds the row by rowKey, so the same function
   * serves all cards and no card needs its index.
   */
  onChange: (rowKey: string, change: Partial<HotspotRow>) => void
  onRemove: (rowKey: string) => void
}

export const HotspotCard = memo(function HotspotCard({ row, place, stores, onChange, onRemove }: HotspotCardProps) {
  const { rowKey, tenantId } = row
  const change = (part: Partial<HotspotRow>) => onChange(rowKey, part)
  // The values stay text exactly as typed. An unfinished entry such as "-" can therefore stand in
  // the field while the user goes on typing. The computed key makes an edit of X send just {
  // positionX: '…' }.
  const number = (name: 'positionX' | 'positionY' | 'positionZ' | 'radiusMeters', label: string) => (
    <FormField label={label}>
      <TextInput inputMode="decimal" value={row[name]} onChange={event => change({ [name]: event.target.value })} />
    </FormField>
  )
  // The selected store stays among the options even when the current search does not list it. It
  // then appears with the first eight characters of its id, so changing the search does not blank
  // the choice.
  return (
    <li aria-label={`Hotspot #${place}`} className="rounded-md border border-line p-3">
      <div className="mb-2 flex items-center gap-4">
        <strong className="mr-auto font-medium">Hotspot #{place}</strong>
        <Checkbox checked={row.isActive} onChange={event => change({ isActive: event.target.checked })}>
          Aktif
        </Checkbox>
        <Button look="quiet" size="sm" onClick={() => onRemove(rowKey)}>
          Sil
        </Button>
      </div>
      <div className="grid gap-3 cw-sm:grid-cols-2">
        <FormField label="Mağaza" required>
          <SelectInput
            placeholder="— Mağaza seç —"
            options={withSelectedOption(stores, tenantId, `(mevcut: ${tenantId.slice(0, 8)}…)`)}
            value={tenantId}
            onChange={event => change({ tenantId: event.target.value })}
          />
        </FormField>
        <FormField label="Etiket (opsiyonel)">
          <TextInput
            maxLength={LABEL_MAX}
            placeholder="örn. Sandal Bedesteni A-7"
            value={row.label}
            onChange={event => change({ label: event.target.value })}
          />
        </FormField>
      </div>
      <div className="mt-3 grid grid-cols-2 gap-3 cw-sm:grid-cols-4">
        {number('positionX', 'X (m)')}
        {number('positionY', 'Y (m)')}
        {number('positionZ', 'Z (m)')}
        {number('radiusMeters', 'Yarıçap (m)')}
      </div>
    </li>
  )
})
