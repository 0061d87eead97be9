/*
 * Edits the design's own style sheet as plain text. The text box holds and reports exactly what
 * was typed, cut to `CUSTOM_CSS_MAX_LENGTH`, while the counter beside the title measures the text
 * after `sanitizeCustomCss`, which is also what a save sends. The two lengths can therefore
 * differ.
 */
import { useMemo } from 'react'
import { Panel } from '@/ui/Panel'
import { TextArea } from '@/ui/TextInput'
import { sanitizeCustomCss } from '../customCss'
import { CUSTOM_CSS_MAX_LENGTH } from '../storedTemplate'
import type { SectionProps } from './useTemplateDraft'

const EXAMPLE = `.mc-item { box-shadow: 0 4px 12px rgba(0,0,0,.08); }
.mc-cat-name { letter-spacing: .5px; }`

export function CssSection({ config: { advancedCss }, onChange }: SectionProps) {
  // Memoized on the text because the section also renders when other parts of the design change,
  // such as at each step of a dragged slider, and the style sheet would be sanitized anew each
  // time.
  const storedLength = useMemo(() => sanitizeCustomCss(advancedCss).length, [advancedCss])
  return (
    <Panel
      title="Gelişmiş CSS"
      actions={
        <span className="text-faint text-sm tabular-nums">
          {storedLength} / {CUSTOM_CSS_MAX_LENGTH}
        </span>
      }
    >
      <p className="mb-3 text-faint text-sm">
        CSS otomatik olarak temizlenir ve <code>#menu-custom-root</code> altına scope'lanır. Tehlikeli ifadeler (script,
        @import, javascript: vb.) kaldırılır. Güvenlik gereği <code>:has()</code>, <code>:is()</code>,{' '}
        <code>:where()</code> ve girdi değerine bakan seçiciler kullanılamaz; <code>url()</code> yalnızca işletmenize
        yüklediğiniz görselleri gösterebilir.
      </p>
      <TextArea
        aria-label="Gelişmiş CSS"
        rows={8}
        spellCheck={false}
        className="font-mono text-sm"
        placeholder={EXAMPLE}
        value={advancedCss}
        onChange={event => onChange({ advancedCss: event.target.value.slice(0, CUSTOM_CSS_MAX_LENGTH) })}
      />
    </Panel>
  )
}
