import type { ReactNode } from 'react'
import { useShallow } from 'zustand/shallow'
import { useAuthStore } from '@/services/session'

type Opens = (path: string) => boolean

let opens: Opens = () => true

/** Called by the shell, which knows who may open which page. */
export const setPageAccess = (decide: Opens) => {
  opens = decide
}

/** Whether the signed-in user may open a page. Renders the caller again when the user's rights change. */
export const useCanOpen = (path: string | undefined) => useAuthStore(() => path === undefined || opens(path))

interface IfCanOpenProps {
  page: string
  children: ReactNode
}

/**
 * Renders a button only for users who may open the page to which it leads, or whose data it shows. A `Link` checks that
 * by itself.
 */
export const IfCanOpen = ({ page, children }: IfCanOpenProps) => useCanOpen(page) && children

interface RecordTab {
  key: string
  /** The pages that show the tab's data. The user must have the right to open all of them. */
  pages?: readonly string[]
}

/**
 * Props for a `TabBar` and its `TabPanels`: the tabs whose data the user may see. The first one is shown in place of a
 * chosen tab that the user may no longer open.
 */
export function useOfferedTabs<Tab extends RecordTab>(all: readonly Tab[], chosen: Tab['key']) {
  const tabs = useAuthStore(useShallow(() => all.filter(({ pages = [] }) => pages.every(opens))))
  const activeTab: Tab['key'] = (tabs.find(({ key }) => key === chosen) ?? tabs[0])?.key ?? chosen
  return { tabs, activeTab }
}
