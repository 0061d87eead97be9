import { useQuery } from '@tanstack/react-query'
import { ArrowLeft } from 'lucide-react'
import { useNavigate, useParams, useSearchParams } from 'react-router'
import { type StaffMember, staffMemberQuery, staffProfileQuery } from '@/services/api/staff'
import { staffName, staffPerson } from '@/services/staffName'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { IconButton } from '@/ui/Button'
import { EditedInPlace } from '@/ui/EditedRecord'
import { Initials } from '@/ui/Initials'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { StaffInfoForm } from './StaffInfoForm'
import { StaffLeavesPanel } from './StaffLeavesPanel'
import { StaffModulePermissions } from './StaffModulePermissions'
import { StaffSalaryForm } from './StaffSalaryForm'
import { ShiftAndAttendancePanel } from './shifts/ShiftAndAttendancePanel'
import { ShiftTemplatesPanel } from './shifts/ShiftTemplatesPanel'
import { readStaffTab, STAFF_DETAIL_TABS, STAFF_TAB_PARAM, type StaffTab } from './staffTabs'

export default function StaffDetailPage() {
  const { id = '' } = useParams()
  const member = useQuery(staffMemberQuery(id))
  const [params, setParams] = useSearchParams()
  const tab = readStaffTab(params.get(STAFF_TAB_PARAM))
  const openTab = (key: StaffTab) =>
    setParams(
      others => {
        others.set(STAFF_TAB_PARAM, key)
        return others
      },
      { replace: true },
    )
  return (
    <QueryView query={member} loading={<PageLoader />} errorTitle="Personel bulunamadı">
      {loaded => (
        <>
          <StaffHeader staff={loaded} />
          <div className="my-6">
            <TabBar ariaLabel="Personel" tabs={STAFF_DETAIL_TABS} activeTab={tab} onSelect={openTab} />
          </div>
          {/* The key resets the forms when another member is opened. */}
          <TabPanels key={id} tabs={STAFF_DETAIL_TABS} activeTab={tab}>
            {({ key }) => <TabContent tab={key} staffId={id} />}
          </TabPanels>
        </>
      )}
    </QueryView>
  )
}

function StaffHeader({ staff }: { staff: StaffMember }) {
  const navigate = useNavigate()
  const { firstName, lastName } = staffPerson(staff)
  return (
    <header className="flex items-center gap-4">
      <IconButton icon={ArrowLeft} label="Personel listesine dön" onClick={() => navigate('/staff')} />
      <Initials size="lg" names={[firstName, lastName]} />
      <div>
        <h1 className="font-semibold text-2xl">{staffName(staff)}</h1>
        {staff.title && <p className="text-muted">{staff.title}</p>}
      </div>
      <ActiveBadge isActive={staff.isActive} />
    </header>
  )
}

function TabContent({ tab, staffId }: { tab: StaffTab; staffId: string }) {
  switch (tab) {
    case 'permissions':
      return <StaffModulePermissions staffId={staffId} />
    case 'info':
      return <ProfileTab tab={tab} staffId={staffId} Form={StaffInfoForm} />
    case 'salary':
      return <ProfileTab tab={tab} staffId={staffId} Form={StaffSalaryForm} />
    case 'leaves':
      return <StaffLeavesPanel staffId={staffId} />
    case 'shifts':
      return <ShiftAndAttendancePanel staffId={staffId} />
    case 'templates':
      return <ShiftTemplatesPanel />
  }
}

interface ProfileTabProps {
  tab: StaffTab
  staffId: string
  Form: (props: { staff: StaffMember }) => React.ReactNode
}

const ProfileTab = ({ tab, staffId, Form }: ProfileTabProps) => (
  <EditedInPlace query={staffProfileQuery(staffId, tab)} errorText="Personel bilgileri yüklenemedi">
    {staff => <Form staff={staff} />}
  </EditedInPlace>
)
