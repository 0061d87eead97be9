/*
 * Shows the guest chat to an owner or staff member if the `qr-menu` module is enabled and open to
 * them; for other viewers the result is `false`, which React renders as nothing.
 */
import { isModuleEnabled } from '@/shell/app/menuVisibility'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { lazyComponent } from '@/ui/lazyComponent'

const MenuChatPanel = lazyComponent(() => import('./chat/MenuChatPanel'))

/** The chat with guests of the public menu, on every screen. */
export default function MenuSession() {
  const { role, hasModuleAccess, moduleSettings } = useModuleViewer().viewer
  const uses = (moduleKey: string) => isModuleEnabled(moduleSettings, moduleKey) && hasModuleAccess(moduleKey)
  const isBusinessUser = role === 'owner' || role === 'staff'
  return isBusinessUser && uses('qr-menu') && <MenuChatPanel hasLiveEvents={uses('courier')} />
}
