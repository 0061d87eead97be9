/*
 * Draws a mode's modules as toggle buttons in the catalogue's groups. It holds no state of its
 * own: `moduleKeys` decides which tiles look pressed, and a click only passes the key to
 * `onToggle`, so a tile changes when the parent hands back a changed list. Chosen keys that the
 * catalogue lacks come last, in a group of their own.
 */
import { Check } from 'lucide-react'
import type { TenantModuleSetting } from '@/services/api/modules'
import { getModuleCatalogEntry, groupModuleKeysByCatalogGroup } from '@/utils/modules'

interface ModeModuleChecklistProps {
  /** All modules that the business can have. */
  catalogue: readonly TenantModuleSetting[]
  /** The mode's modules, in their order. */
  moduleKeys: readonly string[]
  disabled: boolean
  onToggle: (moduleKey: string) => void
  /** For the side column. */
  isNarrow?: boolean
}

export function ModeModuleChecklist({
  catalogue,
  moduleKeys,
  disabled,
  onToggle,
  isNarrow = false,
}: ModeModuleChecklistProps) {
  // One entry for each key: a key that occurs twice in the catalogue gives a single tile, with the
  // last name.
  const names = new Map(catalogue.map(({ moduleKey, moduleName }) => [moduleKey, moduleName]))
  const { grouped, groupOrder } = groupModuleKeysByCatalogGroup([...names.keys()], key => names.get(key))
  // Without tiles these keys would stay in the mode and in its count, but nobody could see or
  // remove them.
  const unknown = moduleKeys.filter(key => !names.has(key))
  const groups = groupOrder.map(title => ({
    title,
    tiles: (grouped.get(title) ?? []).map(key => ({ key, label: getModuleCatalogEntry(key, names.get(key)).label })),
  }))
  // There is no name to look up, so the key is also the label. Such a tile exists only while the
  // mode holds the key: once a click has taken the key out, the tile is gone and can't be chosen
  // again here.
  if (unknown.length > 0)
    groups.push({ title: 'Diğer (katalog dışı)', tiles: unknown.map(key => ({ key, label: key })) })
  return (
    <fieldset disabled={disabled} className="mt-3 max-h-96 space-y-4 overflow-y-auto rounded-md bg-sunken p-3">
      {groups.map(({ title, tiles }) => (
        <section key={title}>
          <h4 className="mb-1 font-medium text-muted text-sm">{title}</h4>
          <div className={`grid gap-1 ${isNarrow ? 'cw-2xl:grid-cols-2' : 'cw-sm:grid-cols-2'}`}>
            {tiles.map(({ key, label }) => {
              const isChosen = moduleKeys.includes(key)
              return (
                <button
                  key={key}
                  type="button"
                  aria-pressed={isChosen}
                  title={label}
                  className={`flex min-h-9 items-center gap-2 rounded-md border px-3 text-left ${isChosen ? 'border-accent bg-accent-soft text-accent-ink' : 'border-line bg-surface hover:bg-raised'}`}
                  onClick={() => onToggle(key)}
                >
                  <span className="min-w-0 flex-1 truncate">{label}</span>
                  {isChosen && <Check size={16} aria-hidden className="shrink-0" />}
                </button>
              )
            })}
          </div>
        </section>
      ))}
    </fieldset>
  )
}
