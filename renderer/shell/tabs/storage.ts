import { WORKSPACE_TABS_PREFIX } from '@/services/workspaceTabsStorage'
import { readLocal, writeLocal } from '@/utils/localStore'
import { parseWorkspaceTabs, serializeWorkspaceTabs, type WorkspaceTabs } from './model'

export const workspaceTabsStorageKey = (tenantId?: string | null, userId?: string | null) =>
  `${WORKSPACE_TABS_PREFIX}:${tenantId || 'anon'}:${userId || 'anon'}`

export const readWorkspaceTabs = (key: string) => parseWorkspaceTabs(readLocal(key))

export const writeWorkspaceTabs = (key: string, tabs: WorkspaceTabs) => writeLocal(key, serializeWorkspaceTabs(tabs))
