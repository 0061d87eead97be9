/*
 * Shows modules as labelled switches in the catalogue's groups, with room for the caller's own
 * actions beside each group's name. The caller decides what "on" means and supplies the colours
 * and texts. Nothing is stored here: a click reports the module's key and the wanted value, and
 * the switch moves when the caller passes new `modules`.
 */
import { memo, type ReactNode } from 'react'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { type BadgeTone, toneClass } from '@/ui/ToneBadge'
import { getModuleCatalogEntry, groupModuleKeysByCatalogGroup } from '@/utils/modules'

export interface ModuleSwitch {
  moduleKey: string
  /** The server's name, for modules that the catalogue doesn't contain. */
  moduleName?: string
  /**
   * What the switch shows now. A click asks for the opposite.
   */
  isOn: boolean
  /** Can't be switched. */
  isCore: boolean
  /**
   * Colours the whole tile. Without it the tile has the plain surface colour.
   */
  tone?: BadgeTone
  /**
   * Small text below the label, always in view, unlike `hint`, which is the switch's title.
   */
  note?: string
  /** What a click does, or why it does nothing. */
  hint?: string
}

interface ModuleSwitchesProps {
  modules: readonly ModuleSwitch[]
  /** Must be a stable function: otherwise each click renders every tile. */
  onToggle: (moduleKey: string, isOn: boolean) => void
  /** Beside a group's name. */
  groupActions?: (members: readonly ModuleSwitch[]) => ReactNode
}

/** Every module as a switch, in the catalogue's groups. */
export function ModuleSwitches({ modules, onToggle, groupActions }: ModuleSwitchesProps) {
  // The grouping works on keys alone, so the modules must be found again by key afterwards. A
  // repeated key keeps its last module.
  const byKey = new Map(modules.map(module => [module.moduleKey, module]))
  const { grouped, groupOrder } = groupModuleKeysByCatalogGroup([...byKey.keys()], key => byKey.get(key)?.moduleName)
  return (
    <div className="space-y-6">
      {groupOrder.map(group => {
        // `flatMap` drops a key without a module, since an empty array adds nothing. This also
        // keeps `undefined` out of the members' type.
        const members = (grouped.get(group) ?? []).flatMap(key => byKey.get(key) ?? [])
        return (
          <section key={group}>
            <div className="mb-2 flex min-h-8 items-center gap-2">
              <h3 className="mr-auto font-semibold">{group}</h3>
              {groupActions?.(members)}
            </div>
            <div className="grid gap-2 cw-sm:grid-cols-2">
              {members.map(module => (
                <ModuleTile key={module.moduleKey} {...module} onToggle={onToggle} />
              ))}
            </div>
          </section>
        )
      })}
    </div>
  )
}

/**
 * The module's fields are separate props because `memo` compares props one by one. A caller that
 * builds new module objects for each render would defeat it if the tile took the object itself.
 */
type ModuleTileProps = ModuleSwitch & Pick<ModuleSwitchesProps, 'onToggle'>

/**
 * With `isOn` true a click calls `onToggle(moduleKey, false)`. The switch of a core module is
 * disabled, so it reports nothing.
 */
const ModuleTile = memo(({ moduleKey, moduleName, isOn, isCore, tone, note, hint, onToggle }: ModuleTileProps) => {
  const { label } = getModuleCatalogEntry(moduleKey, moduleName)
  return (
    <div
      className={`flex min-h-11 items-center gap-3 rounded-md border border-line px-3 py-2 ${tone ? toneClass(tone) : 'bg-surface'}`}
    >
      <span className="min-w-0 flex-1 wrap-anywhere">
        {label}
        {note && <span className="block text-xs">{note}</span>}
      </span>
      <ToggleSwitch
        label={label}
        title={hint}
        value={isOn}
        disabled={isCore}
        onToggle={() => onToggle(moduleKey, !isOn)}
      />
    </div>
  )
})
