/*
 * Lets the user choose one of the mapped categories and fill in its attributes. The outer
 * component loads categories and mappings, holds the chosen id and guards the change to another
 * category. The inner one loads the attributes of that category and hands them to the form. It is
 * rendered once a category is chosen, so its query doesn't run with an empty id.
 */
import { useQuery } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { useReplaceGuard } from '@/ui/leaving'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { serverErrorText } from '@/utils/apiErrors'
import { AttributeForm } from './AttributeForm'
import { categoryMappingsQuery, mappingOf, requiredAttributesQuery } from './categoryMappings'
import { StepFooter } from './StepFooter'
import type { StepProps } from './steps'

/** Fills in the attributes that the marketplace requires for all products of a category. */
export function AttributeValuesStep(step: StepProps) {
  const { connectionId, onGo } = step
  const query = useQuery(categoryMappingsQuery(connectionId))
  const { categories = [], mappings = [] } = query.data ?? {}
  const mapped = categories.filter(({ id }) => mappingOf(mappings, id))
  // An empty text means that nothing is chosen yet. React allows a component to set its own state
  // while rendering, as happens below, and then renders it again at once; the check for an empty
  // `categoryId` keeps this from repeating.
  const [categoryId, setCategoryId] = useState('')
  // Chosen only once: the first category may be another one after the next fetch, while the user fills in this one.
  if (!categoryId && mapped[0]) setCategoryId(mapped[0].id)
  // The select changes the category through `leave`, and goes on showing the old one until the
  // callback runs. The `key` on `CategoryAttributes` then mounts a new form, so edits for one
  // category can't turn up under the next.
  const { place, leave, question } = useReplaceGuard()
  return (
    <QueryView
      query={query}
      loading={<LoadingState message="Yükleniyor…" />}
      errorText={serverErrorText(query.error, 'Kategoriler yüklenemedi.')}
    >
      {() =>
        categoryId ? (
          <>
            <FormField label="Kategori (eşli)" className="mb-4 max-w-md">
              <SelectInput
                data-loses-nothing
                options={mapped.map(({ id, name }) => ({ value: id, label: name }))}
                value={categoryId}
                onChange={({ target: { value } }) => leave(() => setCategoryId(value))}
              />
            </FormField>
            <UnsavedChanges value={place}>
              <CategoryAttributes key={categoryId} categoryId={categoryId} {...step} />
            </UnsavedChanges>
            {question}
          </>
        ) : (
          <div className="flex flex-col items-center gap-4 py-12 text-center">
            <TriangleAlert size={28} aria-hidden className="text-amber-ink" />
            <p>Önce kategori eşleştirmesi yapın. Eşli kategori bulunamadı.</p>
            <Button onClick={() => onGo('category')}>Kategori adımına dön</Button>
          </div>
        )
      }
    </QueryView>
  )
}

function CategoryAttributes({ categoryId, ...step }: StepProps & { categoryId: string }) {
  const { connectionId, onGo } = step
  const query = useQuery(requiredAttributesQuery(connectionId, categoryId))
  // The form has a footer of its own. The one below stands in for it while there are no data, so
  // the user can still go back or on during loading or after an error, but can't save.
  return (
    <>
      <QueryView
        query={query}
        loading={<LoadingState message="Özellikler yükleniyor…" />}
        errorText={serverErrorText(query.error, 'Özellikler yüklenemedi.')}
      >
        {data => <AttributeForm categoryId={categoryId} data={data} {...step} />}
      </QueryView>
      {!query.data && (
        <StepFooter
          onBack={() => onGo('category')}
          onNext={() => onGo('brand')}
          isSaving={false}
          canSave={false}
          onSave={() => {}}
        />
      )}
    </>
  )
}
