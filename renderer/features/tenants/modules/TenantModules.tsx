/*
 * Edits one business's module restrictions as switches in a folding panel. The stored settings
 * become a map of flags by module key, clicks change the map, and saving turns it into the list
 * for the server. Flags and switches are opposites: a switch that is on means "not restricted".
 * The tiles take their look from the unsaved flags, so they change at the click and not at the
 * save.
 */
import { useQuery } from '@tanstack/react-query'
import { useCallback } from 'react'
import { moduleAdminApi, type TenantModuleSetting, tenantModulesQuery } from '@/services/api/modules'
import { FoldingPanel } from '@/ui/FoldingPanel'
import { QueryView } from '@/ui/QueryView'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { ModuleSwitches } from './ModuleSwitches'
import { MODULE_STATE_LOOKS, type ModuleFlags, moduleState, restrictionsToSend } from './moduleStates'

/**
 * For example, `{ pos: true, cargo: false }` when `pos` is restricted and `cargo` isn't.
 */
const restrictedIn = (settings: readonly TenantModuleSetting[]): ModuleFlags =>
  Object.fromEntries(settings.map(({ moduleKey, isRestricted }) => [moduleKey, isRestricted]))

/** Edits the modules that one business doesn't get, and those it gets although the platform hides them. */
export function TenantModuleRestrictionsPanel({ tenantId }: { tenantId: string }) {
  // 'all', because the closed panel reads only `data`: React wouldn't render it for a failure alone.
  const settings = useQuery({ ...tenantModulesQuery(tenantId), notifyOnChangeProps: 'all' })
  // The hook runs on each render, also before the settings have arrived. The empty list then gives
  // an empty map of flags.
  const {
    values: restricted,
    isTouched,
    change,
    save,
    isSaving,
  } = useWorkingCopy({
    stored: settings.data ?? [],
    query: tenantModulesQuery(tenantId),
    valuesOf: restrictedIn,
    // The rows come from `now` and the values from the flags, so untouched modules are sent too.
    send: (flags, now) => moduleAdminApi.updateTenantModules(tenantId, restrictionsToSend(now, flags)),
    // A missing flag counts as not restricted, just as in the request, so the list on the screen
    // agrees with what was sent.
    savedAs: (now, flags) => now.map(setting => ({ ...setting, isRestricted: flags[setting.moduleKey] ?? false })),
    changes: ['businesses'],
    done: 'Modul kisitlamalari kaydedildi',
    failed: 'Modul kisitlamalari kaydedilirken hata olustu',
  })
  // Turns the switch's value into a flag: switching `pos` on stores `{ pos: false }`. Only the
  // clicked key is passed, so the callback needn't read the other flags and stays the same
  // function as long as `change` does, which the memoised tiles rely on.
  const toggle = useCallback((moduleKey: string, isOn: boolean) => change({ [moduleKey]: !isOn }), [change])
  return (
    <FoldingPanel title="Modul Kisitlamalari" save={{ isOffered: isTouched, isPending: isSaving, onSave: save }}>
      <QueryView query={settings} errorText="Modüller yüklenemedi.">
        {rows => (
          <ModuleSwitches
            modules={rows.map(setting => {
              // Being hidden by the platform changes only the look. A hidden module whose flag is
              // false is open for this business, so its switch is on.
              const state = moduleState(setting, restricted)
              const isCore = state === 'core'
              return {
                ...MODULE_STATE_LOOKS[state],
                moduleKey: setting.moduleKey,
                moduleName: setting.moduleName,
                isCore,
                isOn: isCore || !restricted[setting.moduleKey],
              }
            })}
            onToggle={toggle}
          />
        )}
      </QueryView>
    </FoldingPanel>
  )
}
