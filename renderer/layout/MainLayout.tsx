import { useState } from 'react'
import { Outlet, useLocation } from 'react-router'
import { useAuthStore } from '@/services/session'
import { ContentArea } from '@/ui/ContentArea'
import { KIOSK_BUILD } from '@/utils/build'
import { AssistantWidget } from './assistant/AssistantWidget'
import { BranchSwitcher } from './BranchSwitcher'
import { LayoutFrame, SidebarToggle } from './LayoutFrame'
import { Sidebar, useSidebarMemory } from './Sidebar'
import { TenantSwitcher } from './TenantSwitcher'
import { useLayoutData } from './useLayoutData'

/** The frame of every signed-in screen. A business user's home screen chooses the mode and has the window to itself. */
export default function MainLayout() {
  const [isSidebarOpen, setSidebarOpen] = useState(true)
  const memory = useSidebarMemory()
  const { viewer, isBusinessUser, unreadTickets } = useLayoutData()
  const isTestMode = useAuthStore(session => session.isTestMode)
  const { pathname } = useLocation()
  const isLauncher = isBusinessUser && !KIOSK_BUILD && (pathname === '/dashboard' || pathname === '/')
  return (
    <LayoutFrame
      isPlain={isLauncher}
      sidebar={
        !isLauncher && <Sidebar isOpen={isSidebarOpen} viewer={viewer} memory={memory} unreadTickets={unreadTickets} />
      }
      header={
        !isLauncher && (
          <>
            <SidebarToggle isOpen={isSidebarOpen} onToggle={() => setSidebarOpen(!isSidebarOpen)} />
            <TenantSwitcher />
            <BranchSwitcher />
          </>
        )
      }
    >
      {isTestMode && (
        <p className="shrink-0 bg-amber-soft py-1 text-center font-medium text-amber-ink text-sm">
          ⚠️ TEST MODU — veriler gerçek değildir
        </p>
      )}
      <ContentArea>
        <Outlet />
      </ContentArea>
      <AssistantWidget />
    </LayoutFrame>
  )
}
