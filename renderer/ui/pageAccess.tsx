import type { ReactNode } from 'react'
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

/** Renders a button only for users who may open the page to which it leads. A `Link` checks that by itself. */
export const IfCanOpen = ({ page, children }: IfCanOpenProps) => useCanOpen(page) && children
