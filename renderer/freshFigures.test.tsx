/*
 * Checks that after a write each open tab shows the same as a freshly loaded page, and that no
 * address is read twice on the way. All screens of a case share one query cache and stay mounted,
 * as in the workspace, with one visible at a time. The test reads each screen before the write,
 * performs it, reads the other screens again and compares them with a new cache that has to ask
 * the service. `settle` separates the steps, since texts and request lists mean something only
 * when loading has ended.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent, { type UserEvent } from '@testing-library/user-event'
import type { ReactNode } from 'react'
import { MemoryRouter, useRoutes } from 'react-router'
import { expect, onTestFinished, test } from 'vitest'
import { featureRoutes } from '@/shell/app/featureRoutes'
import { TabActiveProvider } from '@/ui/TabActive'
import type { Service } from '../stand-ins/service/service'
import { createQueryClient } from './services/queryCache'
import { recordRequests, signInToDemo } from './testScreen'

/** Pages that show the figures only after a press on one of their own tabs, with that tab's label. */
const PARTS_TO_OPEN: Partial<Record<string, string>> = { '/customers/melike': 'Randevu Geçmişi' }

const Screens = () => useRoutes(featureRoutes())

/** Renders all screens at once, as workspace tabs do. Only the visible one may send requests. */
const Tabs = ({ paths, shown }: { paths: readonly string[]; shown?: string }) =>
  paths.map(path => (
    <main key={path} aria-label={path} hidden={path !== shown}>
      <TabActiveProvider value={path === shown}>
        <MemoryRouter initialEntries={[path]}>
          <Screens />
        </MemoryRouter>
      </TabActiveProvider>
    </main>
  ))

/**
 * Each call makes its own cache. The tabs of one call therefore share what they have loaded, while
 * a second call starts with nothing and has to read it anew.
 */
function openTabs(paths: readonly string[]) {
  const client = createQueryClient()
  onTestFinished(() => client.clear())
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  )
  // Without `shown`, all screens start hidden; `read` brings up the first one.
  const { rerender } = render(<Tabs paths={paths} />, { wrapper })
  // Spinners in hidden screens don't count: those screens may not send requests, so theirs could
  // turn forever.
  const isAtRest = () => client.isFetching() === 0 && !document.querySelector('main:not([hidden]) .animate-spin')
  const settle = () => waitFor(() => expect(isAtRest()).toBe(true))
  return {
    settle,
    /** Switches to a screen and returns its text once everything is loaded. */
    async read(path: string) {
      rerender(<Tabs paths={paths} shown={path} />)
      await settle()
      const page = screen.getByRole('main', { name: path })
      const part = PARTS_TO_OPEN[path]
      if (part) await userEvent.click(within(page).getByRole('tab', { name: part }))
      // Opening the part can start requests of its own, so the text is taken after a second wait.
      await settle()
      return page.textContent
    },
  }
}

const button = (name: string | RegExp) => screen.findByRole('button', { name })

interface Write {
  /** Paths: first the screen that writes, then screens of other features that show the changed data. */
  tabs: [string, ...string[]]
  /**
   * Who signs in; the owner if left out.
   */
  person?: 'salonOwner'
  prepare: (user: UserEvent) => Promise<unknown>
  send: (user: UserEvent) => Promise<unknown>
}

/**
 * `prepare` goes as far as the last press before the write, and `send` is that press. Reads caused
 * by the preparation thus stay out of the count.
 */
const WRITES: Record<string, Write> = {
  'a payment': {
    tabs: ['/cashier', '/resto-orders', '/receipts', '/transactions'],
    prepare: async user => user.click(await button(/^Salon 4/)),
    send: async user => user.click(await button('Ödemeyi Tamamla')),
  },
  'a sale': {
    tabs: ['/pos', '/products', '/pos-sales', '/transactions'],
    prepare: async user => user.click(await button(/^Alüminyum Folyo/)),
    send: async user => user.click(await button('Hızlı Satış')),
  },
  'a stock entry': {
    tabs: ['/stock-movements', '/products', '/pos'],
    async prepare(user) {
      await user.click(await screen.findByRole('tab', { name: 'Satın Alımı Yap' }))
      await user.click(await button(/^Ürün/))
      await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'alüminyum{Enter}')
      await user.click(await button('Ekle'))
    },
    send: async user => user.click(await button('Stok Girişini Kaydet')),
  },
  'a transfer': {
    tabs: ['/transfers', '/cash-registers', '/bank-accounts', '/financial-dashboard'],
    async prepare(user) {
      await user.click(await button('Yeni Transfer'))
      await user.click(screen.getByRole('radio', { name: 'Kasadan Bankaya' }))
      await user.type(screen.getByLabelText(/^Tutar/), '100')
    },
    send: async user => user.click(await button('Transfer Yap')),
  },
  'a completed work order': {
    tabs: ['/production-orders', '/production-dashboard', '/products', '/pos'],
    prepare: async user => user.click(await button('Tamamla')),
    // The button that opened the dialog has the same name, so the search is limited to the dialog.
    send: async user => user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Tamamla' })),
  },
  'a cancelled appointment': {
    person: 'salonOwner',
    tabs: ['/appointments', '/customers/melike'],
    prepare: async user => {
      await user.click(await button(/^Melike Sönmez.*Saç boyama/))
      await user.click(await button('Iptal Et'))
    },
    send: async user => user.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: 'Iptal Et' })),
  },
}

/** Records the GET requests that follow the first write. */
function watchReads(service: Service) {
  // Turns true at the first request that isn't a GET and stays so. Reads before that moment give
  // false instead of an address.
  let hasWritten = false
  return recordRequests(service, ({ method, url }) => {
    if (method !== 'GET') hasWritten = true
    return hasWritten && method === 'GET' && url
  })
}

test.each(Object.entries(WRITES))('%s shows in every open tab, and no list is read twice', async (_, write) => {
  const service = await signInToDemo({ person: write.person ?? 'owner' })
  const { tabs, prepare, send } = write
  const user = userEvent.setup()
  const open = openTabs(tabs)
  const before = new Map<string, string | null>()
  // Goes backwards so that the writing screen, first in `tabs`, is read last and is still the
  // visible one when `prepare` starts.
  for (const path of tabs.toReversed()) before.set(path, await open.read(path))

  await prepare(user)
  await open.settle()
  const reads = watchReads(service)
  await send(user)
  // Without this wait, `settle` could find everything at rest before the first refresh has begun,
  // and the check below would pass on an empty list.
  await waitFor(() => expect(reads.length).toBeGreaterThan(0))
  await open.settle()
  // The set drops repeats, so reads of a, a and b would be compared with a and b and fail. Sorting
  // makes the order of the requests irrelevant.
  expect(reads.toSorted()).toEqual([...new Set(reads)].toSorted())

  const [, ...others] = tabs
  const after = new Map<string, string | null>()
  for (const path of others) after.set(path, await open.read(path))
  // The old tabs must go first: a fresh page has a `main` with the same name, and `getByRole`
  // fails on two matches.
  cleanup()
  for (const path of others) {
    const anew = await openTabs([path]).read(path)
    cleanup()
    // The two checks need each other. Equal texts alone would also pass if the write had changed
    // nothing on that screen, so the fresh text must differ from the one before. `soft` lets the
    // remaining screens be checked after a failure.
    expect.soft(after.get(path), path).toBe(anew)
    expect.soft(anew, `${path} shows the change`).not.toBe(before.get(path))
  }
})
