import { Plus } from 'lucide-react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import toast from 'react-hot-toast'
import { Button } from './Button'
import { FormField } from './FormField'
import { TextInput } from './TextInput'
import { useUnsavedChanges } from './unsavedChanges'

interface EntryFieldProps {
  label: string
  placeholder: string
  /** Gets the text without white space at its ends. Returns the reason if it can't be added: it then stays. */
  onAdd: (text: string) => string | undefined
}

/**
 * A field for the next entry of a list in a form. An entry that wasn't added with Enter or "Ekle" is added when the form is
 * sent. Leaving the field doesn't add it, because the longer list would move the button that is just being pressed.
 */
export function EntryField({ label, placeholder, onAdd }: EntryFieldProps) {
  const [typed, setTyped] = useState('')
  const text = typed.trim()
  useUnsavedChanges(text)
  const add = () => {
    const refusal = text && onAdd(text)
    if (refusal) toast.error(refusal)
    else setTyped('')
  }
  const field = useRef<HTMLInputElement>(null)
  // The form must have the entry before its own handler reads the values.
  const addBeforeSending = useEffectEvent(() => flushSync(add))
  useEffect(() => {
    const sending = new AbortController()
    field.current?.form?.addEventListener('submit', () => addBeforeSending(), sending)
    return () => sending.abort()
  }, [])
  return (
    <div className="flex items-end gap-2">
      <FormField label={label} className="flex-1">
        <TextInput
          ref={field}
          placeholder={placeholder}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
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
  )
}
