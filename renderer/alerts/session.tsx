import { useOnlineSalesEnabled } from '@/services/session'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { later } from '@/ui/later'
import { hasRestaurantModules } from '@/utils/modules'
import { alertGates } from './centre/gates'

const RestoAlertCenter = later(() => import('./centre/RestoAlertCenter'))
const StationPrintRunner = later(() => import('@/print/station/StationPrintRunner'))

/** Watches for orders and waiter calls where a business has any, and prints what other devices leave for a printer. */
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
