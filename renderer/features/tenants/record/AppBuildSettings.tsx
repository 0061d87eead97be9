/*
 * Lets an administrator choose how a business's own Windows program is built, and gives the
 * command that builds it. The outer panel loads the stored build configuration and hands it to the
 * inner form once it is there. The form edits a working copy of three choices: the locked mode,
 * whether settings can be reached, and white labelling. Saving sends that copy to the server. The
 * checklist reads the stored record, while the warning beside the command weighs the stored record
 * against the choices on screen.
 */
import { useQuery } from '@tanstack/react-query'
import { type AppBuildConfig, appBuildConfigQuery, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FoldingPanel } from '@/ui/FoldingPanel'
import { useReplaceGuard } from '@/ui/leaving'
import { QueryView } from '@/ui/QueryView'
import { SwitchRow } from '@/ui/SwitchRow'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { createErrorText } from '@/utils/apiErrors'
import { ForcedModeModulesPanel } from '../modules/ModeModules'
import { ChecklistItem, CommandToRun } from '../ownInstaller'
import {
  APP_BUILD_MODE_OPTIONS,
  type BuildChoices,
  buildChoicesOf,
  buildCommand,
  buildOutput,
  buildWarning,
} from './appBuild'

interface AppBuildSettingsProps {
  tenantId: string
  /**
   * Decides whether the module restrictions of the chosen mode appear inside the form. The build
   * choices themselves don't depend on it.
   */
  isSystemAdmin: boolean
}

/** A business can have a copy of this program with its own name and logo, locked to one mode. */
export function AppBuildSettingsPanel({ tenantId, isSystemAdmin }: AppBuildSettingsProps) {
  const config = useQuery(appBuildConfigQuery(tenantId))
  return (
    <FoldingPanel title="İşletme Uygulaması (Windows)">
      <QueryView query={config} errorText="Uygulama yapılandırması yüklenemedi.">
        {record => <BuildSettings tenantId={tenantId} isSystemAdmin={isSystemAdmin} config={record} />}
      </QueryView>
    </FoldingPanel>
  )
}

/**
 * Made once, outside the components, so the form passes the same function at each render. It gives
 * the server's INVALID_FORCED_MODE code a sentence of its own.
 */
const errorText = createErrorText({ INVALID_FORCED_MODE: 'Geçersiz mod seçimi.' })

/**
 * Rendered from inside QueryView, so config is a loaded record here and the working copy needs no
 * placeholder for missing data.
 */
function BuildSettings({ tenantId, isSystemAdmin, config }: AppBuildSettingsProps & { config: AppBuildConfig }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored: config,
    query: appBuildConfigQuery(tenantId),
    valuesOf: buildChoicesOf,
    // The form may hold an empty mode, but the request carries null for "no mode". For example, an
    // empty forcedMode goes out as null, while a chosen mode goes out unchanged. The spread comes
    // first, so that the converted value replaces the one from the form.
    send: choices => tenantsApi.updateAppBuildConfig(tenantId, { ...choices, forcedMode: choices.forcedMode || null }),
    changes: ['businesses'],
    done: 'Uygulama ayarları kaydedildi',
    failed: 'Kaydetme başarısız',
    errorText,
  })
  const { forcedMode, settingsVisible, whiteLabel } = values
  // Choosing another mode gives the modules panel another themeKey, and edits made there belong to
  // the old mode. So the mode's onChange hands its change to leave as a callback instead of making
  // it at once. The three parts belong together: place goes to the UnsavedChanges provider around
  // the panel, leave wraps the change, and question must be rendered for the user to be asked. The
  // two switches leave that panel alone and call change directly.
  const { place, leave, question } = useReplaceGuard()
  return (
    <div className="space-y-4">
      <p className="text-muted">İşletmeye özel, moda kilitli Windows kurulum dosyası (.exe) üretin.</p>
      <Checklist config={config} />
      <fieldset disabled={isSaving} className="space-y-4">
        <ChoiceButtons
          label="Kilitlenecek Mod"
          options={APP_BUILD_MODE_OPTIONS}
          value={forcedMode}
          onChange={mode => leave(() => change({ forcedMode: mode }))}
        />
        <p className="text-faint text-sm">Uygulama bu moda kilitli açılır; kullanıcı modu değiştiremez.</p>
        <UnsavedChanges value={place}>
          {isSystemAdmin && forcedMode && <ForcedModeModulesPanel tenantId={tenantId} themeKey={forcedMode} />}
        </UnsavedChanges>
        {question}
        <SwitchRow
          title="Kilitli modda ayarlar dişlisini göster"
          description="Kapalıysa uygulamada ayarlara erişim olmaz."
          value={settingsVisible}
          onToggle={() => change({ settingsVisible: !settingsVisible })}
        />
        <SwitchRow
          title="Korvanta ibarelerini gizle (beyaz etiket)"
          description="Açıkken EXE'de her yerde (pencere başlığı, giriş, kısayol, kurulum) yalnız işletmenin adı ve logosu görünür. Kapalıyken standart Korvanta markalı, moda kilitli uygulama üretilir (logo gerekmez)."
          value={whiteLabel}
          onToggle={() => change({ whiteLabel: !whiteLabel })}
        />
      </fieldset>
      <p className="text-faint text-sm">
        Uygulamada görünecek modülleri yukarıdaki "Modül Kısıtlamaları" bölümünden ayarlayın.
      </p>
      <Button className="w-full" busy={isSaving && 'Uygulama Ayarlarını Kaydet'} onClick={save}>
        Uygulama Ayarlarını Kaydet
      </Button>
      <BuildCommand config={config} choices={values} />
    </div>
  )
}

/**
 * Reads the stored record, so it doesn't follow unsaved choices. The name's line is marked done
 * whatever it holds. The logo and the slug have two forms each, and an empty slug counts as a
 * missing one.
 */
const Checklist = ({ config: { hasLogo, name, slug } }: { config: AppBuildConfig }) => (
  <ul className="space-y-1 rounded-md bg-sunken px-4 py-3">
    {hasLogo ? (
      <ChecklistItem isDone>Logo yüklü</ChecklistItem>
    ) : (
      <ChecklistItem isDone={false}>Logo yok — yukarıdaki "İşletme Logosu" bölümünden yükleyin.</ChecklistItem>
    )}
    <ChecklistItem isDone>İsim: {name}</ChecklistItem>
    {slug ? (
      <ChecklistItem isDone>Slug: {slug}</ChecklistItem>
    ) : (
      <ChecklistItem isDone={false}>
        İşletmenin public slug'ı yok — online booking/genel ayarlardan üretilmeli, slug olmadan uygulama üretilemez.
      </ChecklistItem>
    )}
  </ul>
)

/**
 * The command and the output path depend on the stored slug alone, so toggling a choice doesn't
 * alter them. The warning takes both the record and the working choices, and can therefore change
 * before anything is saved.
 */
const BuildCommand = ({ config, choices }: { config: AppBuildConfig; choices: BuildChoices }) => {
  const warning = buildWarning(config, choices)
  return (
    <CommandToRun command={buildCommand(config.slug)}>
      {warning && <p className="text-amber-ink">{warning}</p>}
      <p className="text-faint text-sm wrap-anywhere">
        Bu komutu derleme araçları kurulu bir makinede proje kök dizininde çalıştırın. Çıktı: {buildOutput(config.slug)}
        . Not: işletme logosu (PNG) ve mod seçimi gerekli; backend yayında olmalı.
      </p>
    </CommandToRun>
  )
}
