/*
 * Edits which modules of the business are switched on. `EditedRecord` reads the stored modules and
 * hands them to `ModuleForm`, which keeps a copy as form values; single switches and presets both
 * replace this list, and nothing is sent before the form is submitted. Modules with a
 * `fixedReason` are shown but neither changed nor sent.
 */
import { type ModuleSetting, moduleSettingsApi, moduleSettingsQuery } from '@/services/api/modules'
import { EditedRecord } from '@/ui/EditedRecord'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ModuleGroups } from './ModuleGroups'
import { activePreset, applyPreset, fixedReason, MODULE_PRESETS } from './modulePresets'

/**
 * Shared by the frame around the reading and the form itself, so the title stays the same between
 * them.
 */
const TITLE = 'Aktif Moduller'

/** Chooses the modules that the business sees in its menus. */
export function ActiveModulesDialog({ onClose }: { onClose: () => void }) {
  return (
    <EditedRecord query={moduleSettingsQuery()} title={TITLE} errorText="Modüller yüklenemedi." onClose={onClose}>
      {stored => <ModuleForm stored={stored} onClose={onClose} />}
    </EditedRecord>
  )
}

function ModuleForm({ stored, onClose }: { stored: ModuleSetting[]; onClose: () => void }) {
  // Fixed modules are left out of the request, and the others are reduced to `id` and `isEnabled`.
  // The form may thus pass its whole list, with names and flags.
  const save = useWrite({
    send: (modules: readonly ModuleSetting[]) =>
      moduleSettingsApi.update(
        modules.filter(module => !fixedReason(module)).map(({ id, isEnabled }) => ({ id, isEnabled })),
      ),
    changes: ['settings'],
    failed: 'Modül ayarları kaydedilirken hata oluştu',
    onClose,
  })
  const form = useForm({
    initialValues: { modules: stored },
    rowNames: { modules: 'id' },
    onSubmit: ({ modules }) => save.run(modules),
  })
  const { modules } = form.values
  // Finds the module by object identity, so it must be an entry of the current form values;
  // `ModuleGroups` passes these on uncopied. The check for a fixed module is needed here because
  // its tile still reports clicks. Entries that don't change keep their identity.
  const toggle = (toggled: ModuleSetting) =>
    form.setValue(
      'modules',
      modules.map(module =>
        module === toggled && !fixedReason(module) ? { ...module, isEnabled: !module.isEnabled } : module,
      ),
    )
  // Worked out from the switches in each render and not stored: one switch flipped by hand can
  // unmark a preset, and flipping it back marks it again. `activePreset` returns an entry of
  // `MODULE_PRESETS` itself, so `===` below finds it.
  const active = activePreset(modules)
  return (
    <RecordDialog
      title={TITLE}
      subtitle="Menude gorunmesini istediginiz modulleri secin"
      size="6xl"
      cancelLabel="Iptal"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-6 cw-sm:grid-cols-[minmax(0,1fr)_13rem]">
        <ModuleGroups modules={modules} onToggle={toggle} />
        <section className="order-first space-y-2 cw-sm:order-none">
          <h3 className="font-semibold">Sablonlar</h3>
          {MODULE_PRESETS.map(preset => (
            <button
              key={preset.title}
              type="button"
              aria-pressed={preset === active}
              className="group flex w-full items-start gap-3 rounded-md border border-line-strong bg-surface p-3 text-left hover:bg-sunken aria-pressed:border-blue aria-pressed:bg-blue-soft aria-pressed:text-blue-ink"
              onClick={() => form.setValue('modules', applyPreset(modules, preset))}
            >
              <span aria-hidden className="text-2xl">
                {preset.icon}
              </span>
              <span className="min-w-0 flex-1">
                <span className="block font-medium">{preset.title}</span>
                <span className="block text-sm">{preset.description}</span>
              </span>
              <span
                aria-hidden
                className="size-4 shrink-0 rounded-full border border-current group-aria-pressed:border-4"
              />
            </button>
          ))}
        </section>
      </div>
    </RecordDialog>
  )
}
