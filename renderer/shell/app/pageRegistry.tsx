import type { ComponentType } from 'react'
import { lazyComponent } from '@/ui/lazyComponent'
import { PageLoader } from '@/ui/loading'

type Page = ComponentType<Record<string, unknown>>

/** Every `…Page.tsx` and `…Layout.tsx`, in whatever folder. `routeTable.ts` refers to a screen by its file name. */
const FILES = import.meta.glob<{ default: Page }>('../../{shell,features}/**/*{Page,Layout}.tsx')

const PAGES = new Map(
  Object.entries(FILES).map(([file, load]) => [
    file.slice(file.lastIndexOf('/') + 1, -'.tsx'.length),
    lazyComponent(load, PageLoader),
  ]),
)

export function pageComponent(name: string) {
  const page = PAGES.get(name)
  if (!page) throw new Error(`No file holds a screen called ${name}`)
  return page
}
