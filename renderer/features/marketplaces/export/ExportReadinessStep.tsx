/*
 * Opens the export with a count of products per state and a way to the steps that supply what is
 * lacking. The server's summary comes through a query, cardsOf turns it into a list of cards, and
 * Card shows a count, a few example products and perhaps a link. The links and the two buttons at
 * the bottom go through onGo. For a marketplace that doesn't support the export, a notice takes
 * the place of cards and buttons.
 */
import { useQuery } from '@tanstack/react-query'
import { TriangleAlert, Upload } from 'lucide-react'
import { marketplaceApi } from '@/services/api/marketplace'
import type { ExportReadiness } from '@/services/api/marketplaceExport'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { DialogActions } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import type { ExportStep, StepProps } from './steps'

/**
 * One tile of the summary. Only the three cards for lacking data carry a link, as the total and
 * the ready count leave nothing to fill in.
 */
interface ReadinessCard {
  label: string
  count: number
  sample?: ExportReadiness['readySample']
  tone: string
  link?: { label: string; to: ExportStep }
}

const WARNING = 'text-amber-ink'

/**
 * Keeps the cards in one order whatever the counts are. The labels serve as React keys below, so
 * two cards must not share one.
 */
const cardsOf = (readiness: ExportReadiness): ReadinessCard[] => [
  { label: 'Toplam aktif ürün', count: readiness.totalActiveProducts, tone: '' },
  { label: 'Aktarıma hazır', count: readiness.ready, sample: readiness.readySample, tone: 'text-green-ink' },
  {
    label: 'Kategori eşli değil',
    count: readiness.needCategoryMapping,
    sample: readiness.needCategoryMappingSample,
    tone: WARNING,
    link: { label: 'Kategorileri eşle', to: 'category' },
  },
  {
    label: 'Özellik (attribute) eksik',
    count: readiness.needAttributes,
    sample: readiness.needAttributesSample,
    tone: WARNING,
    link: { label: 'Özellikleri doldur', to: 'attribute' },
  },
  {
    label: 'Marka eşli değil',
    count: readiness.needBrandMapping,
    sample: readiness.needBrandMappingSample,
    tone: WARNING,
    link: { label: 'Markaları eşle', to: 'brand' },
  },
]

/** Shows how many products can be sent now, and which data the others lack. */
export function ExportReadinessStep({ connectionId, onGo }: StepProps) {
  // The steps that the cards lead to change these numbers. With both times at zero the summary is
  // fetched anew when the step is opened again, and the former one is dropped once the step is
  // left, so old counts aren't shown meanwhile.
  const readiness = useQuery({
    queryKey: ['marketplace', 'export-readiness', connectionId],
    queryFn: () => marketplaceApi.getExportReadiness(connectionId),
    meta: { shows: ['store', 'products'] },
    staleTime: 0,
    gcTime: 0,
  })
  return (
    <QueryView
      query={readiness}
      loading={<LoadingState message="Hazırlık özeti yükleniyor…" />}
      errorText="Hazırlık özeti yüklenemedi."
    >
      {data =>
        data.supported ? (
          <>
            <div className="mb-4 flex flex-wrap items-center justify-between gap-3">
              <p className="text-muted">
                Aşağıdaki eksikleri giderdikten sonra hazır ürünler pazaryerine aktarılabilir.
              </p>
              <RefreshButton query={readiness} />
            </div>
            <ul className="grid gap-3 cw-sm:grid-cols-2 cw-lg:grid-cols-3">
              {cardsOf(data).map(card => (
                <Card key={card.label} card={card} onGo={onGo} />
              ))}
            </ul>
            <DialogActions>
              <Button look="secondary" onClick={() => onGo('category')}>
                Eşleştirmelere geç
              </Button>
              <Button icon={Upload} disabled={data.ready === 0} onClick={() => onGo('export')}>
                Aktarıma geç ({data.ready} hazır)
              </Button>
            </DialogActions>
          </>
        ) : (
          <p className="flex items-center justify-center gap-3 py-12 text-amber-ink">
            <TriangleAlert size={24} aria-hidden />
            Bu pazaryeri için ürün aktarımı (create-or-update) desteklenmiyor.
          </p>
        )
      }
    </QueryView>
  )
}

const MOST_SAMPLES = 3

/**
 * With a count of 12 and five samples, a card shows 12, the first three names and its link. At a
 * count of 0 the link disappears, because nothing is lacking there.
 */
function Card({ card, onGo }: { card: ReadinessCard; onGo: StepProps['onGo'] }) {
  // The total card has no sample; the default lets it run through the same slice and map as the
  // others.
  const { label, count, sample = [], tone, link } = card
  return (
    <li className="rounded-lg border border-line p-4">
      <p className={`font-bold text-2xl tabular-nums ${tone}`}>{count}</p>
      <p className="text-muted">{label}</p>
      {sample.slice(0, MOST_SAMPLES).map(({ productId, name, barcode }) => (
        <p key={productId} title={name} className="truncate text-faint text-sm">
          • {name}
          {barcode && ` (${barcode})`}
        </p>
      ))}
      {link && count > 0 && (
        <button
          type="button"
          className="mt-2 min-h-8 font-medium text-accent-ink hover:underline"
          onClick={() => onGo(link.to)}
        >
          {link.label}
        </button>
      )}
    </li>
  )
}
