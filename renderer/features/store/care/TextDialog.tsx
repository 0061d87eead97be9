import { type ReactNode, useState } from 'react'
import { RecordDialog, type RecordDialogProps } from '@/ui/RecordDialog'
import { useEdits } from '@/ui/useWorkingCopy'
import { CareText } from './CareText'

interface TextDialogProps
  extends Pick<
    RecordDialogProps,
    'title' | 'submitLabel' | 'submitLook' | 'savingLabel' | 'save' | 'canSubmit' | 'onClose'
  > {
  /** Explains what sending the text does. */
  intro?: string
  /** The message that the text answers. */
  about: ReactNode
  field: { label: string; max: number; hint: string; placeholder: string; rows?: number; required?: boolean }
  /** The text as it is stored now, if the dialog edits one. */
  stored?: string
  /** Why the trimmed text can't be sent. */
  refuse?: (text: string) => string | undefined
  onSubmit: (text: string) => void
  /** Below the text. */
  children?: ReactNode
}

/** Asks for a short text to a shopper, or about one. */
export function TextDialog({
  intro,
  about,
  field,
  stored = '',
  refuse,
  onSubmit,
  children,
  ...dialog
}: TextDialogProps) {
  const { values, change, edits, noteTry } = useEdits({ text: stored })
  const { text } = values
  const [wasSent, setSent] = useState(false)
  const refusal = refuse?.(text.trim())
  const submit = () => {
    setSent(true)
    if (refusal) return
    noteTry(edits)
    onSubmit(text.trim())
  }
  return (
    <RecordDialog size="lg" cancelLabel="Vazgeç" noValidate onSubmit={submit} {...dialog}>
      <div className="space-y-4">
        {intro && <p>{intro}</p>}
        <div className="rounded-md bg-sunken px-4 py-3 wrap-anywhere">{about}</div>
        <CareText
          {...field}
          value={text}
          stored={stored}
          onChange={typed => change({ text: typed })}
          error={wasSent ? refusal : undefined}
        />
        {children}
      </div>
    </RecordDialog>
  )
}
