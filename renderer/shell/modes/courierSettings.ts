import type { ModuleViewer } from '@/shell/app/menuVisibility'
import { ORDERING_MODULE_KEYS } from '@/utils/modules'
import { useDashboardModeStore } from './modeStore'
import { collectModeModuleKeys, modeFilterKeySet } from './modeTiles'
import { useModeMenu, useModuleViewer } from './useModeMenu'

/** The two halves of the courier and ordering settings. One page shows them as tabs, another as search results. */
const COURIER_SETTINGS_SECTIONS = [
  {
    key: 'delivery',
    label: 'Kurye Ayarları',
    moduleKeys: ['courier'],
    card: {
      id: 'courierDelivery',
      label: 'Kurye Ayarları',
      description: 'Otomatik kurye atama, havuz kuryeleri ve mesafe bazlı teslimat ücreti',
      keywords: ['kurye', 'teslimat', 'atama', 'havuz', 'teslimat ücreti', 'mesafe', 'yoğun saat', 'paket'],
    },
  },
  {
    key: 'ordering',
    label: 'Sipariş Alma Ayarları',
    moduleKeys: ORDERING_MODULE_KEYS,
    card: {
      id: 'courierOrdering',
      label: 'Sipariş Ayarları',
      description: 'QR menüden sipariş alma: paket, gel-al, masaya sipariş ve ödeme yöntemleri',
      keywords: ['sipariş alma', 'qr menü', 'online sipariş', 'gel-al', 'ödeme yöntemi', 'çalışma saatleri', 'dulmaro'],
    },
  },
] as const

type CourierSettingsSection = (typeof COURIER_SETTINGS_SECTIONS)[number]

type CourierSettingsGate =
  | { kind: 'loading' }
  /** The modules of the business couldn't be read. */
  | { kind: 'error' }
  /** Without any section, the user may not open these settings. */
  | { kind: 'ready'; sections: readonly CourierSettingsSection[] }

/** A section shows when one of its modules is switched on, granted to the user, and part of the active mode. */
function visibleCourierSections(viewer: ModuleViewer, scope: ReadonlySet<string> | null) {
  const enabled = new Set(viewer.moduleSettings.flatMap(row => (row.isEnabled ? [row.moduleKey] : [])))
  return COURIER_SETTINGS_SECTIONS.filter(({ moduleKeys }) => {
    const any = (test: (key: string) => boolean) => moduleKeys.some(test)
    return (
      any(key => enabled.has(key)) &&
      (viewer.role !== 'staff' || any(viewer.hasModuleAccess)) &&
      (!scope || any(key => scope.has(key)))
    )
  })
}

/** Which parts of the courier and ordering settings the user may see. */
export function useCourierSettingsGate(): { gate: CourierSettingsGate; refetch: () => void } {
  const { viewer, settings } = useModuleViewer()
  const scope = useModeScope()
  const { refetch } = settings
  if (viewer.moduleSettings.length === 0) return { gate: { kind: settings.isPending ? 'loading' : 'error' }, refetch }
  if (scope === 'pending') return { gate: { kind: 'loading' }, refetch }
  return { gate: { kind: 'ready', sections: visibleCourierSections(viewer, scope) }, refetch }
}

/** The modules that the active mode reaches; null when nothing limits them. */
function useModeScope(): ReadonlySet<string> | null | 'pending' {
  const { mode, modeView, activeModuleKeys } = useDashboardModeStore()
  const isMenuWanted = mode !== null && modeView === 'pos'
  const { modules, config, isPending, hasLoaded } = useModeMenu({ isWanted: isMenuWanted })
  if (mode === null) return null
  const named = modeFilterKeySet(activeModuleKeys)
  if (!isMenuWanted) return named
  if (isPending) return 'pending'
  const reached = collectModeModuleKeys(config.sections, { ...config, filterKeys: modules.filterKeys })
  return hasLoaded || !named ? reached : new Set([...reached].filter(key => named.has(key)))
}
