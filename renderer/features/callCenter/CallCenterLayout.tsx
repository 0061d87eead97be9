import { useQuery } from '@tanstack/react-query'
import { ChartColumn, KeyRound, LayoutDashboard, Phone, PhoneCall, PhoneForwarded } from 'lucide-react'
import { useState } from 'react'
import { Outlet } from 'react-router'
import { type CallCenterMe, callCenterMeQuery } from '@/services/api/callCenter'
import { isSystemAdminUser } from '@/services/roles'
import { type SessionUser, useAuthStore } from '@/services/session'
import { useLogout } from '@/shell/auth/sessionExit'
import { LayoutFrame, SidebarToggle } from '@/shell/layout/LayoutFrame'
import { LogoutButton, SidebarFrame, SidebarLink } from '@/shell/layout/SidebarFrame'
import { PageArea } from '@/shell/tabs/PageArea'
import { callFallbackReasonText } from './messages'

const LINKS = [
  { to: '/call-center', label: 'Arama Kuyruğu', icon: PhoneCall, exact: true },
  { to: '/call-center/callbacks', label: 'Tekrar Aramalar', icon: PhoneForwarded },
  { to: '/call-center/usage-report', label: 'Kullanım Raporu', icon: ChartColumn },
  { to: '/call-center/change-password', label: 'Şifre Değiştir', icon: KeyRound },
]

/** The call-centre agents' own area. Administrators can open it too, and have a link back. */
export default function CallCenterLayout() {
  const [isOpen, setOpen] = useState(true)
  const user = useAuthStore(session => session.user)
  const logout = useLogout()
  const footer = (
    <>
      {isOpen && user && <SignedIn user={user} />}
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
      <PageArea>
        <Outlet />
      </PageArea>
    </LayoutFrame>
  )
}

function SignedIn({ user }: { user: SessionUser }) {
  const { data: me } = useQuery(callCenterMeQuery)
  return (
    <div className="px-3 pb-1 text-sm">
      <p className="truncate font-medium">{me?.fullName || `${user.firstName} ${user.lastName}`.trim()}</p>
      <p className="truncate text-sidebar-muted text-xs">{me?.email || user.email}</p>
      {me && <Line {...me} />}
    </div>
  )
}

/** Whether the agent's calls go through the telephone exchange, and the reason if they don't. */
const Line = ({ extension, netsantralAvailable, netsantralUnavailableReason }: CallCenterMe) => (
  <>
    <p className="mt-1 flex items-center gap-2 text-xs">
      <Phone size={14} aria-hidden className={`shrink-0 ${netsantralAvailable ? 'text-green' : 'text-amber'}`} />
      {extension ? `Dahili ${extension}` : 'Dahili tanımlı değil'} ·{' '}
      {netsantralAvailable ? 'Santral hazır' : 'Telefonla arama'}
    </p>
    {!netsantralAvailable && netsantralUnavailableReason && (
      <p className="text-sidebar-muted text-xs">{callFallbackReasonText(netsantralUnavailableReason)}</p>
    )}
  </>
)
