import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button, type ButtonLook } from './Button'
import { CONTAINER_BREAKPOINTS, type ContainerBreakpoint, HIDDEN_FROM, SHOWN_FROM } from './containerWidth'
import { type MenuItem, OverflowMenu } from './OverflowMenu'

export interface BarAction extends Omit<MenuItem, 'visibleBelow'> {
  /** The icon in the menu, if it differs. */
  menuIcon?: LucideIcon
  /** The look of the action's own button. */
  look?: ButtonLook['look']
  /** Left out entirely. */
  hidden?: boolean
  /** The content width from which the action has a button of its own. Below that, it stands in the menu. */
  inlineFrom?: 'always' | 'never' | ContainerBreakpoint
}

interface ResponsiveActionBarProps {
  actions: readonly BarAction[]
  moreLabel?: string
  moreIcon?: LucideIcon
  moreIconOnly?: boolean
  /** Keeps the clicks from the clickable row around the bar. */
  stopPropagation?: boolean
  leading?: ReactNode
  trailing?: ReactNode
  className?: string
}

const isWidth = (from: BarAction['inlineFrom']): from is ContainerBreakpoint =>
  from !== undefined && from in CONTAINER_BREAKPOINTS

const toMenuItem = ({ inlineFrom, icon, menuIcon = icon, ...action }: BarAction): MenuItem => ({
  ...action,
  icon: menuIcon,
  visibleBelow: isWidth(inlineFrom) ? inlineFrom : undefined,
})

/** Hides the menu from the width at which every action has a button of its own. */
function menuClass(menuActions: readonly BarAction[]) {
  const widths = menuActions.map(action => action.inlineFrom).filter(isWidth)
  if (widths.length < menuActions.length) return ''
  const widest = widths.reduce((a, b) => (CONTAINER_BREAKPOINTS[a] > CONTAINER_BREAKPOINTS[b] ? a : b))
  return HIDDEN_FROM[widest]
}

/** A row of actions; those without room stand behind a "more" button. */
export function ResponsiveActionBar({
  actions,
  moreLabel,
  moreIcon,
  moreIconOnly,
  stopPropagation = false,
  leading,
  trailing,
  className = '',
}: ResponsiveActionBarProps) {
  const offered = actions.filter(action => !action.hidden)
  const inMenu = offered.filter(({ inlineFrom = 'always' }) => inlineFrom !== 'always')
  return (
    <div className={`flex flex-wrap items-center gap-2 ${className}`}>
      {leading}
      {offered.map(
        ({ key, label, icon, look = 'secondary', onClick, disabled, title, inlineFrom }) =>
          inlineFrom !== 'never' && (
            <span key={key} className={isWidth(inlineFrom) ? SHOWN_FROM[inlineFrom] : 'contents'}>
              <Button
                size="sm"
                look={look}
                icon={icon}
                disabled={disabled}
                title={title}
                onClick={event => {
                  if (stopPropagation) event.stopPropagation()
                  onClick()
                }}
              >
                {label}
              </Button>
            </span>
          ),
      )}
      {inMenu.length > 0 && (
        <OverflowMenu
          items={inMenu.map(toMenuItem)}
          label={moreLabel}
          icon={moreIcon}
          iconOnly={moreIconOnly}
          className={menuClass(inMenu)}
        />
      )}
      {trailing}
    </div>
  )
}
