/*
 * Maps the brand names found in our data to marketplace brands. It loads the saved mappings and
 * our products, derives the names from both and shows a row for each. Picks are collected as
 * pending edits on top of the saved mappings, and go to the server together when the user saves.
 */
import { useQuery } from '@tanstack/react-query'
import { marketplaceApi } from '@/services/api/marketplace'
import type { BrandMapping } from '@/services/api/marketplaceExport'
import { allProductsQuery } from '@/services/api/products'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { serverErrorText } from '@/utils/apiErrors'
import { BrandMappingRow } from './BrandMappingRow'
import { brandNamesOf } from './brandNames'
import { StepFooter } from './StepFooter'
import type { StepProps } from './steps'
import { useStepEdits } from './useStepEdits'
import { useStepSave } from './useStepSave'

/**
 * Finds the mapping of a brand in the saved list or among the pending picks. An inactive mapping
 * counts as none, and the name must match exactly, including upper and lower case.
 */
const savedOf = (mappings: readonly BrandMapping[], name: string) =>
  mappings.find(({ ourBrandName, isActive }) => isActive && ourBrandName === name)

/** Maps each brand of our products to one of the marketplace's brands. */
export function BrandMappingStep({ connectionId, onGo }: StepProps) {
  // With both times at 0, the answer is stale at once and is dropped from the cache when the step
  // is left. Coming back therefore starts with a new request and not with an old list.
  const mappings = useQuery({
    queryKey: ['marketplace', 'brand-mappings', connectionId],
    queryFn: () => marketplaceApi.getBrandMappings(connectionId),
    meta: { shows: ['store'] },
    staleTime: 0,
    gcTime: 0,
  })
  const products = useQuery(allProductsQuery())
  const known = mappings.data ?? []
  // Stays undefined until both answers are there, so no rows are drawn from half of the data.
  const names = mappings.data && products.data && brandNamesOf(mappings.data, products.data)
  // The second argument tells when a pick changes nothing: if the brand is saved with marketplace
  // brand 12 and the user picks 12 again, the two are equal. A brand without an active mapping
  // gives undefined there, which differs from any picked id.
  const { pending, setEdits } = useStepEdits<BrandMapping>(
    mappings.data,
    ({ ourBrandName, marketplaceBrandId }) => savedOf(known, ourBrandName)?.marketplaceBrandId === marketplaceBrandId,
  )
  const save = useStepSave<BrandMapping>({
    what: 'Marka eşleştirme',
    send: items => marketplaceApi.saveBrandMappings(connectionId, items),
    onSaved: useUnsavedChanges(pending.length > 0 && pending),
  })
  // Joins the two queries into the one shape that `QueryView` is given. A retry repeats the
  // mappings if they failed, else the products; if both failed, the products have to wait for
  // another retry.
  const query = {
    data: names,
    isError: mappings.isError || products.isError,
    refetch: () => (mappings.isError ? mappings.refetch() : products.refetch()),
  }
  return (
    <QueryView
      query={query}
      loading={<LoadingState message="Markalar yükleniyor…" />}
      errorText={serverErrorText(mappings.error ?? products.error, 'Markalar yüklenemedi.')}
    >
      {brands => (
        <>
          <p className="mb-3">
            {brands.length > 0
              ? `Ürünlerinizdeki ${brands.length} markayı Trendyol markalarına eşleştirin.`
              : 'Ürünlerde marka bilgisi bulunamadı.'}
          </p>
          <ul className="divide-y divide-line">
            {brands.map(name => (
              <BrandMappingRow
                key={name}
                connectionId={connectionId}
                name={name}
                edit={savedOf(pending, name)}
                saved={savedOf(known, name)}
                onPick={edit => setEdits([...pending.filter(({ ourBrandName }) => ourBrandName !== name), edit])}
              />
            ))}
          </ul>
          <StepFooter
            onBack={() => onGo('attribute')}
            onNext={() => onGo('cargo')}
            pendingCount={pending.length}
            isSaving={save.isPending}
            canSave={pending.length > 0}
            onSave={() => save.run(pending)}
          />
        </>
      )}
    </QueryView>
  )
}
