/*
 * Shows the shared categories and units in two tabs, and tells how many entries of each are
 * inactive. Both lists are requested when the page opens and not when a tab is chosen, because the
 * badges and the note count the entries of both. The chosen tab then decides which list goes to
 * the table.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type CatalogueEntry, catalogueCategoriesQuery, catalogueUnitsQuery } from '@/services/api/globalCatalog'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { CatalogueTable } from './CatalogueTable'
import type { CatalogueKind } from './catalogueKinds'

/** Counts suggestions, and entries that the platform has switched off: the two can't be told apart. */
const countWaiting = ({ data = [] }: UseQueryResult<readonly CatalogueEntry[]>) =>
  data.filter(({ isActive }) => !isActive).length

/** The product categories and units that all businesses share. */
export default function AdminGlobalCatalogPage() {
  // Also the table's `kind` and `key`. Both tabs put the same components in the same place, so
  // without the key React would keep the table and carry its state from categories over to units.
  const [tab, setTab] = useState<CatalogueKind>('categories')
  const categories = useQuery(catalogueCategoriesQuery())
  const units = useQuery(catalogueUnitsQuery())
  // A list that hasn't arrived counts as empty, so there is no badge or note for it while it loads
  // or when its first request fails.
  const waiting = { categories: countWaiting(categories), units: countWaiting(units) }
  const loading = <LoadingState message="Yukleniyor..." />
  return (
    <>
      <PageHeader
        title="Global Katalog Yonetimi"
        subtitle="Tum isletmelerin kullandigi kategori ve birim tanimlarini buradan yonetebilirsiniz."
      />
      <WaitingNote {...waiting} />
      <div className="mb-4">
        <TabBar
          ariaLabel="Katalog"
          tabs={[
            { key: 'categories', label: 'Kategoriler', badge: <WaitingBadge count={waiting.categories} /> },
            { key: 'units', label: 'Birimler', badge: <WaitingBadge count={waiting.units} /> },
          ]}
          activeTab={tab}
          onSelect={setTab}
        />
      </div>
      {tab === 'categories' ? (
        <QueryView query={categories} loading={loading} errorText="Kategoriler yüklenemedi.">
          {rows => <CatalogueTable key={tab} kind={tab} entries={rows} />}
        </QueryView>
      ) : (
        <QueryView query={units} loading={loading} errorText="Birimler yüklenemedi.">
          {rows => <CatalogueTable key={tab} kind={tab} entries={rows} />}
        </QueryView>
      )}
    </>
  )
}

/**
 * A count of zero gives `false`, which React draws as nothing. With `count &&` alone, the digit 0
 * would appear in the tab.
 */
const WaitingBadge = ({ count }: { count: number }) => count > 0 && <ToneBadge tone="amber">{count}</ToneBadge>

function WaitingNote({ categories, units }: { categories: number; units: number }) {
  // Past this line at least one count is above zero, so the sentence below has something to name.
  if (categories + units === 0) return null
  // A kind without entries gives an empty array, which `flat` removes, so " ve " stands only
  // between two parts. Counts of 3 and 2 give "3 kategori ve 2 birim"; 0 and 2 give "2 birim".
  const counts = [categories > 0 ? `${categories} kategori` : [], units > 0 ? `${units} birim` : []].flat()
  return (
    <Notice tone="amber" className="mb-4">
      <p className="font-medium">⏳ Onay Bekleyen Oneriler</p>
      <p>{counts.join(' ve ')} onay bekliyor.</p>
    </Notice>
  )
}
