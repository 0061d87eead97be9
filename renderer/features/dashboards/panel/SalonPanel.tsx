import { useQuery } from '@tanstack/react-query'
import { LayoutGrid } from 'lucide-react'
import { todayAppointmentsQuery } from '@/services/api/dashboard'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { buttonClass } from '@/ui/Button'
import { Link } from '@/ui/Link'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { DASHBOARD_PATH } from '@/utils/paths'
import { Greeting, LOAD_FAILURE } from '../homeParts'
import { OwnerPanel } from './OwnerPanel'
import { StaffPanel } from './StaffPanel'

/** The overview of the classic panel. It fetches and shows only data that the user may see. */
export function SalonPanel() {
  const { viewer, settings } = useModuleViewer()
  const uses = (module: string) =>
    (viewer.moduleSettings.find(({ moduleKey }) => moduleKey === module)?.isEnabled ?? true) &&
    (viewer.role === 'owner' || viewer.hasModuleAccess(module))
  const Overview = viewer.role === 'owner' ? OwnerPanel : StaffPanel
  return (
    <>
      <Greeting>
        <Link to={DASHBOARD_PATH} className={buttonClass({ look: 'secondary' })}>
          <LayoutGrid size={16} aria-hidden />
          Mod Seçimi
        </Link>
      </Greeting>
      {settings.isPending ? (
        <PageLoader />
      ) : uses('appointments') ? (
        <WithAppointments Overview={Overview} seesMoney={uses('transactions')} />
      ) : (
        <Overview seesMoney={uses('transactions')} />
      )}
    </>
  )
}

interface WithAppointmentsProps {
  Overview: typeof OwnerPanel | typeof StaffPanel
  seesMoney: boolean
}

const WithAppointments = ({ Overview, seesMoney }: WithAppointmentsProps) => (
  <QueryView query={useQuery(todayAppointmentsQuery())} loading={<PageLoader />} {...LOAD_FAILURE}>
    {appointments => <Overview appointments={appointments} seesMoney={seesMoney} />}
  </QueryView>
)
