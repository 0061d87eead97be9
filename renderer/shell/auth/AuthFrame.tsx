/*
 * Lays out a sign-in page in two halves and holds no state: the pages pass in their texts, the
 * form and an optional footer. The link style is exported beside it so that links inside the form
 * and below the card look alike.
 */
import { Check } from 'lucide-react'
import type { ReactNode } from 'react'
import { WindowButtons } from '@/shell/layout/WindowButtons'
import { AppLogo } from '@/ui/AppLogo'
import { APP_TITLE } from '@/utils/build'

interface AuthFrameProps {
  tagline: string
  /**
   * Each text is also its list item's React key, so the texts must differ from one another.
   */
  points: readonly string[]
  children: ReactNode
  /** Below the card. */
  footer?: ReactNode
}

/** Frame of the sign-in pages: the product on the left, the form on the right. A narrow window shows only the form. */
export function AuthFrame({ tagline, points, children, footer }: AuthFrameProps) {
  // The side panel's `lg:flex` and the small logo's `lg:hidden` switch at the same breakpoint, so
  // the logo and title show once at any width; change them together. The header strip is the part
  // by which the window can be dragged. `my-auto` centres the card, yet lets a form taller than
  // the window scroll from its top, which `justify-center` would cut off.
  return (
    <div className="flex h-screen overflow-hidden">
      <section className="hidden w-1/2 flex-col items-center justify-center gap-8 bg-sidebar p-12 text-sidebar-ink lg:flex">
        <div className="flex flex-col items-center gap-5">
          <AppLogo size={120} />
          <h1 className="font-semibold text-3xl">{APP_TITLE}</h1>
        </div>
        <div className="space-y-5">
          <p className="text-xl">{tagline}</p>
          <ul className="space-y-3 text-lg text-sidebar-muted">
            {points.map(point => (
              <li key={point} className="flex items-center gap-3">
                <Check className="size-5 text-sidebar-accent" aria-hidden />
                {point}
              </li>
            ))}
          </ul>
        </div>
      </section>
      <div className="flex min-w-0 flex-1 flex-col">
        <header className="flex h-10 shrink-0 [-webkit-app-region:drag]">
          <WindowButtons />
        </header>
        <main className="flex min-h-0 flex-1 flex-col items-center overflow-y-auto px-6 pb-10">
          <div className="my-auto w-full max-w-md space-y-6">
            <div className="flex flex-col items-center gap-3 lg:hidden">
              <AppLogo size={80} />
              <p className="font-semibold text-2xl">{APP_TITLE}</p>
            </div>
            <div className="rounded-lg border border-line bg-surface p-8 shadow-card">{children}</div>
            {footer}
          </div>
        </main>
      </div>
    </div>
  )
}

export const linkStyle = 'font-medium text-accent hover:underline'
