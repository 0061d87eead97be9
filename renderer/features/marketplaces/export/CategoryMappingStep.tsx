/*
 * Maps our categories to marketplace categories, by hand or with suggestions from the server. Both
 * ways produce the same kind of edit, which lies on top of the saved mappings until the user
 * saves. Rows show the pending edit before the saved mapping. Suggesting, saving and the taxonomy
 * tools hold each other back through their busy flags, as all of them work on the same edits.
 */
import { useQuery } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import type { CategoryMapping } from '@/services/api/marketplaceExport'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { serverErrorText } from '@/utils/apiErrors'
import { CategoryRow } from './CategoryRow'
import { categoryMappingsQuery, mappingOf } from './categoryMappings'
import { StepFooter } from './StepFooter'
import type { StepProps } from './steps'
import { TaxonomyTools } from './TaxonomyTools'
import { useStepEdits } from './useStepEdits'
import { useStepSave } from './useStepSave'

/** Maps each of our categories to one of the marketplace's categories. */
export function CategoryMappingStep({ connectionId, onGo }: StepProps) {
  const query = useQuery(categoryMappingsQuery(connectionId))
  const { categories = [], mappings = [] } = query.data ?? {}
  // An edit that picks the marketplace category already saved is no change. `TaxonomyTools` gets
  // `edits` and reports the ones it has replaced; they are removed by object identity, so a newer
  // pick for the same category, being another object, stays.
  const { edits, pending, setEdits } = useStepEdits<CategoryMapping>(
    query.data,
    edit => mappingOf(mappings, edit.ourCategoryId)?.marketplaceCategoryId === edit.marketplaceCategoryId,
  )
  // One id for the whole list, so opening a row closes the one that was open.
  const [openId, setOpenId] = useState<string | null>(null)
  // React sets this to null when the list is unmounted, which lets a late answer find out whether
  // the step is still on the screen.
  const rows = useRef<HTMLUListElement>(null)
  // Keeps one edit per category, the newest. With A→1 and B→2 pending, adding A→3 gives B→2 and
  // A→3.
  const addEdits = (added: readonly CategoryMapping[]) =>
    setEdits([...pending.filter(({ ourCategoryId }) => !mappingOf(added, ourCategoryId)), ...added])

  // The answer is turned into pending edits, which the user can still change and has to save like
  // picks made by hand.
  const suggest = useWrite<void, Awaited<ReturnType<typeof marketplaceApi.suggestCategoryMappings>>>({
    send: () => marketplaceApi.suggestCategoryMappings(connectionId),
    changes: [],
    failed: 'Öneri alınamadı.',
    onDone(suggestions) {
      // The user has left the step.
      if (!rows.current) return
      // Categories with a saved mapping or a pending pick are left out, so a suggestion doesn't
      // replace a decision already made. Of 10 categories with 6 saved and 1 picked, 3 are open;
      // if the answer covers 2 of those, 2 edits are added.
      const open = categories.filter(({ id }) => !mappingOf(mappings, id) && !mappingOf(pending, id))
      const added = open.flatMap(({ id }) => {
        const found = suggestions.find(({ ourCategoryId }) => ourCategoryId === id)
        // `flatMap` drops the empty array and takes the object below as one item, so categories
        // without a suggestion just disappear from the result.
        if (!found) return []
        return {
          ourCategoryId: id,
          marketplaceCategoryId: found.suggestedMarketplaceCategoryId,
          marketplaceCategoryName: found.suggestedMarketplaceCategoryName,
          marketplaceCategoryPath: found.suggestedMarketplaceCategoryPath,
          isActive: true,
        }
      })
      addEdits(added)
      if (added.length > 0) toast.success(`${added.length} kategori için öneri eklendi. Kaydetmeyi unutmayın.`)
      else toast('Eşlenebilecek yeni öneri bulunamadı.')
    },
  })
  const save = useStepSave<CategoryMapping>({
    what: 'Kategori eşleştirme',
    send: items => marketplaceApi.saveCategoryMappings(connectionId, items),
    onSaved: useUnsavedChanges(pending.length > 0 && pending),
  })
  // Blocks saving while suggestions are on their way, and the taxonomy tools during either. The
  // suggestion button checks `save.isPending` itself, as its own request is already covered by
  // `busy`.
  const isBusy = suggest.isPending || save.isPending
  return (
    <QueryView
      query={query}
      loading={<LoadingState message="Kategoriler yükleniyor…" />}
      errorText={serverErrorText(query.error, 'Kategoriler yüklenemedi.')}
    >
      {() => (
        <>
          <p>Ürünü olan {categories.length} kategoriyi Trendyol kategorilerine eşleştirin.</p>
          <TaxonomyTools
            connectionId={connectionId}
            isBusy={isBusy}
            edits={edits}
            onMapped={replaced => setEdits(now => now.filter(edit => !replaced.includes(edit)))}
          >
            {isTaxonomyBusy => (
              <Button
                look="secondary"
                size="sm"
                disabled={isTaxonomyBusy || save.isPending}
                busy={suggest.isPending && 'AI Öner'}
                onClick={() => suggest.run()}
              >
                AI Öner
              </Button>
            )}
          </TaxonomyTools>
          {categories.length === 0 && <p className="py-8 text-center text-muted">Ürünü olan kategori yok.</p>}
          <ul ref={rows} className="divide-y divide-line">
            {categories.map(category => (
              <CategoryRow
                key={category.id}
                connectionId={connectionId}
                category={category}
                edit={mappingOf(pending, category.id)}
                saved={mappingOf(mappings, category.id)}
                isOpen={openId === category.id}
                onToggle={() => setOpenId(openId === category.id ? null : category.id)}
                onPick={edit => {
                  addEdits([edit])
                  setOpenId(null)
                }}
              />
            ))}
          </ul>
          <StepFooter
            onBack={() => onGo('readiness')}
            onNext={() => onGo('attribute')}
            pendingCount={pending.length}
            isSaving={save.isPending}
            canSave={!isBusy && pending.length > 0}
            onSave={() => save.run(pending)}
          />
        </>
      )}
    </QueryView>
  )
}
