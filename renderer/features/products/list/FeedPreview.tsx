import { useState } from 'react'
import type { FeedAnalysis, FeedImportOptions, FeedMapping } from '@/services/api/products'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { GroupRunProgress } from '@/ui/GroupRunProgress'
import { DialogActions } from '@/ui/Modal'
import { TextInput } from '@/ui/TextInput'
import type { GroupRun } from '@/ui/useGroupRun'
import { textOf } from '@/utils/foreignData'
import { FEED_MAPPING_FIELDS, toImageTags } from './feed'

interface FeedPreviewProps {
  analysis: FeedAnalysis
  run: GroupRun
  onStart: (mapping: FeedMapping, options: FeedImportOptions) => void
  onBack: () => void
}

const UPDATES = [
  { name: 'updateExisting', label: 'Mevcut ürünleri güncelle' },
  { name: 'updatePrices', label: 'Fiyatları güncelle' },
  { name: 'updateStock', label: 'Stokları güncelle' },
] as const

/** Shows how the server reads the feed, so that the user can correct it before the import. */
export function FeedPreview({ analysis, run, onStart, onBack }: FeedPreviewProps) {
  const [mapping, setMapping] = useState(analysis.mapping)
  const [options, setOptions] = useState<FeedImportOptions>({
    updateExisting: true,
    updatePrices: true,
    updateStock: true,
    createStockDocuments: true,
  })
  const option = (name: keyof FeedImportOptions) => ({
    checked: options[name],
    onChange: () => setOptions({ ...options, [name]: !options[name] }),
  })
  return (
    // No form: Enter in one of the fields must not import a whole catalogue.
    <div className="space-y-4">
      <p>
        {analysis.fromCache ? 'Kayıtlı eşleştirme kullanıldı.' : 'AI eşleştirmeyi tespit etti.'} Gerekirse aşağıdan
        düzeltebilirsiniz.
      </p>
      <fieldset disabled={run.isRunning} className="space-y-4">
        <MappingFields mapping={mapping} onChange={setMapping} />
        <section>
          <h3 className="mb-2 font-medium">Önizleme (ilk {analysis.preview.length} ürün)</h3>
          <DataTable label="Önizleme" rows={analysis.preview} columns={COLUMNS} />
        </section>
        <div className="flex flex-wrap gap-x-6 gap-y-2">
          {UPDATES.map(({ name, label }) => (
            <Checkbox key={name} {...option(name)}>
              {label}
            </Checkbox>
          ))}
        </div>
        <Checkbox
          hint="Açık: stok değişimleri stok fişiyle kaydedilir (önerilen). Kapalı: stok doğrudan yazılır."
          {...option('createStockDocuments')}
        >
          Stok Fişleri Oluşsun
        </Checkbox>
      </fieldset>
      <GroupRunProgress run={run} failuresTitle="İçe aktarılamayan" />
      <DialogActions>
        {run.isRunning ? (
          <Button look="danger" onClick={run.stop}>
            Durdur
          </Button>
        ) : (
          <>
            <Button look="secondary" onClick={onBack}>
              Geri
            </Button>
            <Button onClick={() => onStart(mapping, options)}>İçe Aktar</Button>
          </>
        )}
      </DialogActions>
    </div>
  )
}

const orDash = (value: number | null | undefined) => value ?? '-'

const COLUMNS: Column<FeedAnalysis['preview'][number]>[] = [
  { header: 'Ad', cell: ({ name }) => name },
  { header: 'Barkod', from: 'sm', cell: ({ barcode }) => barcode },
  { header: 'Satış', className: 'money', cell: ({ salePrice }) => orDash(salePrice) },
  { header: 'Stok', className: 'money', cell: ({ stock }) => orDash(stock) },
  { header: 'KDV', from: 'sm', className: 'money', cell: ({ vatRate }) => orDash(vatRate) },
  { header: 'Kategori', from: 'sm', cell: ({ categoryLeaf }) => categoryLeaf },
]

interface MappingFieldsProps {
  mapping: FeedMapping
  onChange: (mapping: FeedMapping) => void
}

function MappingFields({ mapping, onChange }: MappingFieldsProps) {
  const [imageTags, setImageTags] = useState(() => mapping.images?.join(', ') ?? '')
  return (
    <details className="rounded-md border border-line">
      <summary className="px-4 py-3 font-medium">Alan Eşleştirmesi (gelişmiş)</summary>
      <div className="grid gap-4 px-4 pb-4 cw-xs:grid-cols-2">
        {Object.entries(FEED_MAPPING_FIELDS).map(([field, label]) => (
          <FormField key={field} label={label}>
            <TextInput
              value={textOf(mapping[field])}
              onChange={event => onChange({ ...mapping, [field]: event.target.value || null })}
            />
          </FormField>
        ))}
        <FormField label="Resim Etiketleri (virgülle)">
          <TextInput
            value={imageTags}
            onChange={event => {
              setImageTags(event.target.value)
              onChange({ ...mapping, images: toImageTags(event.target.value) })
            }}
          />
        </FormField>
      </div>
    </details>
  )
}
