import { useNavigate } from 'react-router'
import { tenantSetupPath, useTenantSetupContext } from '@/common/tenantSetup'
import { useWorkspaceNavigate } from '@/tabs/navigation'

const OWN_PATHS = { 'qr-menu': '/qr-menu', 'custom-template': '/menu-custom-template' }

/** Leads from the QR menu to its design and back, also while an administrator sets the business up. */
export function useQrMenuNavigate() {
  const setup = useTenantSetupContext()
  const openScreen = useWorkspaceNavigate()
  const navigate = useNavigate()
  return (page: keyof typeof OWN_PATHS) => {
    if (!setup) return openScreen(OWN_PATHS[page])
    const { tenantId, tenantName } = setup
    navigate(tenantSetupPath(tenantId, page), { state: { tenantName } })
  }
}
