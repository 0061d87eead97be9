import { TriangleAlert } from 'lucide-react'
import type { PreviewLine } from './reversal'

const TONES = {
  normal: 'text-muted',
  amber: 'rounded-md bg-amber-soft px-2 text-amber-ink',
  red: 'rounded-md bg-red-soft px-2 font-bold text-red-ink',
}

/** The payments that a reversal will undo. */
export const PreviewLines = ({ lines }: { lines: readonly PreviewLine[] }) =>
  lines.length === 0 ? (
    <p className="text-faint">Geri alınacak tahsilat kaydı bulunamadı.</p>
  ) : (
    <ul className="space-y-1">
      {lines.map(({ text, tone }, index) => (
        <li key={`${text}-${index}`} className={`flex items-center gap-2 ${TONES[tone]}`}>
          {tone !== 'normal' && <TriangleAlert size={14} aria-hidden className="shrink-0" />}
          {text}
        </li>
      ))}
    </ul>
  )
