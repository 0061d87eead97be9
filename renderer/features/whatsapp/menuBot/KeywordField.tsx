/*
 * Shows the trigger keywords and lets the user add or remove them. The list belongs to the parent:
 * typed text goes through `addKeywords`, and each change hands a whole new array to `onChange`.
 */
import { X } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { EntryField } from '@/ui/EntryField'
import { addKeywords } from './keywords'

interface KeywordFieldProps {
  keywords: readonly string[]
  onChange: (keywords: string[]) => void
}

/** The words in a message that make the bot answer. */
export const KeywordField = ({ keywords, onChange }: KeywordFieldProps) => (
  <div>
    <EntryField
      label="Tetikleyici Kelimeler"
      placeholder="örn: menü, sipariş, merhaba"
      onAdd={typed => {
        const result = addKeywords(keywords, typed)
        // A refusal goes back to the entry field as text and leaves the list alone. Words typed
        // together are accepted or refused together: with 29 keywords, two new ones make 31, over
        // the limit of 30, so neither is added.
        if ('refusal' in result) return result.refusal
        onChange(result.keywords)
      }}
    />
    <ul className="mt-2 flex flex-wrap gap-2">
      {keywords.map(keyword => (
        <li key={keyword} className="inline-flex items-center rounded-full bg-sunken pl-3 text-sm">
          {keyword}
          <IconButton icon={X} label="Kaldır" onClick={() => onChange(keywords.filter(other => other !== keyword))} />
        </li>
      ))}
    </ul>
    <p className="mt-1 text-faint text-sm">
      Gelen mesajın içinde bu kelimelerden biri geçerse bot menüyü gönderir. Liste boşsa yalnızca sohbetin ilk mesajında
      tetiklenir.
    </p>
  </div>
)
