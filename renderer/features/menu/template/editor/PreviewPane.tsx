/*
 * Renders the design being edited as a complete HTML document inside a frame, with the times of
 * the stored draft and of the published version around it. The design reaches the document after a
 * short delay, while a change of the menu or the name rebuilds it at once.
 */
import { useMemo } from 'react'
import type { MenuCustomTemplateState } from '@/services/api/menuSite'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { formatTime } from '@/utils/dates'
import { buildCustomTemplatePreviewHtml, type CustomTemplatePreviewInput } from '../previewHtml'
import { heroPictureUrl } from './HeroSection'

interface PreviewPaneProps
  extends Pick<CustomTemplatePreviewInput, 'config' | 'salonName'>,
    Partial<Pick<CustomTemplatePreviewInput, 'categories' | 'items'>> {
  /**
   * Used only for the status lines; the picture of the menu comes from `config`.
   */
  state: MenuCustomTemplateState
}

/**
 * One shared array for menus that aren't loaded yet. A literal `[]` as the default would be a new
 * array at each render and make `useMemo` build the document again each time.
 */
const NOTHING: never[] = []
/** Each change reloads the whole preview. Without a delay it would flicker while a slider is dragged. */
const PREVIEW_DELAY_MS = 150

const formatTemplateTime = (iso: string) => formatTime(iso, 'dd.MM HH:mm')

export function PreviewPane({ state, config, categories = NOTHING, items = NOTHING, salonName }: PreviewPaneProps) {
  const shown = useDebouncedValue(config, PREVIEW_DELAY_MS)
  // Must depend on `shown` and not on `config`, or the delay would have no effect.
  const html = useMemo(
    () =>
      buildCustomTemplatePreviewHtml({
        config: shown,
        categories,
        items,
        salonName,
        heroImageUrl: heroPictureUrl(shown.hero),
      }),
    [shown, categories, items, salonName],
  )
  const { isActive, draft, published } = state
  return (
    <section aria-label="Canlı Önizleme" className="sticky top-0">
      <div className="mb-2 flex items-baseline justify-between gap-2">
        <h2 className="font-semibold text-lg">Canlı Önizleme</h2>
        {draft?.updatedAt && <p className="text-faint text-sm">Taslak: {formatTemplateTime(draft.updatedAt)}</p>}
      </div>
      <iframe
        title="Canlı Önizleme"
        sandbox=""
        srcDoc={html}
        className="mx-auto aspect-[9/16] max-h-[78vh] max-w-full rounded-lg border border-line-strong bg-surface"
      />
      {isActive && published?.publishedAt && (
        <p className="mt-2 text-center text-green-ink text-sm">Yayında · {formatTemplateTime(published.publishedAt)}</p>
      )}
    </section>
  )
}
