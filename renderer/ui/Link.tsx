import type { ReactNode } from 'react'
// biome-ignore lint/style/noRestrictedImports: the one place that follows the reader's rights
import { Link as RouterLink, type LinkProps as RouterLinkProps } from 'react-router'
import { useCanOpen } from './pageAccess'

interface LinkProps extends RouterLinkProps {
  to: string
  /** Replaces the link for users who may not open the page. Unless given, they see the link's text. */
  otherwise?: ReactNode
}

/** A link to a page of the program, if the user may open it. */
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
