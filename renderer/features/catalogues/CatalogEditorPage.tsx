/*
 * Shows one catalogue for editing: its name and description, its template, its PDF and its items.
 * The loaded catalogue flows down from the query, while typed words live in a working copy until
 * the form is submitted. Words and template are stored by separate writes that each send the whole
 * catalogue, so each takes the fields it doesn't change from the stored catalogue, and the
 * controls of one are held back while the other runs. The PDF is made by the server from the
 * catalogue's id and a template, and changes nothing that is stored.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { FileDown, LayoutTemplate } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { useParams } from 'react-router'
import {
  type Catalog,
  type CatalogRequest,
  catalogApi,
  catalogQuery,
  catalogTemplateApi,
} from '@/services/api/catalogues'
import { CATALOG_TEMPLATES, DEFAULT_CATALOG_TEMPLATE } from '@/services/enums/catalogues'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { showFailure } from '@/ui/showFailure'
import { TextInput } from '@/ui/TextInput'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { downloadBlob } from '@/utils/files'
import { BackToCatalogs } from './CatalogTechnicalDefinitionsPage'
import { ItemList } from './ItemList'
import { TemplatePicker } from './TemplatePicker'
import { catalogPdfName, templateOf } from './templates'

/**
 * The key gives each catalogue its own `Editor`. Without it, going from one catalogue to another
 * could keep the first one's typed words and PDF choice in the fields of the second.
 */
export default function CatalogEditorPage() {
  // The router types the parameter as possibly undefined, but the query needs a text.
  const { id = '' } = useParams()
  return (
    <>
      <BackToCatalogs />
      <QueryView
        query={useQuery(catalogQuery(id))}
        loading={<PageLoader />}
        errorText="Katalog yüklenirken hata oluştu"
      >
        {catalog => <Editor key={catalog.id} catalog={catalog} />}
      </QueryView>
    </>
  )
}

/** The server takes a catalogue whole, whichever field changes. */
const requestOf = ({ name, description, templateKey, isPublished = true }: Catalog): CatalogRequest => ({
  name,
  description: description ?? undefined,
  templateKey: templateKey || DEFAULT_CATALOG_TEMPLATE,
  isPublished,
})

/**
 * The part of a catalogue that is typed as text. A missing description becomes an empty text, so
 * that the input stays controlled by React from the start.
 */
const wordsOf = ({ name, description }: Catalog) => ({ name, description: description ?? '' })

/**
 * Joins the two writes of the page. The header shows the stored name, while the fields and the
 * PDF's file name follow what is being typed.
 */
function Editor({ catalog }: { catalog: Catalog }) {
  // Moving an item refetches the catalogue; name and description that are being typed stay.
  const words = useWorkingCopy({
    stored: catalog,
    query: catalogQuery(catalog.id),
    valuesOf: wordsOf,
    // The order of the spread matters: `requestOf(now)` fills in template and publication, then
    // the typed words replace the stored ones. A description of spaces becomes undefined, and "
    // Yaz " is sent as "Yaz".
    send: (typed, now) =>
      catalogApi.updateCatalog(catalog.id, {
        ...requestOf(now),
        name: typed.name.trim(),
        description: typed.description.trim() || undefined,
      }),
    changes: ['store'],
    done: 'Katalog kaydedildi',
    failed: 'Katalog kaydedilemedi',
  })
  // Both send the whole catalogue, so one waits for the other.
  const template = useTemplateChoice(catalog)
  // Taken from the working copy and not from `catalog`, which still has the stored words while the
  // user types.
  const { name, description } = words.values
  // The same fallback as in `requestOf`, so the button names the template that a save would send
  // for a catalogue without one.
  const templateKey = catalog.templateKey || DEFAULT_CATALOG_TEMPLATE
  // A name of spaces is refused here, before a request is made. The `required` of the field only
  // belongs to its label, as the form has `noValidate`.
  const submit = () => (name.trim() ? words.save() : toast.error('Katalog adı zorunludur'))
  return (
    <>
      <PageHeader title={catalog.name}>
        {/* In a narrow window the catalogue's name needs the whole line. */}
        <div className="flex w-full flex-wrap gap-3 cw-lg:w-auto">
          <TemplateButton
            catalog={catalog}
            templateKey={templateKey}
            isSaving={template.isPending || words.isSaving}
            onSelect={template.run}
          />
          <PdfDownload catalogId={catalog.id} name={name} templateKey={templateKey} />
        </div>
      </PageHeader>
      <div className="max-w-240 space-y-4">
        <Panel title="Katalog">
          <form
            noValidate
            className="grid items-end gap-4 cw-sm:grid-cols-[1fr_1fr_auto]"
            onSubmit={event => {
              // Without this the browser would submit the form itself and reload the page, and the
              // typed words would be lost.
              event.preventDefault()
              submit()
            }}
          >
            <FormField label="Katalog Adı" required>
              <TextInput value={name} onChange={event => words.change({ name: event.target.value })} />
            </FormField>
            <FormField label="Açıklama">
              <TextInput value={description} onChange={event => words.change({ description: event.target.value })} />
            </FormField>
            <Button type="submit" disabled={template.isPending} busy={words.isSaving && 'Kaydediliyor...'}>
              Kaydet
            </Button>
          </form>
          {catalog.shareUrl && (
            <a
              href={catalog.shareUrl}
              target="_blank"
              rel="noopener noreferrer"
              title={catalog.shareUrl}
              className="mt-3 block truncate text-accent-ink text-sm underline"
            >
              {catalog.shareUrl}
            </a>
          )}
        </Panel>
        <ItemList catalog={catalog} />
      </div>
    </>
  )
}

/** A click on a template saves it at once. */
function useTemplateChoice(catalog: Catalog) {
  // Needed to put the new template into the cached catalogue once it is saved.
  const queryClient = useQueryClient()
  return useWrite({
    async send(key: string) {
      // Sends name and description as they are stored: the text in the fields may be half typed.
      await catalogApi.updateCatalog(catalog.id, {
        ...requestOf(await catalogApi.getCatalog(catalog.id)),
        templateKey: key,
      })
      // New catalogues start with the template that was chosen last. If storing that fails, nothing is lost.
      await catalogTemplateApi.update(key).catch(() => {})
    },
    changes: ['store'],
    done: 'Şablon güncellendi',
    failed: 'Şablon güncellenemedi',
    // Puts the new key into the cached catalogue, so that the button and the PDF's default show it
    // without waiting for a refetch. If the catalogue isn't cached, `before` is undefined and the
    // cache is left as it is.
    onDone: (_, key) =>
      queryClient.setQueryData(catalogQuery(catalog.id).queryKey, before => before && { ...before, templateKey: key }),
  })
}

interface TemplateButtonProps {
  catalog: Catalog
  /**
   * The saved template, with the default already filled in.
   */
  templateKey: string
  /**
   * True while either the template or the words are being saved.
   */
  isSaving: boolean
  onSelect: (key: string) => void
}

/**
 * The picker exists only while it is open, so any state of its own starts anew each time.
 * Selecting a template doesn't close it here; that is left to `onClose`. A key that `templateOf`
 * doesn't know is shown as it is, so the button still has a text.
 */
function TemplateButton({ catalog, templateKey, isSaving, onSelect }: TemplateButtonProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <Button look="secondary" icon={LayoutTemplate} title="Katalog şablonunu seç" onClick={() => setOpen(true)}>
        Şablon: {templateOf(templateKey)?.label ?? templateKey}
      </Button>
      {isOpen && (
        <TemplatePicker
          savedKey={templateKey}
          shareUrl={catalog.shareUrl}
          isSaving={isSaving}
          onSelect={onSelect}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  )
}

/**
 * The prefix tells this select from the button beside it, which changes the template of the
 * catalogue itself.
 */
const PDF_OPTIONS = CATALOG_TEMPLATES.map(({ key, label }) => ({ value: key, label: `PDF: ${label}` }))

interface PdfDownloadProps {
  catalogId: string
  /** Name of the catalogue as it is typed, saved or not. */
  name: string
  /**
   * The catalogue's template, used as long as no other is chosen for the PDF.
   */
  templateKey: string
}

/**
 * Exports the catalogue as a PDF, if wanted in another template than its own. That choice is kept
 * in this component and isn't saved with the catalogue.
 */
function PdfDownload({ catalogId, name, templateKey }: PdfDownloadProps) {
  // Empty stands for the catalogue's own template. The key isn't copied into the state, so the
  // default follows a later change: with nothing chosen, a switch of the catalogue from one
  // template to another also switches the next PDF.
  const [choice, setChoice] = useState('')
  const download = useSingleFlight()
  // The typed name shapes the name of the file and isn't sent with the export request. The success
  // message comes after the download was handed over, so a failed export skips it.
  const save = async () => {
    try {
      downloadBlob(await catalogApi.exportPdf(catalogId, choice || templateKey), catalogPdfName(name))
      toast.success('PDF indirildi')
    } catch (error) {
      // Handled here, so the promise given to `download.run` isn't rejected by a failed export.
      showFailure(error, 'PDF oluşturulamadı')
    }
  }
  return (
    <>
      <SelectInput
        aria-label="PDF şablonu"
        title="PDF için şablon (varsayılan: katalog şablonu)"
        className="w-52!"
        placeholder="PDF: Katalog şablonu"
        options={PDF_OPTIONS}
        value={choice}
        onChange={event => setChoice(event.target.value)}
      />
      <Button icon={FileDown} busy={download.busy && 'PDF İndir'} onClick={() => download.run(save)}>
        PDF İndir
      </Button>
    </>
  )
}
