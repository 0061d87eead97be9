import { useNavigate } from 'react-router'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { tenantSetupPath, useTenantSetupContext } from '@/shell/tenantSetup'

const OWN_PAGES = {
  'qr-menu': { path: '/qr-menu', label: 'QR Menü' },
  'custom-template': { path: '/menu-custom-template', label: 'Özel Şablon' },
}

/** Navigates between the QR menu and its design, also while an administrator sets the business up. */
export function useQrMenuNavigate() {
  const setup = useTenantSetupContext()
  const openScreen = useWorkspaceNavigate()
  const navigate = useNavigate()
  return (page: keyof typeof OWN_PAGES) => {
    const { path, label } = OWN_PAGES[page]
    if (!setup) return openScreen(path, label)
    const { tenantId, tenantName } = setup
    navigate(tenantSetupPath(tenantId, page), { state: { tenantName } })
  }
}
