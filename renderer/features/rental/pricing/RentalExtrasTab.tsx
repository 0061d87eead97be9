/*
 * Lists the rental extras as rows and offers to create, edit and delete them. PriceList loads the
 * extras and passes them to the render function, which builds each row from detailsOf,
 * extraPriceText and the buttons of useRentalDialogs. The dialogs those buttons open are rendered
 * beside the list.
 */
import { useQuery } from '@tanstack/react-query'
import { type RentalExtra, rentalExtrasApi, rentalExtrasQuery } from '@/services/api/rentacar'
import { EXTRA_PRICING_MODEL_LABELS } from '@/services/enums/rentacar'
import { recordIn } from '@/ui/useFreshRecord'
import { extraPriceText } from '../texts'
import { useRentalDialogs } from '../useRentalDialogs'
import { PriceList, PriceRow } from './PriceList'
import { RentalExtraFormModal } from './RentalExtraFormModal'

/**
 * The stock part appears only for a limited extra, and a limit without a recorded stock counts as
 * 0: with a maximum of 2 the line ends in "Maks. 2 adet • Stok: 0".
 */
const detailsOf = ({ pricingModel, maxQuantity, isStockLimited, availableStock }: RentalExtra) =>
  `${EXTRA_PRICING_MODEL_LABELS[pricingModel]} • Maks. ${maxQuantity} adet${isStockLimited ? ` • Stok: ${availableStock ?? 0}` : ''}`

export function RentalExtrasTab() {
  // The edit form, the lookup by id and the delete question all serve the same records as the
  // list, because the lookup shares its query.
  const { create, actionsOf, dialogs } = useRentalDialogs(
    RentalExtraFormModal,
    id => recordIn(rentalExtrasQuery(), id),
    ({ id, name }) => ({
      title: 'Ek Hizmeti Sil',
      message: `"${name}" silinsin mi?`,
      send: () => rentalExtrasApi.delete(id),
      done: 'Ek hizmet silindi',
      failed: 'Silinirken hata oluştu',
    }),
  )
  return (
    <>
      <PriceList
        query={useQuery(rentalExtrasQuery())}
        newLabel="Yeni Ek Hizmet"
        onCreate={create}
        errorText="Ek hizmetler yüklenemedi"
        empty="Ek hizmet bulunamadı"
      >
        {extras => (
          <ul className="space-y-3">
            {extras.map(extra => (
              <PriceRow
                key={extra.id}
                name={extra.name}
                details={detailsOf(extra)}
                price={extraPriceText(extra)}
                isActive={extra.isActive}
                actions={actionsOf(extra)}
              />
            ))}
          </ul>
        )}
      </PriceList>
      {dialogs}
    </>
  )
}
