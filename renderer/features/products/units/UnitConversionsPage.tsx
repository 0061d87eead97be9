/*
 * Lists the unit conversion definitions of products, filters them by a search text, and opens the
 * dialogs that create, edit or delete one. Two queries feed the page: the conversions fill the
 * table, while the units go to the form, to the list at the bottom and to the check whether a
 * definition may be added. Each query has its own QueryView, so if the units fail to load, the
 * table is still shown. The search runs over the loaded list and sends no request.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type ProductUnitOption, type UnitConversion, unitConversionsApi } from '@/services/api/unitConversions'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatNumber } from '@/utils/numbers'
import { normalizeSearchText } from '@/utils/text'
import { ConversionTable } from './ConversionTable'
import { UnitConversionFormModal } from './UnitConversionFormModal'

/**
 * The units count as fresh for 30 * 60,000 ms, which is 30 minutes. Opening the page again within
 * that time uses the cached list, unless it was invalidated or dropped meanwhile.
 */
const productUnitsQuery = queryOptions({
  queryKey: ['product-units'],
  queryFn: () => unitConversionsApi.getProductUnits(),
  meta: { shows: ['products'] },
  staleTime: 30 * 60_000,
})

const conversionsQuery = queryOptions({
  queryKey: ['unit-conversions'],
  queryFn: () => unitConversionsApi.getAll(),
  meta: { shows: ['products'] },
})

export default function UnitConversionsPage() {
  // Until the units arrive, `data` is undefined and so is `add` below: the header's button is
  // disabled and the table gets no `onCreate`. An empty list of units has the same effect.
  const units = useQuery(productUnitsQuery)
  const conversions = useQuery(conversionsQuery)
  const [search, setSearch] = useState('')
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(conversionsQuery, id),
    title: 'Birim Çevirme Düzenle',
    errorText: 'Birim çevirme tanımı yüklenemedi',
    // While the units are missing, the form gets an empty list rather than undefined. Editing can
    // be started even then, as only `add` depends on the units.
    form: (conversion, onClose) => (
      <UnitConversionFormModal conversion={conversion} units={units.data ?? []} onClose={onClose} />
    ),
    deletionOf: conversion => ({
      title: 'Birim Çevirme Tanımını Sil',
      message: `"${conversionText(conversion)}" tanımını silmek istediğinize emin misiniz?`,
      confirmText: 'Sil',
      send: () => unitConversionsApi.delete(conversion.id),
      changes: ['products'],
      done: 'Birim çevirme tanımı silindi',
      failed: 'Bir hata oluştu',
    }),
  })
  // Without units there is nothing to convert.
  const add = units.data?.length ? create : undefined
  return (
    <>
      <PageHeader
        title="Birim Çevirme Tanımları"
        subtitle="Ürünleriniz için özel birim dönüşümleri tanımlayın. Örneğin: 1 Kutu = 3 Metre Kare"
      >
        <Button icon={Plus} disabled={!add} onClick={add}>
          Yeni Çevirme Tanımı
        </Button>
      </PageHeader>
      <Notice tone="blue" className="mb-4">
        <h2 className="font-semibold">Birim Çevirme Nasıl Çalışır?</h2>
        <p>
          Birim çevirme tanımları, farklı birimlerdeki miktarları birbirine dönüştürmenizi sağlar. Örneğin "1 Kutu = 3
          m²" tanımı yapıldığında, stoktan 1 kutu çıkışında 3 m² düşüş gerçekleşir.
        </p>
      </Notice>
      <TextInput
        type="search"
        aria-label="Tanım ara"
        placeholder="Ara..."
        className="mb-4 max-w-md"
        value={search}
        onChange={event => setSearch(event.target.value)}
      />
      <QueryView
        query={conversions}
        loading={
          <div className="flex justify-center py-12">
            <Spinner size="lg" />
          </div>
        }
        errorText="Birim çevirme tanımları yüklenemedi"
      >
        {all => (
          <ConversionTable
            conversions={all.filter(matches(search))}
            onCreate={add}
            onEdit={edit}
            onDelete={askToDelete}
          />
        )}
      </QueryView>
      <section className="mt-8">
        <h2 className="mb-2 font-semibold">Kullanılabilir Birimler</h2>
        <QueryView query={units} errorText="Birimler yüklenemedi">
          {all => <AvailableUnits units={all} />}
        </QueryView>
      </section>
      {dialogs}
    </>
  )
}

/**
 * Reads like "1 Kutu = 3 Metre Kare". It may stand below the component that uses it, because it is
 * only called once the whole module has been evaluated.
 */
const conversionText = ({ fromUnitDisplayName, conversionRate, toUnitDisplayName }: UnitConversion) =>
  `1 ${fromUnitDisplayName} = ${formatNumber(conversionRate, [0, 6])} ${toUnitDisplayName}`

/**
 * Curried, so that `matches(search)` gives `filter` its predicate. Both sides are normalized in
 * the same way before they are compared. One hit in either unit's display name or in the
 * definition's own name is enough, and a missing name counts as empty text.
 */
const matches =
  (search: string) =>
  ({ fromUnitDisplayName, toUnitDisplayName, name }: UnitConversion) =>
    [fromUnitDisplayName, toUnitDisplayName, name ?? ''].some(text =>
      normalizeSearchText(text).includes(normalizeSearchText(search)),
    )

const AvailableUnits = ({ units }: { units: readonly ProductUnitOption[] }) => (
  <ul className="flex flex-wrap gap-2">
    {units.map(({ value, displayName, name }) => (
      <li key={value}>
        <ToneBadge tone="gray">
          {displayName} ({name})
        </ToneBadge>
      </li>
    ))}
  </ul>
)
