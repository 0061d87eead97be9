import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import type { lineEntry } from './LineEntry'

export const unaddedText = (product = 'Girilen satır') =>
  `${product} henüz fişe eklenmedi. Satırı ekleyin veya temizleyin, sonra kaydedin.`

interface UnaddedLineProps {
  text: string
  entry: ReturnType<typeof lineEntry>
}

/**
 * Warns of a line that was entered but not added. It must be added or cleared before the document can be saved: a
 * forgotten line would be missing in stock and balance.
 */
export const UnaddedLine = ({ text, entry }: UnaddedLineProps) => (
  <Notice tone="amber" role="alert" className="flex flex-wrap items-center gap-3">
    <p className="mr-auto wrap-anywhere">{text}</p>
    <Button look="secondary" onClick={entry.clear}>
      Satırı Temizle
    </Button>
    <Button data-sends disabled={!entry.canAdd} onClick={entry.add}>
      Satırı Ekle
    </Button>
  </Notice>
)
