import { type ComponentType, lazy } from 'react'

type Page = ComponentType<Record<string, unknown>>

/** Every `…Page.tsx` and `…Layout.tsx`, in whatever folder: a screen joins the program by its file name alone. */
const FILES = import.meta.glob<{ default: Page }>('../../{shell,features}/**/*{Page,Layout}.tsx')

const LOADERS = new Map(
  Object.entries(FILES).map(([file, load]) => [file.slice(file.lastIndexOf('/') + 1, -'.tsx'.length), load]),
)

/** The page of each name, loaded when it first shows. */
const PAGES: ReadonlyMap<string, Page> = new Map(Array.from(LOADERS, ([name, load]) => [name, lazy(load)]))

/** Has the page at hand by the time it shows. One that can't be loaded says so itself, then. */
export const loadPageAhead = (name: string) => LOADERS.get(name)?.().catch(() => {})

export function pageComponent(name: string): Page {
  const page = PAGES.get(name)
  if (!page) throw new Error(`No file holds a screen called ${name}`)
  return page
}
