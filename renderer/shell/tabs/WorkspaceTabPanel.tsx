import { type Context, type ContextType, memo, type ReactNode, use, useEffect, useRef, useState } from 'react'
import {
  MemoryRouter,
  UNSAFE_LocationContext,
  UNSAFE_RouteContext,
  useLocation,
  useNavigate,
  useNavigationType,
  useRoutes,
} from 'react-router'
import { LeaveQuestion } from '@/ui/leaving'
import { TabActiveProvider } from '@/ui/TabActive'
import { UnsavedChanges, useClosingPlace, windowPlace } from '@/ui/unsavedChanges'
import { pathnameOf } from '@/utils/paths'
import { LeaveGuard } from './LeaveGuard'
import { isValidTabPath, type WorkspaceTab } from './model'
import { useWorkspaceTabs, WorkspaceTabsContext } from './navigation'
import { PageArea } from './PageArea'
import { isTabPathRoutable, tabRoutesTo } from './tabRoutes'

export const tabElementId = (tabId: string) => `workspace-tab-${tabId}`
export const tabPanelElementId = (tabId: string) => `workspace-tabpanel-${tabId}`

interface WorkspaceTabPanelProps {
  tab: WorkspaceTab
  isActive: boolean
}

/**
 * One tab's screen with a router of its own. It stays mounted while the tab is hidden. A tab restored from the last
 * start renders its screen only when it is first shown, so that eight tabs start as quickly as one.
 */
export const WorkspaceTabPanel = memo(function WorkspaceTabPanel({ tab, isActive }: WorkspaceTabPanelProps) {
  const [wasSeen, setWasSeen] = useState(isActive)
  if (isActive && !wasSeen) setWasSeen(true)
  return (
    <div
      role="tabpanel"
      id={tabPanelElementId(tab.id)}
      aria-labelledby={tabElementId(tab.id)}
      data-workspace-tab={tab.id}
      inert={!isActive}
      className={`absolute inset-0 flex flex-col ${isActive ? '' : '[content-visibility:hidden]'}`}
    >
      {wasSeen && (
        <IsolatedRouterScope>
          <MemoryRouter initialEntries={[tab.path]} useTransitions={false}>
            <TabPathReporter tabId={tab.id} path={tab.path} />
            <TabActiveProvider value={isActive}>
              <PageArea>
                <ChangesKeeper tab={tab}>
                  <TabScreen />
                </ChangesKeeper>
              </PageArea>
            </TabActiveProvider>
          </MemoryRouter>
        </IsolatedRouterScope>
      )}
    </div>
  )
})

/** Renders only when the tab's own router moves, not when the tab shows again. */
const TabScreen = memo(() => useRoutes(tabRoutesTo(useLocation().pathname)))

/** Knows the unsaved changes of all forms in the tab, and asks before another page replaces them. */
function ChangesKeeper({ tab, children }: { tab: WorkspaceTab; children: ReactNode }) {
  const tabs = use(WorkspaceTabsContext)
  const place = useClosingPlace(windowPlace)
  useEffect(() => tabs?.watchScreen(tab.id, place.hasUnsaved), [tabs, tab.id, place])
  return (
    <UnsavedChanges value={place}>
      <LeaveGuard place={place}>{children}</LeaveGuard>
      <TabQuestion tab={tab} />
    </UnsavedChanges>
  )
}

function TabQuestion({ tab }: { tab: WorkspaceTab }) {
  const { workspace, closingId, leaving } = useWorkspaceTabs()
  const place = use(UnsavedChanges)
  if (leaving?.id === tab.id)
    return (
      <LeaveQuestion
        place={place}
        onLeave={() => workspace.answerLeaving(true)}
        onStay={() => workspace.answerLeaving(false)}
      />
    )
  if (closingId === tab.id)
    return (
      <LeaveQuestion
        place={place}
        message={`"${tab.label}" sekmesinde kaydedilmemiş değişiklikler var. Kapatmak istediğinize emin misiniz?`}
        leaveText="Sekmeyi Kapat"
        stayText="Vazgeç"
        onLeave={() => workspace.answerClosing(true)}
        onStay={() => workspace.answerClosing(false)}
      />
    )
}

/**
 * A router refuses to start inside another one. A null context, which its type doesn't allow, hides the outer router
 * from the tab's own.
 */
const LocationContext = UNSAFE_LocationContext as Context<ContextType<typeof UNSAFE_LocationContext> | null>
const NO_ROUTE = { outlet: null, matches: [], isDataRoute: false }

function IsolatedRouterScope({ children }: { children: ReactNode }) {
  return (
    <LocationContext value={null}>
      <UNSAFE_RouteContext value={NO_ROUTE}>{children}</UNSAFE_RouteContext>
    </LocationContext>
  )
}

/** Keeps the tab's own router and the tab's path in step, whichever of the two moved. */
function TabPathReporter({ tabId, path }: { tabId: string; path: string }) {
  const tabs = use(WorkspaceTabsContext)
  const { pathname, search } = useLocation()
  const here = pathname + search
  const kind = useNavigationType()
  const navigate = useRef(useNavigate())
  const formerPath = useRef(path)
  /** The path that this router last reported. It comes back as `path`, and then isn't a move from outside. */
  const reportedPath = useRef(path)
  useEffect(() => {
    const wasMovedFromOutside = path !== formerPath.current && path !== reportedPath.current
    formerPath.current = path
    if (wasMovedFromOutside) reportedPath.current = path
    if (here === path) return
    if (wasMovedFromOutside || !isValidTabPath(here)) navigate.current(path, { replace: true })
    else if (isTabPathRoutable(here)) {
      reportedPath.current = here
      const isOtherPage = pathnameOf(here) !== pathnameOf(path)
      tabs?.reportTabPath(tabId, here, kind === 'PUSH' && isOtherPage ? 'push' : 'replace')
    }
  }, [tabs, tabId, path, here, kind])
  return null
}
