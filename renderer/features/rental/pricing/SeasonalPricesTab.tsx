/*
 * Lists the seasonal prices as rows and offers to create, edit and delete them. PriceList loads
 * the prices and the render function turns each into a PriceRow, with the class name looked up
 * through useClassNames. The dialogs from useRentalDialogs are rendered beside the list and work
 * on records of the same query.
 */
import { useQuery } from '@tanstack/react-query'
import { rentalPricingApi, seasonalPricesQuery } from '@/services/api/rentacar'
import { recordIn } from '@/ui/useFreshRecord'
import { formatDay } from '@/utils/days'
import { formatTlPlain } from '@/utils/money'
import { useClassNames } from '../ClassSelect'
import { useRentalDialogs } from '../useRentalDialogs'
import { PriceList, PriceRow } from './PriceList'
import { SeasonalPriceFormModal } from './SeasonalPriceFormModal'

export function SeasonalPricesTab() {
  const nameOf = useClassNames()
  const { create, actionsOf, dialogs } = useRentalDialogs(
    SeasonalPriceFormModal,
    id => recordIn(seasonalPricesQuery(), id),
    ({ id, name }) => ({
      title: 'Sezonsal Fiyatı Sil',
      message: `"${name}" silinsin mi?`,
      // Wrapped in a function so that nothing is deleted while the question is merely being built.
      send: () => rentalPricingApi.deleteSeasonal(id),
      done: 'Sezonsal fiyat silindi',
      failed: 'Silinirken hata oluştu',
    }),
  )
  // The period shows its year once, at the end day, so a season that runs over New Year carries
  // the later year only. The daily rate gets its unit appended here, as formatTlPlain gives the
  // amount alone.
  return (
    <>
      <PriceList
        query={useQuery(seasonalPricesQuery())}
        newLabel="Yeni Sezonsal Fiyat"
        onCreate={create}
        errorText="Sezonsal fiyatlar yüklenemedi"
        empty="Sezonsal fiyat bulunamadı"
      >
        {prices => (
          <ul className="space-y-3">
            {prices.map(price => (
              <PriceRow
                key={price.id}
                name={price.name}
                details={`${nameOf(price)} • ${formatDay(price.startDate, 'd MMM')} - ${formatDay(price.endDate, 'd MMM yyyy')}`}
                price={`${formatTlPlain(price.dailyRate)}/gün`}
                isActive={price.isActive}
                actions={actionsOf(price)}
              />
            ))}
          </ul>
        )}
      </PriceList>
      {dialogs}
    </>
  )
}
