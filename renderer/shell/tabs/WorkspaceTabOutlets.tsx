import { Outlet } from 'react-router'
import { activeWorkspaceTab } from './model'
import { useWorkspaceTabs } from './navigation'
import { PageArea } from './PageArea'
import { WorkspaceTabPanel } from './WorkspaceTabPanel'

/** The screens of all open tabs, or the window's one screen while tabs are off. */
export function WorkspaceTabOutlets() {
  const { open, generation } = useWorkspaceTabs()
  if (!open)
    return (
      <PageArea>
        <Outlet />
      </PageArea>
    )
  const active = activeWorkspaceTab(open)
  return (
    <div className="relative min-h-0 flex-1 overflow-hidden">
      {open.tabs.map(tab => (
        <WorkspaceTabPanel key={`${generation}:${tab.id}`} tab={tab} isActive={tab === active} />
      ))}
    </div>
  )
}
