/*
 * Creates or edits a business mode in a dialog: its name, theme and modules. The form holds all
 * three values; the theme buttons and module toggles only display them and write changes back
 * through `setValue`. Submitting passes the values to the write, which creates or updates
 * depending on whether a mode was given. After an edit, the mode store is told to refresh, in case
 * the edited mode is the active one.
 */
import { Check } from 'lucide-react'
import { type BusinessMode, type BusinessModeInput, businessModesApi } from '@/services/api/businessModes'
import type { ModuleSetting } from '@/services/api/modules'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { toggleChoice } from '@/utils/lists'
import { useDashboardModeStore } from './modeStore'
import { chosenModules, defaultModules, moduleLabel, offeredModules } from './moduleChoice'
import { MODE_THEMES } from './tiles'

/**
 * Shared with the page, which gives its record dialogs the same title.
 */
export const EDIT_MODE = 'Modu Düzenle'

interface BusinessModeFormProps {
  /** Undefined for a new record. */
  mode?: BusinessMode
  moduleSettings: readonly ModuleSetting[]
  onClose: () => void
}

export function BusinessModeForm({ mode, moduleSettings, onClose }: BusinessModeFormProps) {
  const offered = offeredModules(moduleSettings)
  const save = useWrite({
    // Only a creation passes the idempotency key, because sending it twice could make two modes.
    // An update names its record by id.
    send: async (fields: BusinessModeInput, { idempotencyKey }) => {
      await (mode ? businessModesApi.update(mode.id, fields) : businessModesApi.create(fields, idempotencyKey))
    },
    changes: ['settings'],
    done: mode ? 'Mod güncellendi' : 'Mod oluşturuldu',
    failed: 'Mod kaydedilemedi',
    toastsFailure: true,
    // A new mode skips this, as the store can't have it as the active one yet. getState is enough
    // here, since the callback runs outside rendering.
    onDone: () => {
      if (mode) useDashboardModeStore.getState().refreshActiveModeAfterEdit(mode.id)
    },
    onClose,
  })
  // A new mode starts with the custom theme and the default choice among the offered modules. An
  // existing one starts with the same chosenModules list that its card shows.
  const form = useForm({
    initialValues: {
      name: mode?.name ?? '',
      themeKey: mode?.themeKey ?? 'custom',
      moduleKeys: mode ? chosenModules(mode.moduleKeys) : defaultModules(offered),
    },
    validationRules: { name: [validators.required('Mod adı zorunludur')] },
    // Spaces around the name are cut off, so "  Kafe " is sent as "Kafe"; theme and modules go as
    // they are.
    onSubmit: ({ name, ...rest }) => save.run({ name: name.trim(), ...rest }),
  })
  const { themeKey, moduleKeys } = form.values
  // A built-in mode keeps its name and theme, but both are still sent along with the changed
  // modules. For a new mode this is false.
  const isFixed = mode?.isBuiltIn === true

  // The disabled fieldset blocks all theme buttons at once. The module toggles must stay outside
  // it, because the modules of a built-in mode can be edited. The heading counts the form's whole
  // list of chosen modules.
  return (
    <RecordDialog
      onClose={onClose}
      size="3xl"
      title={mode ? EDIT_MODE : 'Yeni Mod Oluştur'}
      noValidate
      form={form}
      save={save}
      savingLabel="Kaydediliyor…"
      cancelLabel="Vazgeç"
    >
      <div className="flex flex-col gap-5">
        <FormField
          label="Mod Adı"
          required={!isFixed}
          error={form.errors.name}
          hint={isFixed && 'Hazır modun adı/teması değiştirilemez; yalnızca modülleri düzenlenebilir.'}
        >
          <TextInput placeholder="Örn. Kafe & Otel" disabled={isFixed} {...form.field('name')} />
        </FormField>

        <fieldset disabled={isFixed}>
          <legend className="mb-2 font-medium text-sm">Tema (Taban Düzen)</legend>
          <div className="grid grid-cols-2 gap-2 sm:grid-cols-4">
            {Object.entries(MODE_THEMES).map(([key, theme]) => (
              <button
                key={key}
                type="button"
                aria-pressed={key === themeKey}
                className="flex min-h-16 flex-col items-center justify-center gap-1.5 rounded-md border border-line p-2 text-center text-sm enabled:hover:border-line-strong disabled:cursor-not-allowed disabled:opacity-60 aria-pressed:border-accent aria-pressed:bg-accent-soft aria-pressed:text-accent-ink"
                onClick={() => form.setValue('themeKey', key)}
              >
                <theme.icon size={20} aria-hidden />
                {theme.label}
              </button>
            ))}
          </div>
        </fieldset>

        <section>
          <h3 className="font-medium text-sm">Modüller ({moduleKeys.length} seçili)</h3>
          <p className="mt-1 text-muted text-xs">
            Çekirdek modüller (Destek Talepleri) her modda otomatik görünür; listede yer almaz.
          </p>
          {offered.map(({ title, keys }) => (
            <div key={title} className="mt-4">
              <h4 className="mb-2 font-medium text-muted text-xs">{title}</h4>
              <div className="flex flex-wrap gap-2">
                {keys.map(key => (
                  <ModuleToggle
                    key={key}
                    label={moduleLabel(key, moduleSettings)}
                    isChosen={moduleKeys.includes(key)}
                    onToggle={() => form.setValue('moduleKeys', toggleChoice(moduleKeys, key))}
                  />
                ))}
              </div>
            </div>
          ))}
        </section>
      </div>
    </RecordDialog>
  )
}

/**
 * The choice lives in the form, not here. `type="button"` keeps a click from submitting the
 * surrounding form, and `aria-pressed` both tells screen readers the state and selects the pressed
 * colours.
 */
const ModuleToggle = ({ label, isChosen, onToggle }: { label: string; isChosen: boolean; onToggle: () => void }) => (
  <button
    type="button"
    aria-pressed={isChosen}
    className="inline-flex min-h-8 items-center gap-1.5 rounded-full border border-line px-3 text-sm hover:border-line-strong aria-pressed:border-accent aria-pressed:bg-accent-soft aria-pressed:text-accent-ink"
    onClick={onToggle}
  >
    {isChosen && <Check size={14} aria-hidden />}
    {label}
  </button>
)
