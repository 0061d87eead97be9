/** Prefix of the storage keys of saved tabs: there is one key for each user and business. */
export const WORKSPACE_TABS_PREFIX = 'workspaceTabs.v1'

/** No saved tab may open in another session. */
export function clearWorkspaceTabsStorage() {
  try {
    for (const key of Object.keys(localStorage)) {
      if (key.startsWith(WORKSPACE_TABS_PREFIX)) localStorage.removeItem(key)
    }
  } catch {
    // Without storage there are no saved tabs.
  }
}
