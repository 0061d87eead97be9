import { ChartColumn, KeyRound, LayoutDashboard, PhoneCall, PhoneForwarded } from 'lucide-react'
import { useState } from 'react'
import { Outlet } from 'react-router'
import { isSystemAdminUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { useLogout } from '@/shell/auth/sessionExit'
import { LayoutFrame, SidebarToggle } from '@/shell/layout/LayoutFrame'
import { LogoutButton, SidebarFrame, SidebarLink } from '@/shell/layout/SidebarFrame'
import { ContentArea } from '@/ui/ContentArea'

const LINKS = [
  { to: '/call-center', label: 'Arama Kuyruğu', icon: PhoneCall, exact: true },
  { to: '/call-center/callbacks', label: 'Tekrar Aramalar', icon: PhoneForwarded },
  { to: '/call-center/usage-report', label: 'Kullanım Raporu', icon: ChartColumn },
  { to: '/call-center/change-password', label: 'Şifre Değiştir', icon: KeyRound },
]

/** The telephone agents' own area; administrators may look in and leave again. */
export default function CallCenterLayout() {
  const [isOpen, setOpen] = useState(true)
  const user = useAuthStore(session => session.user)
  const logout = useLogout()
  const footer = (
    <>
      {isOpen && user && (
        <div className="px-3 pb-1 text-sm">
          <p className="truncate font-medium">{`${user.firstName} ${user.lastName}`.trim()}</p>
          <p className="truncate text-sidebar-muted text-xs">{user.email}</p>
        </div>
      )}
      <LogoutButton label="Çıkış" isOpen={isOpen} onClick={logout} />
    </>
  )
  return (
    <LayoutFrame
      sidebar={
        <SidebarFrame isOpen={isOpen} subtitle="Çağrı Merkezi" footer={footer}>
          {LINKS.map(link => (
            <SidebarLink key={link.to} {...link} isOpen={isOpen} />
          ))}
          {isSystemAdminUser(user) && (
            <SidebarLink to="/dashboard" label="Yönetim Paneli" icon={LayoutDashboard} isOpen={isOpen} />
          )}
        </SidebarFrame>
      }
      header={<SidebarToggle isOpen={isOpen} onToggle={() => setOpen(!isOpen)} />}
    >
      <ContentArea>
        <Outlet />
      </ContentArea>
    </LayoutFrame>
  )
}
