import { useState } from 'react'
import { Spinner } from '@/ui/Spinner'
import { useNow } from '@/ui/useNow'

/** `from` is in seconds of waiting. The first entry that fits is shown, so the longest wait must come first. */
const STEPS = [
  { from: 75, text: 'Menü hâlâ okunuyor — büyük ya da çok sayfalı menülerde birkaç dakika sürebilir.' },
  { from: 45, text: 'Yapay zekâ menüyü okuyor… yoğunluk varsa yedek modele geçiliyor.' },
  { from: 20, text: 'Yapay zekâ menüyü okuyor…' },
  { from: 0, text: 'Menü okunuyor…' },
]

const formatMinutesSeconds = (seconds: number) => `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`

/** How long the server has been reading. */
export function ScanProgress() {
  const [startedAt] = useState(Date.now)
  const seconds = Math.max(0, Math.floor((useNow(1000).getTime() - startedAt) / 1000))
  return (
    <div className="flex items-start gap-3 rounded-md bg-accent-soft px-4 py-3 text-accent-ink">
      <Spinner size="sm" />
      <div>
        <p role="status">{STEPS.find(({ from }) => seconds >= from)?.text}</p>
        <p className="text-sm tabular-nums">
          {formatMinutesSeconds(seconds)} · Bu işlem 1-2 dakika sürebilir, lütfen pencereyi kapatmayın.
        </p>
      </div>
    </div>
  )
}
