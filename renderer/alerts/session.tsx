import { useOnlineSalesEnabled } from '@/services/session'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { lazyComponent } from '@/ui/lazyComponent'
import { hasRestaurantModules } from '@/utils/modules'
import { alertGates } from './centre/gates'

const RestoAlertCenter = lazyComponent(() => import('./centre/RestoAlertCenter'))
const StationPrintRunner = lazyComponent(() => import('@/print/station/StationPrintRunner'))

/** Watches for orders and waiter calls if the business has any, and prints the jobs of other devices. */
export default function AlertSession() {
  const { role, hasModuleAccess, moduleSettings } = useModuleViewer().viewer
  const hasOnlineSales = useOnlineSalesEnabled()
  const isBusinessUser = role === 'owner' || role === 'staff'
  const { online } = alertGates({ modules: moduleSettings, hasModuleAccess, hasOnlineSales })
  if (!isBusinessUser || !(hasRestaurantModules(moduleSettings) || online)) return null
  return (
    <>
      <RestoAlertCenter />
      {hasModuleAccess('printer_settings') && <StationPrintRunner />}
    </>
  )
}
