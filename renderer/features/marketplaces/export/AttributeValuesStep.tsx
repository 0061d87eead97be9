import { useQuery } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { marketplaceApi } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { serverErrorText } from '@/utils/apiErrors'
import { AttributeForm } from './AttributeForm'
import { categoryMappingsQuery, mappingOf } from './categoryMappings'
import { StepFooter } from './StepFooter'
import type { StepProps } from './steps'

/** Fills in what the marketplace asks of every product of a category. */
export function AttributeValuesStep({ connectionId, onGo }: StepProps) {
  const query = useQuery(categoryMappingsQuery(connectionId))
  const { categories = [], mappings = [] } = query.data ?? {}
  const mapped = categories.filter(({ id }) => mappingOf(mappings, id))
  const [chosenId, setChosenId] = useState('')
  const categoryId = chosenId || (mapped[0]?.id ?? '')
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
                options={mapped.map(({ id, name }) => ({ value: id, label: name }))}
                value={categoryId}
                onChange={event => setChosenId(event.target.value)}
              />
            </FormField>
            <CategoryAttributes key={categoryId} connectionId={connectionId} categoryId={categoryId} onGo={onGo} />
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

function CategoryAttributes({ connectionId, categoryId, onGo }: StepProps & { categoryId: string }) {
  const query = useQuery({
    queryKey: ['marketplace', 'required-attributes', connectionId, categoryId],
    queryFn: () => marketplaceApi.getRequiredAttributes(connectionId, categoryId),
    meta: { shows: [] },
    staleTime: 0,
    gcTime: 0,
  })
  // Only a save of its own begins the form anew: a refresh would wipe what is being entered.
  const [saveCount, setSaveCount] = useState(0)
  return (
    <>
      <QueryView
        query={query}
        loading={<LoadingState message="Özellikler yükleniyor…" />}
        errorText={serverErrorText(query.error, 'Özellikler yüklenemedi.')}
      >
        {data => (
          <AttributeForm
            key={saveCount}
            connectionId={connectionId}
            categoryId={categoryId}
            data={data}
            onSaved={async () => {
              await query.refetch()
              setSaveCount(saveCount + 1)
            }}
            onGo={onGo}
          />
        )}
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
