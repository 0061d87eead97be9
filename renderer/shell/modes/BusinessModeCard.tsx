/*
 * Shows one business mode as a card with its theme, its modules and the buttons to activate, edit
 * or remove it. The card keeps no state: the mode's own flags and `isActivating` decide which
 * buttons can be used, and clicks go to the callbacks of its parent. ModuleChips shortens a long
 * list of modules.
 */
import { Pencil, ShieldCheck, Trash2 } from 'lucide-react'
import type { BusinessMode } from '@/services/api/businessModes'
import type { ModuleSetting } from '@/services/api/modules'
import { Button } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { chosenModules, moduleLabel } from './moduleChoice'
import { modeLook, useModeBackground } from './theme'
import { isModeThemeKey, MODE_THEMES } from './tiles'

const SHOWN_MODULES = 8

interface BusinessModeCardProps {
  mode: BusinessMode
  moduleSettings: readonly ModuleSetting[]
  /** Some mode is being activated. */
  isActivating: boolean
  onActivate: () => void
  onEdit: () => void
  onRemove: () => void
}

/**
 * An active mode can be neither activated again nor removed, and a built-in one has no remove
 * button at all. While any mode is being activated, the activation button of each card is blocked.
 */
export function BusinessModeCard({ mode, moduleSettings, isActivating, ...actions }: BusinessModeCardProps) {
  const { name, themeKey, isBuiltIn, isActive } = mode
  // A theme key that MODE_THEMES doesn't know gets the custom icon, with the raw key as its label,
  // so the card still renders.
  const theme = isModeThemeKey(themeKey) ? MODE_THEMES[themeKey] : { ...MODE_THEMES.custom, label: themeKey }
  // useModeBackground is a hook called inside the markup, so the span that uses it must not become
  // conditional.
  return (
    <article
      className={`flex flex-col gap-4 rounded-lg border bg-surface p-5 shadow-card ${isActive ? 'border-accent ring-1 ring-accent' : 'border-line'}`}
    >
      <div className="flex items-start gap-3">
        <span
          {...modeLook(useModeBackground())}
          className="flex size-11 shrink-0 items-center justify-center rounded-md"
        >
          <theme.icon size={22} aria-hidden />
        </span>
        <div className="min-w-0 flex-1">
          <h2 className="flex items-center gap-1.5 font-semibold text-lg">
            <span className="truncate">{name}</span>
            {isBuiltIn && <ShieldCheck size={16} role="img" aria-label="Hazır mod" className="shrink-0 text-muted" />}
          </h2>
          <p className="text-muted text-sm">Tema: {theme.label}</p>
        </div>
        {isActive && <ToneBadge tone="green">Aktif</ToneBadge>}
      </div>
      <ModuleChips keys={chosenModules(mode.moduleKeys)} moduleSettings={moduleSettings} />
      <div className="mt-auto flex flex-wrap gap-2">
        <Button size="sm" disabled={isActive || isActivating} onClick={actions.onActivate}>
          {isActive ? 'Etkin' : 'Etkinleştir'}
        </Button>
        <Button size="sm" look="secondary" icon={Pencil} onClick={actions.onEdit}>
          Düzenle
        </Button>
        {!isBuiltIn && (
          <Button size="sm" look="quiet" icon={Trash2} disabled={isActive} onClick={actions.onRemove}>
            Sil
          </Button>
        )}
      </div>
    </article>
  )
}

function ModuleChips({ keys, moduleSettings }: { keys: readonly string[]; moduleSettings: readonly ModuleSetting[] }) {
  if (keys.length === 0) return <p className="text-muted text-sm">Modül seçilmemiş</p>
  const chips = keys.slice(0, SHOWN_MODULES).map(key => moduleLabel(key, moduleSettings))
  // With 11 modules, eight labels and "+3" appear; with exactly eight, there is no extra chip.
  // Labels serve as React keys, so they must differ within a card.
  if (keys.length > SHOWN_MODULES) chips.push(`+${keys.length - SHOWN_MODULES}`)
  return (
    <ul className="flex flex-wrap gap-1.5">
      {chips.map(label => (
        <li key={label}>
          <ToneBadge tone="gray">{label}</ToneBadge>
        </li>
      ))}
    </ul>
  )
}
