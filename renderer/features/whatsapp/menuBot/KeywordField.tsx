import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { Button, IconButton } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { addKeywords } from './keywords'

interface KeywordFieldProps {
  keywords: readonly string[]
  onChange: (keywords: string[]) => void
}

/** The words in a message that make the bot answer. */
export function KeywordField({ keywords, onChange }: KeywordFieldProps) {
  const [typed, setTyped] = useState('')
  const add = () => {
    if (!typed.trim()) return
    const result = addKeywords(keywords, typed)
    if ('refusal' in result) return toast.error(result.refusal)
    onChange(result.keywords)
    setTyped('')
  }
  return (
    <div>
      <div className="flex items-end gap-2">
        <FormField label="Tetikleyici Kelimeler" className="flex-1">
          <TextInput
            placeholder="örn: menü, sipariş, merhaba"
            value={typed}
            onChange={event => setTyped(event.target.value)}
            onKeyDown={event => {
              if (event.key !== 'Enter') return
              event.preventDefault()
              add()
            }}
          />
        </FormField>
        <Button look="secondary" icon={Plus} onClick={add}>
          Ekle
        </Button>
      </div>
      <ul className="mt-2 flex flex-wrap gap-2">
        {keywords.map(keyword => (
          <li key={keyword} className="inline-flex items-center rounded-full bg-sunken pl-3 text-sm">
            {keyword}
            <IconButton icon={X} label="Kaldır" onClick={() => onChange(keywords.filter(other => other !== keyword))} />
          </li>
        ))}
      </ul>
      <p className="mt-1 text-faint text-sm">
        Gelen mesajın içinde bu kelimelerden biri geçerse bot menüyü gönderir. Liste boşsa yalnızca sohbetin ilk
        mesajında tetiklenir.
      </p>
    </div>
  )
}
