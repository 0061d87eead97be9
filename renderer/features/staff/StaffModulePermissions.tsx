import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Check } from 'lucide-react'
import { useRef, useState } from 'react'
import { type ModuleSetting, moduleSettingsQuery } from '@/services/api/modules'
import { staffApi, staffModulePermissionsQuery } from '@/services/api/staff'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { isSame } from '@/utils/mergeEdits'
import { getModuleCatalogEntry, groupModuleKeysByCatalogGroup, MODULE_DEPENDENCIES } from '@/utils/modules'
import {
  grantAllModules,
  includedModuleKeys,
  isModuleGranted,
  type ModulePermissionState,
  mergePermissions,
  parseModulePermissions,
  revokeAllModules,
  serializeModulePermissions,
  toggleModulePermission,
} from './modulePermissions'

/** The "Modül Yetkileri" tab. It waits for both lists: saving without one would grant everything, or nothing. */
export function StaffModulePermissions({ staffId }: { staffId: string }) {
  const settings = useQuery(moduleSettingsQuery())
  const stored = useQuery(staffModulePermissionsQuery(staffId))
  return (
    <QueryView query={settings} errorText="Modüller yüklenemedi" empty="Kullanılan modül yok">
      {modules => (
        <QueryView query={stored} errorText="Modül yetkileri yüklenemedi">
          {keys => (
            <PermissionEditor staffId={staffId} stored={keys} modules={modules.filter(({ isEnabled }) => isEnabled)} />
          )}
        </QueryView>
      )}
    </QueryView>
  )
}

interface PermissionEditorProps {
  staffId: string
  stored: readonly string[]
  /** The modules that the business uses. */
  modules: readonly ModuleSetting[]
}

function PermissionEditor({ staffId, stored, modules }: PermissionEditorProps) {
  const [state, setState] = useState(() => parseModulePermissions(stored))
  const [savedState, setSavedState] = useState(state)
  const enabledKeys = modules.map(({ moduleKey }) => moduleKey)
  const sentFor = (chosen: ModulePermissionState) => serializeModulePermissions(chosen, enabledKeys).toSorted()
  useUnsavedChanges(!isSame(sentFor(state), sentFor(savedState)))
  const queryClient = useQueryClient()
  /** The last choice that was sent. If its answer got lost, it may be stored. */
  const tried = useRef(state)
  const save = useWrite({
    async send(chosen: ModulePermissionState) {
      const now = await queryClient.fetchQuery({ ...staffModulePermissionsQuery(staffId), staleTime: 0 })
      const merged = mergePermissions(savedState, chosen, parseModulePermissions(now), enabledKeys)
      // A module that was put back since the last try equals the saved state, but it must be changed all the same.
      const granted = mergePermissions(tried.current, chosen, merged, enabledKeys)
      tried.current = chosen
      await staffApi.updateModulePermissions(staffId, serializeModulePermissions(granted, enabledKeys))
      return granted
    },
    changes: ['staff'],
    done: 'Modul yetkileri guncellendi',
    failed: 'Modul yetkileri guncellenirken hata olustu',
    onDone(granted, sent) {
      tried.current = granted
      setSavedState(granted)
      // Modules that were switched while the save ran keep their new state.
      setState(now => (now === sent ? granted : mergePermissions(sent, now, granted, enabledKeys)))
    },
  })
  const nameOf = (key: string) => modules.find(({ moduleKey }) => moduleKey === key)?.moduleName
  const labelOf = (key: string) => getModuleCatalogEntry(key, nameOf(key)).label
  const { grouped, groupOrder } = groupModuleKeysByCatalogGroup(enabledKeys, nameOf)
  const included = includedModuleKeys(state, enabledKeys)
  return (
    <div className="space-y-5">
      <Notice tone="blue">
        <strong>Bilgi:</strong> Personelin erisebildigi modulleri tek tek acip kapatabilirsiniz. Bir modul acildiginda,
        o modulun calismasi icin gereken bagimli moduller otomatik olarak acilir (mavi etiketle gosterilir); hesap
        hareketleri, kasalar ve banka hesaplari yalnizca goruntulenir. "Tumunu Ac" personeli tam yetkili yapar (sonradan
        acilan moduller dahil); "Tumunu Kapat" ise hicbir module erisim birakmaz.
      </Notice>
      <div className="flex flex-wrap items-center gap-2">
        <Summary state={state} includedCount={included.size} />
        <Button look="secondary" size="sm" onClick={() => setState(grantAllModules())}>
          Tumunu Ac
        </Button>
        <Button look="secondary" size="sm" onClick={() => setState(revokeAllModules())}>
          Tumunu Kapat
        </Button>
      </div>
      {groupOrder.map(group => (
        <section key={group}>
          <h2 className="mb-2 font-semibold text-faint text-sm">{group}</h2>
          <div className="grid gap-2 cw-xs:grid-cols-2 cw-md:grid-cols-3 cw-lg:grid-cols-4">
            {grouped.get(group)?.map(key => (
              <ModuleTile
                key={key}
                label={labelOf(key)}
                needs={(MODULE_DEPENDENCIES.get(key) ?? []).filter(need => enabledKeys.includes(need)).map(labelOf)}
                access={isModuleGranted(state, key) ? 'granted' : included.has(key) ? 'included' : 'none'}
                onToggle={() => setState(toggleModulePermission(state, key, enabledKeys))}
              />
            ))}
          </div>
        </section>
      ))}
      <Button busy={save.isPending && 'Kaydediliyor...'} onClick={() => save.run(state)}>
        Kaydet
      </Button>
    </div>
  )
}

function Summary({ state, includedCount }: { state: ModulePermissionState; includedCount: number }) {
  const [tone, text] =
    state.mode === 'full'
      ? ['text-green-ink', 'Tam yetki — tum moduller erisime acik (kisitlama yok)']
      : state.modules.length === 0
        ? ['text-red-ink', 'Tum moduller kapali — personel hicbir module erisemez']
        : ['text-ink', `${state.modules.length} modul acik, ${includedCount} otomatik dahil`]
  return (
    <p role="status" className={`mr-auto font-medium ${tone}`}>
      {text}
    </p>
  )
}

const TILE_LOOKS = {
  granted: 'border-accent bg-accent-soft text-accent-ink',
  included: 'border-transparent bg-blue-soft text-blue-ink',
  none: 'border-line bg-surface text-ink hover:bg-sunken',
}

interface ModuleTileProps {
  label: string
  /** Names of the modules that are granted together with this one. */
  needs: readonly string[]
  access: keyof typeof TILE_LOOKS
  onToggle: () => void
}

const ModuleTile = ({ label, needs, access, onToggle }: ModuleTileProps) => (
  <button
    type="button"
    aria-pressed={access === 'granted'}
    title={needs.length > 0 ? `Otomatik dahil eder: ${needs.join(', ')}` : undefined}
    className={`flex min-h-11 items-start gap-2 rounded-md border px-3 py-2 text-left ${TILE_LOOKS[access]}`}
    onClick={onToggle}
  >
    <span className="min-w-0 flex-1">
      <span className="block font-medium">{label}</span>
      {access === 'included' && <span className="block text-xs">otomatik dahil</span>}
      {access === 'granted' && needs.length > 0 && <span className="block text-xs">+ {needs.join(', ')}</span>}
    </span>
    {access !== 'none' && <Check size={16} aria-hidden className="mt-0.5 shrink-0" />}
  </button>
)
