import type { ReactNode } from 'react'
import { useAuthStore } from '@/services/session'

type Opens = (path: string) => boolean

let opens: Opens = () => true

/** The shell knows who may open which page. */
export const setPageAccess = (decide: Opens) => {
  opens = decide
}

/** Whether a page opens to whoever is signed in, also when their rights change meanwhile. */
export const useCanOpen = (path: string | undefined) => useAuthStore(() => path === undefined || opens(path))

interface IfCanOpenProps {
  page: string
  children: ReactNode
}

/** Around a button that leads to a page: whoever may not open that has no button. Links see to it by themselves. */
export const IfCanOpen = ({ page, children }: IfCanOpenProps) => useCanOpen(page) && children
