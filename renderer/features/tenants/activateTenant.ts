import { type TenantListItem, tenantsApi } from '@/services/api/tenants'
import { TenantStatus } from '@/services/enums/users'
import { CHANGED_TEXT } from '@/ui/useCarefulSend'

/** Activates a business, unless a colleague has changed its status since the user saw it, for example to suspended. */
export async function activateTenant({ id, status }: Pick<TenantListItem, 'id' | 'status'>) {
  if ((await tenantsApi.getDetail(id)).status !== status)
    throw Object.assign(new Error('The status has changed'), { status: 409, serverMessage: CHANGED_TEXT })
  return tenantsApi.updateStatus(id, TenantStatus.Active)
}
