import { restoOrderSettingsApi } from '@/services/api/restoOrderSettings'
import { useWrite } from '@/ui/useWrite'
import { useIsCustomerMode } from './orderSettings'

const MODES = [
  { mode: 'standard', label: 'Standart', done: 'Standart moda geçildi' },
  { mode: 'customer', label: 'Müşteri', done: 'Müşteri moduna geçildi' },
] as const

/** Switches between one bill for each table and one for each guest. The mode applies to the whole business. */
export function OrderModeSwitch() {
  const current = useIsCustomerMode() ? 'customer' : 'standard'
  const change = useWrite({
    send: ({ mode }: (typeof MODES)[number]) => restoOrderSettingsApi.updateMode(mode),
    changes: ['settings'],
    done: (_answer, { done }) => done,
    failed: 'Mod değiştirilemedi',
  })
  return (
    <fieldset aria-label="Mod" className="flex items-center gap-2">
      <span className="text-muted text-sm">Mod</span>
      <div className="flex rounded-md border border-line-strong bg-surface p-0.5">
        {MODES.map(option => (
          <button
            key={option.mode}
            type="button"
            aria-pressed={option.mode === current}
            disabled={change.isPending}
            className="min-h-11 rounded-sm px-4 font-medium text-muted aria-pressed:bg-accent-soft aria-pressed:text-accent-ink"
            // After a lost answer, the server may have the other mode than the screen.
            onClick={() => (option.mode !== current || change.failure) && change.run(option)}
          >
            {option.label}
          </button>
        ))}
      </div>
    </fieldset>
  )
}
