/*
 * Shows the given sections as headed grids of buttons and opens a tile's page in the workspace on
 * a click. It does no filtering itself; the search text only decides which message appears when no
 * section is left.
 */
import type { ModeSection } from '@/shell/modes/tiles'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'

interface ModeMenuFallbackProps {
  /** Already filtered by the menu's search. */
  sections: readonly ModeSection[]
  search: string
}

/** Large tiles for everything that the mode offers, where a mode has no dashboard of its own. */
export function ModeMenuFallback({ sections, search }: ModeMenuFallbackProps) {
  const openPage = useWorkspaceNavigate()
  // Without the trim, a search of blanks would count as a search. With it, three spaces become an
  // empty text, and the message is the one about missing modules instead of one quoting blanks.
  const wanted = search.trim()
  if (sections.length === 0)
    return (
      <p className="py-8 text-center text-muted">
        {wanted
          ? `"${wanted}" ile eşleşen menü bulunamadı.`
          : 'Bu moda ait erişebileceğiniz bir modül bulunmuyor. Modül ayarlarını kontrol edin.'}
      </p>
    )
  // Section titles serve as React keys, so they must differ from one another, as must the paths
  // within a section. The headings are capitalised by Turkish rules, where "i" becomes "İ"; the
  // general rules would make it "I".
  return (
    <div className="flex flex-col gap-6">
      {sections.map(({ title, tiles }) => (
        <section key={title}>
          <h2 className="mb-3 flex items-center gap-3 font-semibold text-pink-ink text-xs tracking-widest">
            {title.toLocaleUpperCase('tr')}
            <span className="h-px flex-1 bg-line" aria-hidden />
          </h2>
          <div className="grid grid-cols-2 gap-3 cw-sm:grid-cols-3 cw-lg:grid-cols-4 cw-2xl:grid-cols-5">
            {tiles.map(({ to, label, icon: Icon }) => (
              <button
                key={to}
                type="button"
                className="flex min-h-28 flex-col items-center justify-center gap-2 rounded-lg border border-line bg-surface p-3 text-center hover:border-line-strong hover:bg-accent-soft"
                onClick={() => openPage(to)}
              >
                <span className="flex size-11 items-center justify-center rounded-md bg-sunken">
                  <Icon size={24} aria-hidden />
                </span>
                {label}
              </button>
            ))}
          </div>
        </section>
      ))}
    </div>
  )
}
