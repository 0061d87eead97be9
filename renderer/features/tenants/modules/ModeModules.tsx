/*
 * Two panels edit which modules a business's modes show: one lists all modes and opens one editor
 * at a time, the other edits a single mode found by its theme. Both wait for the modes and the
 * module catalogue before they offer anything. Their editors share one hook, which holds the
 * unsaved keys, sends them for the one mode and reports the server's answer in toasts. After a
 * save the editor in the list closes, while the single one stays open.
 */
import { useQuery } from '@tanstack/react-query'
import { Pencil } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type TenantModuleSetting, tenantModulesQuery } from '@/services/api/modules'
import { type TenantBusinessMode, tenantModesQuery, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { FoldingPanel } from '@/ui/FoldingPanel'
import { useReplaceGuard } from '@/ui/leaving'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { toggleChoice } from '@/utils/lists'
import { ModeModuleChecklist } from './ModeModuleChecklist'
import { reportModeModulesSaved } from './savedModules'

/** Edits the modules that each of the business's modes shows. */
export const BusinessModesPanel = ({ tenantId }: { tenantId: string }) => (
  <FoldingPanel title="Modları Özelleştir">
    <p className="mb-4 text-muted">
      İşletmenin mevcut modlarının modül listesini buradan düzenleyebilirsiniz. Hazır (built-in) modların adı/teması
      kilitlidir; her modda yalnızca modüller değişir.
    </p>
    <ModesWithCatalogue tenantId={tenantId}>
      {(modes, catalogue) =>
        modes.length > 0 ? (
          <ModeList tenantId={tenantId} modes={modes} catalogue={catalogue} />
        ) : (
          <p className="text-faint">Bu işletme için mod bulunamadı (mod tablosu henüz oluşmamış olabilir).</p>
        )
      }
    </ModesWithCatalogue>
  </FoldingPanel>
)

interface ModesWithCatalogueProps {
  tenantId: string
  /**
   * A render function, so that callers get both lists as plain arrays and needn't deal with the
   * state of the queries.
   */
  children: (modes: TenantBusinessMode[], catalogue: TenantModuleSetting[]) => ReactNode
}

/** Without the catalogue every module of a mode would look unknown, and a click would remove it for good. */
function ModesWithCatalogue({ tenantId, children }: ModesWithCatalogueProps) {
  // Both queries are made here, side by side, and only their views are nested. With the second
  // query inside the first view, the catalogue's request would start only after the modes had
  // arrived.
  const modes = useQuery(tenantModesQuery(tenantId))
  const catalogue = useQuery(tenantModulesQuery(tenantId))
  return (
    <QueryView query={modes} errorText="Modlar yüklenemedi.">
      {rows => (
        <QueryView query={catalogue} errorText="Modüller yüklenemedi.">
          {settings => children(rows, settings)}
        </QueryView>
      )}
    </QueryView>
  )
}

/** A mode's modules with the unsaved changes. */
function useModeModules(
  tenantId: string,
  modes: TenantBusinessMode[],
  { id }: TenantBusinessMode,
  onSaved?: () => void,
) {
  // The working copy stands on the whole list of modes, since that is what the query holds.
  // `valuesOf` takes one mode's keys out of the list and `savedAs` puts them back.
  const { values, change, ...copy } = useWorkingCopy({
    stored: modes,
    query: tenantModesQuery(tenantId),
    // A mode that is no longer in the list, or that has no list of modules, counts as one with no
    // modules chosen.
    valuesOf: known => ({ moduleKeys: known.find(mode => mode.id === id)?.moduleKeys ?? [] }),
    send: ({ moduleKeys }) => tenantsApi.updateBusinessModeModules(tenantId, id, moduleKeys),
    // Only the edited mode gets a new object. With modes A, B and C and an edit of B, the result
    // is A, B with the saved keys, and C, in the same order.
    savedAs: (known, saved) => known.map(mode => (mode.id === id ? { ...mode, ...saved } : mode)),
    changes: ['businesses'],
    failed: 'Mod modülleri kaydedilemedi',
    // A missing answer is treated as one with nothing special to tell, which gives the plain
    // success message. The count is that of the mode's keys, not of the keys that the edit
    // changed.
    onDone: (answer, { moduleKeys }) => reportModeModulesSaved(answer ?? {}, moduleKeys.length),
    onClose: onSaved,
  })
  // `change` gets the complete next list and not just the clicked key, because the keys are a
  // single value of the working copy.
  const { moduleKeys } = values
  return { ...copy, moduleKeys, toggle: (key: string) => change({ moduleKeys: toggleChoice(moduleKeys, key) }) }
}

interface ModeListProps {
  tenantId: string
  modes: TenantBusinessMode[]
  catalogue: readonly TenantModuleSetting[]
}

function ModeList({ tenantId, modes, catalogue }: ModeListProps) {
  // One id for the whole list, so at most one mode is open at a time. Null means that all are
  // closed.
  const [editedId, setEditedId] = useState<string | null>(null)
  // Opening another mode replaces the open editor, and its unsaved keys would go with it. That
  // step therefore runs through `leave`, while `place` links the open editor to the guard and
  // `question` is where the guard asks the user. Closing by `onClose` doesn't pass through
  // `leave`.
  const { place, leave, question } = useReplaceGuard()
  return (
    <ul className="space-y-3">
      {modes.map(mode => (
        <li key={mode.id} className="rounded-md border border-line p-3">
          {mode.id === editedId ? (
            <UnsavedChanges value={place}>
              <ModeEditor
                tenantId={tenantId}
                modes={modes}
                mode={mode}
                catalogue={catalogue}
                onClose={() => setEditedId(null)}
              />
            </UnsavedChanges>
          ) : (
            <ModeHead mode={mode} count={mode.moduleKeys?.length ?? 0}>
              <Button look="secondary" size="sm" icon={Pencil} onClick={() => leave(() => setEditedId(mode.id))}>
                Modülleri Düzenle
              </Button>
            </ModeHead>
          )}
        </li>
      ))}
      {question}
    </ul>
  )
}

/**
 * An editor needs the whole `modes` list besides its own `mode`, because the working copy reads
 * from the list and writes back to it.
 */
interface ModeEditorProps extends ModeListProps {
  mode: TenantBusinessMode
  onClose: () => void
}

function ModeEditor({ tenantId, modes, mode, catalogue, onClose }: ModeEditorProps) {
  const { moduleKeys, toggle, isSaving, save } = useModeModules(tenantId, modes, mode, onClose)
  // Both the button's normal text and its busy text, so the number stays in view while the save
  // runs.
  const saveLabel = `Kaydet (${moduleKeys.length})`
  return (
    <>
      <ModeHead mode={mode} count={moduleKeys.length}>
        <Button look="secondary" size="sm" disabled={isSaving} onClick={onClose}>
          İptal
        </Button>
        <Button size="sm" busy={isSaving && saveLabel} onClick={save}>
          {saveLabel}
        </Button>
      </ModeHead>
      <ModeModuleChecklist catalogue={catalogue} moduleKeys={moduleKeys} disabled={isSaving} onToggle={toggle} />
    </>
  )
}

interface ModeHeadProps {
  mode: TenantBusinessMode
  /**
   * Passed in and not read from `mode`, because the two can differ: an open editor gives the
   * number of unsaved keys, a closed row the stored number.
   */
  count: number
  children: ReactNode
}

/**
 * The dot is indigo by its class. A mode with a colour of its own covers that with an inline
 * style, which wins over the class.
 */
const ModeHead = ({ mode, count, children }: ModeHeadProps) => (
  <div className="flex flex-wrap items-center gap-2">
    <span
      aria-hidden
      className="size-3 shrink-0 rounded-full bg-indigo"
      style={mode.color ? { backgroundColor: mode.color } : undefined}
    />
    <span className="min-w-0 truncate font-medium" title={mode.name}>
      {mode.name}
    </span>
    {mode.isBuiltIn && <ToneBadge tone="gray">Hazır</ToneBadge>}
    {mode.isActive && <ToneBadge tone="green">Aktif</ToneBadge>}
    <span className="mr-auto text-faint text-sm">{count} modül</span>
    {children}
  </div>
)

interface ForcedModeProps {
  tenantId: string
  /**
   * Compared for exact equality with the `themeKey` of the business's modes. If none matches, the
   * panel shows a note instead of an editor.
   */
  themeKey: string
}

/** Edits the modules of the one mode to which the business's own program is locked. */
export const ForcedModeModulesPanel = ({ tenantId, themeKey }: ForcedModeProps) => (
  <section className="space-y-3 rounded-md border border-line p-3">
    <h3 className="font-medium">Bu Modun Modülleri</h3>
    <ModesWithCatalogue tenantId={tenantId}>
      {(modes, catalogue) => {
        // Several modes can share a theme. The built-in one wins, wherever it stands in the list;
        // without one, the first match is taken. For example, a custom mode followed by a built-in
        // mode with the same theme gives the built-in one.
        const sameTheme = modes.filter(mode => mode.themeKey === themeKey)
        const mode = sameTheme.find(({ isBuiltIn }) => isBuiltIn) ?? sameTheme[0]
        // The key ties the editor to one mode. When another theme leads to another mode, React
        // mounts a new editor, so the keys chosen for the first mode can't be saved to the second.
        return mode ? (
          <ForcedModeEditor key={mode.id} tenantId={tenantId} modes={modes} mode={mode} catalogue={catalogue} />
        ) : (
          <p className="text-faint">Bu işletmede eşleşen mod bulunamadı (mod tablosu henüz oluşmamış olabilir).</p>
        )
      }}
    </ModesWithCatalogue>
    <p className="text-faint text-sm">Tüm modları düzenlemek için: "Modları Özelleştir" bölümü.</p>
  </section>
)

/**
 * Has no `onClose`, so the hook has nothing to call after a save and the checklist stays on the
 * screen for further changes.
 */
function ForcedModeEditor({ tenantId, modes, mode, catalogue }: Omit<ModeEditorProps, 'onClose'>) {
  const { moduleKeys, toggle, isSaving, save } = useModeModules(tenantId, modes, mode)
  return (
    <>
      <p className="text-muted text-sm">
        "{mode.name}" modunda görünecek modülleri seçin ({moduleKeys.length} seçili).
      </p>
      <ModeModuleChecklist
        isNarrow
        catalogue={catalogue}
        moduleKeys={moduleKeys}
        disabled={isSaving}
        onToggle={toggle}
      />
      <Button look="secondary" className="w-full" busy={isSaving && 'Mod Modüllerini Kaydet'} onClick={save}>
        Mod Modüllerini Kaydet
      </Button>
    </>
  )
}
