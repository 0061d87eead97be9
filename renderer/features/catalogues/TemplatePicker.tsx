/*
 * Shows the templates beside a live preview of the public page and reports the chosen one to the
 * parent, which does the saving. Two keys drive the display: `savedKey` from the parent is what
 * the catalogue uses, `shownKey` is what the preview shows. A click moves `shownKey` at once, and
 * the two agree again when the parent passes the new saved key. The preview address is built from
 * `shownKey` and, if the user asks for real content, the share link.
 */
import { CircleCheck } from 'lucide-react'
import { useState } from 'react'
import { CATALOG_TEMPLATES } from '@/services/enums/catalogues'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { ToneBadge } from '@/ui/ToneBadge'
import { catalogPreviewUrl, templateOf } from './templates'

interface TemplatePickerProps {
  /** Template that the catalogue uses now. */
  savedKey: string
  /**
   * Without a link the button for real content is hidden and the preview stays on sample data.
   */
  shareUrl?: string | null
  /**
   * Locks the template buttons during a save, so a second choice can't be sent while the first is
   * under way.
   */
  isSaving: boolean
  onSelect: (key: string) => void
  onClose: () => void
}

/** Chooses the template of the public catalogue page. A click on a template saves it at once. */
export function TemplatePicker({ savedKey, shareUrl, isSaving, onSelect, onClose }: TemplatePickerProps) {
  // `savedKey` is only the starting value here; later changes of the prop don't move the preview.
  const [shownKey, setShownKey] = useState(savedKey)
  // False previews sample content, true the catalogue behind the share link.
  const [isReal, setReal] = useState(false)
  // Clicking the saved template only brings its preview back and sends nothing. If a save doesn't
  // go through, `shownKey` and `savedKey` stay different, and the button above the preview then
  // offers to send the same choice again.
  const choose = (key: string) => {
    setShownKey(key)
    if (key !== savedKey) onSelect(key)
  }
  // A key that isn't in the list borrows the first template's label so that the heading isn't
  // blank. Only the label falls back: the preview address still carries `shownKey`.
  const { label } = templateOf(shownKey) ?? CATALOG_TEMPLATES[0]
  return (
    <Modal title="Katalog Şablonu Seç" size="6xl" onClose={onClose}>
      <p className="mb-4 text-muted">
        Müşterilerinizin gördüğü katalog sayfasının görünümünü seçin. Önizlemede tüm içerik seçtiğiniz şablona göre
        yeniden çizilir. Seçiminiz anında kaydedilir.
      </p>
      <div className="grid gap-6 cw-sm:grid-cols-[20rem_1fr]">
        <ul className="grid max-h-[60vh] grid-cols-2 content-start gap-3 overflow-y-auto p-1">
          {CATALOG_TEMPLATES.map(template => (
            <li key={template.key}>
              <button
                type="button"
                aria-pressed={template.key === shownKey}
                disabled={isSaving}
                className={`h-full w-full overflow-hidden rounded-lg border text-left disabled:opacity-60 ${template.key === shownKey ? 'border-accent outline-2 outline-accent' : template.key === savedKey ? 'border-green' : 'border-line hover:border-line-strong'}`}
                onClick={() => choose(template.key)}
              >
                <span
                  className="flex items-center justify-between gap-1 p-3 font-medium text-on-tone text-sm"
                  style={{ backgroundImage: `linear-gradient(to bottom right, ${template.colors.join(', ')})` }}
                >
                  <span className="rounded-sm bg-black/50 px-1">{template.label}</span>
                  {template.key === savedKey && <CircleCheck size={16} aria-label="Seçili" />}
                </span>
                <span className="block p-3 text-muted text-xs">{template.description}</span>
              </button>
            </li>
          ))}
        </ul>
        <section className="min-w-0">
          <div className="mb-2 flex flex-wrap items-center gap-3">
            <h3 className="font-medium">Canlı Önizleme — {label}</h3>
            {shareUrl && (
              <Button
                look="secondary"
                size="sm"
                title={isReal ? 'Örnek veriye dön' : 'Gerçek katalog içeriğiyle önizle'}
                onClick={() => setReal(!isReal)}
              >
                {isReal ? 'Örnek veri' : 'Gerçek içerik'}
              </Button>
            )}
            <span className="ml-auto">
              {shownKey === savedKey ? (
                <ToneBadge tone="green">Seçili</ToneBadge>
              ) : (
                <Button size="sm" busy={isSaving && 'Kaydediliyor...'} onClick={() => onSelect(shownKey)}>
                  Bu Şablonu Seç
                </Button>
              )}
            </span>
          </div>
          <Preview title={`${label} önizleme`} url={catalogPreviewUrl(shownKey, isReal ? shareUrl : undefined)} />
        </section>
      </div>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * Covers the frame with a loading state until its page has loaded. The address is also the frame's
 * key, so a new address gets a new iframe instead of navigating the old one.
 */
function Preview({ title, url }: { title: string; url: string }) {
  // Holds the address that finished loading, not a flag. When `url` changes the two differ in that
  // same render, so the cover returns at once with no effect to reset it.
  const [loadedUrl, setLoadedUrl] = useState<string>()
  return (
    <div className="relative h-[55vh] overflow-hidden rounded-lg border border-line">
      <iframe key={url} title={title} src={url} className="size-full" onLoad={() => setLoadedUrl(url)} />
      {loadedUrl !== url && (
        <div className="absolute inset-0 bg-surface">
          <LoadingState message="Önizleme yükleniyor..." />
        </div>
      )}
    </div>
  )
}
