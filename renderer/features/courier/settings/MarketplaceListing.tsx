/*
 * Edits the business's marketplace listing: the listing switch, the cuisines and a link to the
 * public page. The switch and the cuisines work on the parent's unsaved form through `change`, so
 * nothing is saved from here. The link comes from the stored settings instead, and sits outside
 * the locked fieldset so that it can still be copied and opened while the rest is locked.
 */
import { Checkbox } from '@/ui/Checkbox'
import { Chip } from '@/ui/Chip'
import { CopyValueButton } from '@/ui/CopyValueButton'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { TextInput } from '@/ui/TextInput'
import { toggleChoice } from '@/utils/lists'
import type { OrderingSectionProps } from './OrderingSettingsTab'
import { MOST } from './orderingPatch'

/**
 * The parent renders this section only if the stored settings have a boolean `dulmaroListed` and a
 * list of cuisines, so neither needs a fallback here.
 */
interface MarketplaceListingProps extends OrderingSectionProps {
  cuisines: readonly { key: string; label: string }[]
  /**
   * True for anyone but the owner, and also while ordering is switched off in the form.
   */
  isLocked: boolean
}

/** Sets whether the business is listed on the restaurants' marketplace, and under which cuisines. */
export function MarketplaceListing({ form, stored, change, cuisines, isLocked }: MarketplaceListingProps) {
  // These are form values, so the warnings below react to unsaved changes. They exclude each
  // other: the first needs ordering off, the second needs it on.
  const { enabled, dulmaroListed, dulmaroCuisines: chosen, deliveryEnabled, pickupEnabled } = form
  // Uses `>=` so that a stored list longer than the limit also counts as full. When full, only
  // unchosen chips are disabled. With a limit of 5 and 5 chosen, a sixth cannot be added, but any
  // of the five can be removed to make room.
  const isFull = chosen.length >= MOST.cuisines
  return (
    <Panel
      title="Dulmaro"
      note="Dulmaro, müşterilerin bulundukları bölgedeki restoranları arayıp online sipariş verdiği ortak sitedir. Listelenen işletmenin siparişleri de Paket Sipariş → Siparişler ekranına düşer."
    >
      <fieldset disabled={isLocked} className="disabled:opacity-60">
        <Checkbox
          checked={dulmaroListed}
          hint="Açıkken işletmeniz sitede aranabilir ve menünüzden sipariş alınır."
          onChange={() => change({ dulmaroListed: !dulmaroListed })}
        >
          Dulmaro'da listelen
        </Checkbox>
        {!enabled && (
          <p className="text-amber-ink">
            Listeleme yalnızca “QR menüden sipariş alınsın” açıkken geçerlidir. Sipariş alma kapalıyken işletmeniz
            sitede görünmez.
          </p>
        )}
        {enabled && dulmaroListed && !deliveryEnabled && !pickupEnabled && (
          <p className="text-amber-ink">
            Sitede görünmek için Paket ya da Gel-Al sipariş tiplerinden en az biri açık olmalıdır.
          </p>
        )}
        <h3 className="mt-4 mb-2 flex justify-between font-medium">
          Mutfak türleri
          <span className="text-faint text-sm tabular-nums">
            {chosen.length} / {MOST.cuisines}
          </span>
        </h3>
        <div className="flex flex-wrap gap-2">
          {cuisines.map(({ key, label }) => (
            <Chip
              key={key}
              isChosen={chosen.includes(key)}
              disabled={isFull && !chosen.includes(key)}
              onClick={() => change({ dulmaroCuisines: toggleChoice(chosen, key) })}
            >
              {label}
            </Chip>
          ))}
        </div>
        <p className="mt-1 text-faint text-sm">
          En fazla 5 tür seçebilirsiniz. Müşteriler sitede mutfak türüne göre filtreler; doğru seçim işletmenizin
          bulunmasını kolaylaştırır.
        </p>
      </fieldset>
      <ShowcaseLink url={stored.dulmaroUrl ?? ''} />
    </Panel>
  )
}

/**
 * Only an absolute http or https address, in upper or lower case, becomes a link. The empty text
 * passed for an absent address fails the test and gives the explanation instead. Focusing the
 * field selects the whole address, ready to copy.
 */
const ShowcaseLink = ({ url }: { url: string }) =>
  /^https?:\/\//i.test(url) ? (
    <FormField label="Vitrin linki" className="mt-4">
      <div className="flex items-center gap-2">
        <TextInput readOnly value={url} onFocus={event => event.target.select()} />
        <CopyValueButton value={url} />
        <a href={url} target="_blank" rel="noopener noreferrer" className="text-accent-ink hover:underline">
          Aç
        </a>
      </div>
    </FormField>
  ) : (
    <p className="mt-4 text-faint">
      Vitrin linki, işletmenizin online adresi (kısa ad) oluşturulduğunda burada görünür.
    </p>
  )
