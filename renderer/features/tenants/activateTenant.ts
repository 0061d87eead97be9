import { type TenantListItem, tenantsApi } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { checkSeen } from '@/ui/seenFacts'

/** Activates a business, unless a colleague has changed its status since the user saw it, for example to suspended. */
export async function activateTenant({ id, status }: Pick<TenantListItem, 'id' | 'status'>) {
  checkSeen(status, (await tenantsApi.getDetail(id)).status)
  return tenantsApi.updateStatus(id, TenantStatus.Active)
}
