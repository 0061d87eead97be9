import type { ReactNode } from 'react'
// biome-ignore lint/style/noRestrictedImports: the one place that follows the reader's rights
import { Link as RouterLink, type LinkProps as RouterLinkProps } from 'react-router'
import { useCanOpen } from './pageAccess'

interface LinkProps extends RouterLinkProps {
  to: string
  /** For whoever may not open the page: null where the text says only where it leads. Else the text stays. */
  otherwise?: ReactNode
}

/** Leads to a page of the program, if the reader may open it. */
export function Link({ otherwise, ...link }: LinkProps) {
  if (useCanOpen(link.to)) return <RouterLink {...link} />
  if (otherwise !== undefined) return otherwise
  const { className = '', title, children } = link
  return (
    <span title={title} className={`${className} text-inherit! no-underline!`}>
      {children}
    </span>
  )
}
