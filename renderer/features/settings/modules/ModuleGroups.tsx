/*
 * Draws the modules in their groups, each as a tile that acts as a switch. It holds no state: the
 * grouping is worked out from `modules` in each render, and a click goes up through `onToggle`,
 * after which new `modules` come down.
 */
import { LayoutGrid, Lock } from 'lucide-react'
import type { ModuleSetting } from '@/services/api/modules'
import { SwitchPicture } from '@/ui/ToggleSwitch'
import { type BadgeTone, ToneBadge, toneClass } from '@/ui/ToneBadge'
import { fixedReason, groupModules } from './modulePresets'

interface ModuleGroupsProps {
  modules: readonly ModuleSetting[]
  /**
   * Gets the very object from `modules`, not a copy, as the caller may compare by identity.
   */
  onToggle: (module: ModuleSetting) => void
}

/**
 * The badge counts the enabled members of a group, so three of four show as 3/4. Just the group
 * with `marksFixed` passes the reason on to its tiles; it also has a gray heading, while its badge
 * and tiles keep the tone.
 */
export const ModuleGroups = ({ modules, onToggle }: ModuleGroupsProps) => (
  <div className="space-y-6">
    {groupModules(modules).map(({ title, tone, marksFixed, modules: members }) => (
      <section key={title}>
        <h3
          className={`mb-2 flex items-center gap-2 bg-transparent! font-semibold text-sm ${toneClass(marksFixed ? 'gray' : tone)}`}
        >
          {title}
          <ToneBadge tone={tone}>
            {members.filter(({ isEnabled }) => isEnabled).length}/{members.length}
          </ToneBadge>
        </h3>
        <div className="grid gap-2 cw-sm:grid-cols-2 cw-lg:grid-cols-3">
          {members.map(module => (
            <ModuleTile
              key={module.moduleKey}
              module={module}
              tone={tone}
              fixed={marksFixed ? fixedReason(module) : undefined}
              onToggle={() => onToggle(module)}
            />
          ))}
        </div>
      </section>
    ))}
  </div>
)

interface ModuleTileProps {
  module: ModuleSetting
  tone: BadgeTone
  /** Why the module can't be switched. Undefined where it can, and in groups that don't show the reason. */
  fixed?: string
  onToggle: () => void
}

/**
 * The key stands in for a name that is undefined.
 */
function ModuleTile({
  module: { moduleKey, moduleName = moduleKey, isEnabled },
  tone,
  fixed,
  onToggle,
}: ModuleTileProps) {
  // `aria-disabled` instead of `disabled` keeps a fixed tile focusable, with its reason in the
  // title. It blocks no click, so whoever handles `onToggle` has to ignore fixed modules.
  return (
    <button
      type="button"
      role="switch"
      aria-checked={isEnabled}
      aria-disabled={fixed !== undefined}
      title={fixed ?? moduleName}
      className={`flex min-h-11 items-center gap-2 rounded-md border px-3 text-left aria-disabled:cursor-not-allowed ${isEnabled ? `border-current ${toneClass(tone)}` : 'border-line bg-sunken text-muted'}`}
      onClick={onToggle}
    >
      <LayoutGrid size={16} aria-hidden className="shrink-0" />
      <span className="min-w-0 flex-1 truncate">{moduleName}</span>
      {fixed && <Lock size={14} aria-hidden className="shrink-0" />}
      <span className={fixed && 'opacity-50'}>
        <SwitchPicture isOn={isEnabled} />
      </span>
    </button>
  )
}
