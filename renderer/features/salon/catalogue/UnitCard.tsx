/*
 * Draws one bookable unit as a card: its number as the badge, its type and description as the
 * note, then a status pill and the staff assigned to it. The card fetches nothing itself. Editing,
 * deleting and assigning are callbacks to the parent, while the status switch sends its own
 * request through StatusPill.
 */
import { UserPlus } from 'lucide-react'
import { type BookableUnit, chairsApi } from '@/services/api/units'
import { IconButton } from '@/ui/Button'
import { CardRow } from '@/ui/RecordCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { CatalogueCard } from './CatalogueCard'
import { StatusPill } from './StatusPill'
import { unitTypeIcon, unitTypeLabel } from './unitTypes'

interface UnitCardProps {
  unit: BookableUnit
  onEdit: () => void
  onDelete: () => void
  onAssign: () => void
}

/**
 * onAssign is taken out by name because its button sits in the card's body. Only onEdit and
 * onDelete remain in the rest object that goes to CatalogueCard.
 */
export function UnitCard({ unit, onAssign, ...actions }: UnitCardProps) {
  // assignedStaff may be missing as well as empty. Both give a falsy length below and lead to the
  // text that nobody is assigned.
  const { id, name, number, type, description, isActive, assignedStaff } = unit
  const TypeIcon = unitTypeIcon(type)
  return (
    <CatalogueCard
      badge={number}
      name={name}
      note={
        <>
          <p className="flex items-center gap-1 text-muted text-sm">
            <TypeIcon size={14} aria-hidden /> {unitTypeLabel(type)}
          </p>
          {description && <p className="text-muted text-sm">{description}</p>}
        </>
      }
      isActive={isActive}
      {...actions}
    >
      <dl>
        <CardRow label="Durum:">
          <StatusPill
            isActive={isActive}
            send={next => chairsApi.toggleStatus(id, next)}
            changes={['settings', 'calendar']}
            done="Birim durumu güncellendi"
          />
        </CardRow>
      </dl>
      <div className="border-line border-t pt-2">
        <div className="flex items-center justify-between">
          <h3 className="text-faint text-sm">Atanan Personel</h3>
          <IconButton icon={UserPlus} label={`${name}: personel ata`} onClick={onAssign} />
        </div>
        {assignedStaff?.length ? (
          <ul className="flex flex-wrap gap-1">
            {assignedStaff.map(({ staffId, staffName, isPrimary }) => (
              <li key={staffId}>
                <ToneBadge tone={isPrimary ? 'purple' : 'gray'}>{staffName + (isPrimary ? ' (Ana)' : '')}</ToneBadge>
              </li>
            ))}
          </ul>
        ) : (
          <p className="text-muted text-sm">Personel atanmamış</p>
        )}
      </div>
    </CatalogueCard>
  )
}
