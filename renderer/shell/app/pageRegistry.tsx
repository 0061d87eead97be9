import { type ComponentType, lazy } from 'react'

type Page = ComponentType<Record<string, unknown>>

/** Every `…Page.tsx` and `…Layout.tsx`, in whatever folder: a screen joins the program by its file name alone. */
const FILES = import.meta.glob<{ default: Page }>('../../{shell,features}/**/*{Page,Layout}.tsx')

/** The page of each name, loaded when it first shows. */
const PAGES: ReadonlyMap<string, Page> = new Map(
  Object.entries(FILES).map(([file, load]) => [file.slice(file.lastIndexOf('/') + 1, -'.tsx'.length), lazy(load)]),
)

const NotBuilt: Page = lazy(() => import('./NotBuilt'))

export const pageComponent = (name: string): Page => PAGES.get(name) ?? NotBuilt
