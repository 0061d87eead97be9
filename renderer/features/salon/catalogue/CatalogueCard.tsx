/*
 * Common frame for the cards of the catalogue: a badge, a name with an optional note, a menu and
 * whatever content the caller adds below. It performs no write itself; both menu entries only call
 * back to the parent.
 */
import { EllipsisVertical, Pencil, Trash2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { OverflowMenu } from '@/ui/OverflowMenu'
import { RecordCard } from '@/ui/RecordCard'

interface CatalogueCardProps {
  /** Shown in the circle before the name. */
  badge: ReactNode
  /**
   * Also part of the menu's label, so that the icon-only buttons of several cards can be told
   * apart by a screen reader.
   */
  name: string
  /** Under the name. */
  note?: ReactNode
  /**
   * Sets the colours of the badge and is passed on to `RecordCard` as well.
   */
  isActive: boolean
  onEdit: () => void
  /**
   * Called directly from the menu, without a question, so a confirmation has to come from the
   * caller.
   */
  onDelete: () => void
  children: ReactNode
}

/** One service or unit, with a menu to edit and delete it. */
export const CatalogueCard = ({ badge, name, note, isActive, onEdit, onDelete, children }: CatalogueCardProps) => (
  <RecordCard isActive={isActive} className="gap-3">
    <div className="flex items-start gap-3">
      <span
        aria-hidden
        className={`flex size-10 shrink-0 items-center justify-center rounded-full font-semibold ${isActive ? 'bg-accent-soft text-accent-ink' : 'bg-gray-soft text-gray-ink'}`}
      >
        {badge}
      </span>
      <div className="min-w-0 flex-1">
        <h2 className="font-semibold wrap-anywhere">{name}</h2>
        {note}
      </div>
      <OverflowMenu
        iconOnly
        icon={EllipsisVertical}
        label={`${name}: işlemler`}
        items={[
          { key: 'edit', label: 'Düzenle', icon: Pencil, onClick: onEdit },
          { key: 'delete', label: 'Sil', icon: Trash2, danger: true, onClick: onDelete },
        ]}
      />
    </div>
    {children}
  </RecordCard>
)
