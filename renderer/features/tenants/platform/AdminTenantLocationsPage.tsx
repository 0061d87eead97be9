/*
 * Lists businesses with their bazaar, coordinates and floor in a searchable table, and opens a
 * dialog to change the place of one. Typed text is debounced into the search that the query takes,
 * and QueryView turns the result into the table, an error text or an empty state. The table hands
 * the row of a pressed button back to the page, which holds it in state, and the dialog stays
 * mounted for as long as that row is set.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { MapPin, Pencil } from 'lucide-react'
import { memo, useState } from 'react'
import { type TenantMapLocation, tenantLocationsQuery } from '@/services/api/bazaars'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { LocationDialog } from './LocationDialog'
import { coordinates, floorAndUnit } from './locationForm'

/** Assigns businesses to bazaars, and sets their place there. */
export default function AdminTenantLocationsPage() {
  const [typed, setTyped] = useState('')
  // The row as it was listed when its button was pressed. LocationDialog uses it to load the place
  // again, not as the form's starting values.
  const [edited, setEdited] = useState<TenantMapLocation | null>(null)
  // Follows the field once typing rests for 250 ms, so a word typed quickly leads to one search
  // and not to one per letter.
  const search = useDebouncedValue(typed, 250)
  // Without the placeholder the rows would vanish while a search not fetched before is loading.
  const locations = useQuery({ ...tenantLocationsQuery(search), placeholderData: keepPreviousData })
  return (
    <>
      <PageHeader title="İşletme Konumları" subtitle="İşletmeleri çarşılara bağla ve fiziksel konumlarını ayarla.">
        <RefreshButton query={locations} />
      </PageHeader>
      <TextInput
        type="search"
        aria-label="İşletme ara"
        className="mb-4 max-w-120"
        placeholder="Ara: ad, slug, kod..."
        value={typed}
        onChange={event => setTyped(event.target.value)}
      />
      <QueryView
        query={locations}
        errorText="İşletme konumları yüklenemedi."
        empty={
          <EmptyState
            icon={MapPin}
            title={search ? `'${search}' ile eşleşen işletme bulunamadı.` : 'Henüz işletme yok.'}
          />
        }
      >
        {rows => <LocationTable locations={rows} onEdit={setEdited} />}
      </QueryView>
      {edited && <LocationDialog location={edited} onClose={() => setEdited(null)} />}
    </>
  )
}

/**
 * The columns that need no callback, built once. The table appends the one with the edit button.
 */
const COLUMNS: Column<TenantMapLocation>[] = [
  { header: 'İşletme', className: 'wrap-anywhere', cell: ({ name }) => name },
  { header: 'Slug', from: 'xl', className: 'wrap-anywhere', cell: ({ publicSlug }) => publicSlug || '-' },
  { header: 'Şehir', from: 'md', cell: ({ city }) => city },
  {
    header: 'Çarşı',
    // An empty name counts as unassigned too, which ?? would let through as a blank cell.
    cell: ({ bazaarName }) => bazaarName || <em className="text-faint">Atanmamış</em>,
  },
  { header: 'Koordinat', from: 'sm', className: 'whitespace-nowrap tabular-nums', cell: coordinates },
  { header: 'Kat / Birim', from: 'lg', cell: floorAndUnit },
]

interface LocationTableProps {
  locations: readonly TenantMapLocation[]
  /**
   * Must stay the same function between renders, or the memo below has no effect. The page passes
   * its state setter, which React keeps stable.
   */
  onEdit: (location: TenantMapLocation) => void
}

/** Memoized: typing in the search field doesn't render the table. */
const LocationTable = memo(({ locations, onEdit }: LocationTableProps) => {
  // Built inside the component because its button calls onEdit.
  const edit: Column<TenantMapLocation> = {
    header: 'İşlem',
    isActions: true,
    cell: location => (
      <Button look="secondary" size="sm" icon={Pencil} onClick={() => onEdit(location)}>
        Düzenle
      </Button>
    ),
  }
  return (
    <DataTable
      label="İşletme konumları"
      rows={locations}
      rowKey={({ tenantId }) => tenantId}
      columns={[...COLUMNS, edit]}
    />
  )
})
