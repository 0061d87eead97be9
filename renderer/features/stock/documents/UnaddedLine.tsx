import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import type { lineEntry } from './LineEntry'

export const unaddedText = (product = 'Seçilen ürün') =>
  `${product} henüz fişe eklenmedi. Satırı ekleyin veya temizleyin, sonra kaydedin.`

interface UnaddedLineProps {
  text: string
  entry: ReturnType<typeof lineEntry>
}

/** Nothing is saved while a line stands in its fields: whoever forgot to add it would miss it in stock and balance. */
export const UnaddedLine = ({ text, entry }: UnaddedLineProps) => (
  <Notice tone="amber" role="alert" className="flex flex-wrap items-center gap-3">
    <p className="mr-auto wrap-anywhere">{text}</p>
    <Button look="secondary" onClick={entry.clear}>
      Satırı Temizle
    </Button>
    <Button disabled={!entry.canAdd} onClick={entry.add}>
      Satırı Ekle
    </Button>
  </Notice>
)
