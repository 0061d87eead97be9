/*
 * Lists the catalogues as cards and lets the user create, share and delete them. The page keeps
 * which dialog is open, and the cards report back through callbacks. The text of a new catalogue
 * is held in a store that the page owns and hands to the dialog, so it outlives the dialog and is
 * replaced once a catalogue was created from it. Creating and deleting both name `store` as what
 * they change.
 */
import { useQuery } from '@tanstack/react-query'
import { Check, Copy, ExternalLink, Plus, Settings2, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { type Catalog, catalogApi, catalogsQuery } from '@/services/api/catalogues'
import { Button, buttonClass, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { copyToClipboard } from '@/ui/clipboard'
import { FormField } from '@/ui/FormField'
import { Link } from '@/ui/Link'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { factsIn } from '@/ui/seenFacts'
import { TextArea, TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useFlash } from '@/ui/useFlash'
import { createFormStore, useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * Starting values of the form, content of a fresh draft and, through `typeof`, the type of both. A
 * field added here must also be sent by `NewCatalogDialog`.
 */
const NO_TEXT = { name: '', description: '' }

/** The catalogues of products that the business shares by a link or on paper. */
export default function CatalogListPage() {
  // Closing sets this to false and unmounts the dialog; the draft below isn't touched by it.
  const [isCreating, setCreating] = useState(false)
  // Holds the whole catalogue and not just its id, because the question names it. Null means that
  // no deletion is being asked about.
  const [toDelete, setToDelete] = useState<Catalog | null>(null)
  // Kept outside the dialog: a half-filled form is still there when the dialog opens again.
  const [draft, setDraft] = useState(() => createFormStore(NO_TEXT))
  // One confirmation serves all cards: a card's button stores its catalogue in `toDelete`, which
  // mounts the dialog, and closing it sets null again.
  return (
    <>
      <PageHeader title="Katalog">
        <Link
          to="/katalog/technical-definitions"
          title="Teknik özellik tanımlarını yönet"
          className={buttonClass({ look: 'secondary' })}
        >
          <Settings2 size={16} aria-hidden /> Teknik Özellikler
        </Link>
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Katalog
        </Button>
      </PageHeader>
      <QueryView
        query={useQuery(catalogsQuery())}
        errorText="Kataloglar yüklenirken hata oluştu"
        empty={
          <div className="py-12 text-center">
            <p className="font-semibold text-lg">Henüz katalog oluşturmadınız</p>
            <p className="text-muted">"Yeni Katalog" ile ürünlerinizi paylaşılabilir bir katalog haline getirin.</p>
          </div>
        }
      >
        {catalogs => (
          <ul className="card-grid">
            {catalogs.map(catalog => (
              <CatalogCard key={catalog.id} catalog={catalog} onDelete={() => setToDelete(catalog)} />
            ))}
          </ul>
        )}
      </QueryView>
      {isCreating && (
        <NewCatalogDialog
          draft={draft}
          onCreated={() => setDraft(createFormStore(NO_TEXT))}
          onClose={() => setCreating(false)}
        />
      )}
      {toDelete && (
        <ConfirmWrite
          title="Katalogu Sil"
          message={`"${toDelete.name}" katalogunu silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Sil"
          send={() => catalogApi.deleteCatalog(toDelete.id)}
          seen={factsIn(catalogsQuery(), all => all.find(({ id }) => id === toDelete.id)?.itemCount)}
          changes={['store']}
          done="Katalog silindi"
          failed="Katalog silinemedi"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}

/**
 * Without a cover the coloured background of the box shows, so cards keep the same height at the
 * top. A missing item count is shown as 0, and the row for sharing appears only if the catalogue
 * has a link. `mt-auto` pushes the buttons to the bottom, which lines them up in cards with and
 * without a description.
 */
const CatalogCard = ({ catalog, onDelete }: { catalog: Catalog; onDelete: () => void }) => (
  <li className="flex flex-col overflow-hidden rounded-lg border border-line bg-surface">
    <div className="relative h-32 bg-linear-to-br from-accent-soft to-sunken">
      {catalog.coverUrl && <img src={catalog.coverUrl} alt="" loading="lazy" className="size-full object-cover" />}
      <span className="absolute top-2 right-2">
        {catalog.isPublished ? <ToneBadge tone="green">Yayında</ToneBadge> : <ToneBadge tone="gray">Taslak</ToneBadge>}
      </span>
    </div>
    <div className="flex flex-1 flex-col gap-2 p-4">
      <h2 className="truncate font-semibold" title={catalog.name}>
        {catalog.name}
      </h2>
      {catalog.description && <p className="line-clamp-2 text-muted text-sm">{catalog.description}</p>}
      <p>
        <ToneBadge tone="indigo">{catalog.itemCount ?? 0} ürün</ToneBadge>
      </p>
      {catalog.shareUrl && <ShareRow url={catalog.shareUrl} />}
      <div className="mt-auto flex gap-2">
        <Link to={`/katalog/${catalog.id}`} className={`${buttonClass({ look: 'secondary' })} flex-1`}>
          Düzenle
        </Link>
        <IconButton icon={Trash2} label={`Sil: ${catalog.name}`} title="Sil" className="size-10" onClick={onDelete} />
      </div>
    </div>
  </li>
)

/**
 * Shows the public link, shortened if it is too long; the whole address is in its tooltip. Each
 * row has its own copied state, so copying one link doesn't change the icon of another card.
 */
function ShareRow({ url }: { url: string }) {
  // The check mark replaces the copy icon for 2000 ms, that is two seconds.
  const [isCopied, showCopied] = useFlash(2000)
  const copy = async () => {
    // The result must be awaited: the browser can refuse access to the clipboard, and then neither
    // the check mark nor the success message may appear.
    if (await copyToClipboard(url)) {
      showCopied()
      toast.success('Bağlantı kopyalandı')
    } else toast.error('Bağlantı kopyalanamadı')
  }
  return (
    <div className="flex items-center gap-1 rounded-md bg-sunken pl-3">
      <span className="mr-auto truncate font-mono text-sm" title={url}>
        {url}
      </span>
      <IconButton icon={isCopied ? Check : Copy} label="Bağlantıyı kopyala" onClick={copy} />
      <a
        href={url}
        target="_blank"
        rel="noopener noreferrer"
        title="Bağlantıyı aç"
        aria-label="Bağlantıyı aç"
        className="inline-flex size-8 shrink-0 items-center justify-center rounded-md text-muted hover:text-ink"
      >
        <ExternalLink size={18} aria-hidden />
      </a>
    </div>
  )
}

interface NewCatalogDialogProps {
  /**
   * The store that belongs to the page. Its type is derived from `NO_TEXT`, so store and form
   * can't drift apart in their fields.
   */
  draft: ReturnType<typeof createFormStore<typeof NO_TEXT>>
  /**
   * The page answers this by replacing the draft. Without that, the next dialog would open with
   * the text of the catalogue that was just created.
   */
  onCreated: () => void
  /**
   * Hides the dialog and leaves the draft, so it also serves for cancelling.
   */
  onClose: () => void
}

/**
 * Connects three parts: the form reads and writes the page's draft, its submission runs the write,
 * and the write reports success through `onCreated`. The dialog gets both form and write.
 */
function NewCatalogDialog({ draft, onCreated, onClose }: NewCatalogDialogProps) {
  const create = useWrite({
    // Spaces around the texts are dropped, and a description of spaces is sent as undefined. The
    // key goes along with the creation, so that a repeated request can be recognised as the same
    // one instead of making a second catalogue.
    send: ({ name, description }: typeof NO_TEXT, { idempotencyKey }) =>
      catalogApi.createCatalog({ name: name.trim(), description: description.trim() || undefined }, idempotencyKey),
    about: draft,
    changes: ['store'],
    done: 'Katalog oluşturuldu — paylaşım bağlantısı hazır',
    failed: 'Katalog oluşturulamadı',
    onDone: onCreated,
    onClose,
  })
  // Uses the store of the page in place of one that would vanish with the dialog.
  const form = useForm({
    initialValues: NO_TEXT,
    store: draft,
    // Judges the trimmed name, just as it is sent: "   " is refused. Undefined means that the form
    // may be submitted.
    refuse: ({ name }) => (name.trim() ? undefined : 'Katalog adı zorunludur'),
    onSubmit: create.run,
  })
  return (
    <RecordDialog
      title="Yeni Katalog"
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      noValidate
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Katalog Adı" required>
          <TextInput placeholder="Örn. 2026 Ürün Kataloğu" {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={3} placeholder="Katalog hakkında kısa açıklama" {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
