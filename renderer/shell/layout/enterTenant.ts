import toast from 'react-hot-toast'
import { tenantLinksApi } from '@/services/api/tenantLinks'
import { refreshAccessTokenOnce } from '@/services/http/accessToken'
import { useAuthStore } from '@/services/session'
import { clearWorkspaceTabsStorage } from '@/services/workspaceTabsStorage'
import { showApiErrorToast } from '@/utils/apiErrors'
import { errorSummary } from '@/utils/errorSummary'

interface EnterTexts {
  arrived: (name: string) => string
  refused: string
  failed: string
}

/** While they are locked, nothing can be typed or sold that the change of business would discard. */
const lockPages = (isLocked: boolean) => {
  for (const page of document.querySelectorAll('main')) page.inert = isLocked
}

/** Moves the whole session into a linked business. `load` reloads the page, so that no data of the former one stays. */
export async function enterTenant(
  chosen: { tenantId: string; tenantName: string },
  texts: EnterTexts,
  load: () => void,
) {
  lockPages(true)
  try {
    const {
      token,
      tenantId: id,
      tenantName: name = chosen.tenantName,
      schemaName,
      refreshToken,
      relationType,
      isViewOnly,
      error,
    } = await tenantLinksApi.switchTenant(chosen.tenantId)
    if (!token || !id) {
      toast.error(error || texts.refused)
      return lockPages(false)
    }
    useAuthStore.getState().switchTenantContext(token, { id, name, schemaName, status: 'Active' }, undefined, {
      refreshToken,
      relationType,
      isViewOnly: isViewOnly === true,
    })
    // The answer to a refresh contains the rest: whether the business sells online, its colours, who may change its
    // modes.
    await refreshAccessTokenOnce()
    toast.success(texts.arrived(chosen.tenantName))
    clearWorkspaceTabsStorage()
    load()
  } catch (error) {
    lockPages(false)
    console.error('Switch tenant error:', errorSummary(error))
    showApiErrorToast(error, texts.failed)
  }
}
