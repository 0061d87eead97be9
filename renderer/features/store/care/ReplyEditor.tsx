import { useState } from 'react'
import { Button } from '@/ui/Button'
import { useEdits } from '@/ui/useWorkingCopy'
import type { useWrite } from '@/ui/useWrite'
import { CareText } from './CareText'
import { CARE_LIMITS } from './careTexts'

interface ReplyEditorProps {
  /** The published reply. */
  reply?: string | null
  placeholder: string
  save: Pick<ReturnType<typeof useWrite>, 'isPending'>
  onSave: (reply: string) => void
  onClose: () => void
}

/** The business's public answer to a review. A failed save leaves it open with its text. */
export function ReplyEditor({ reply, placeholder, save, onSave, onClose }: ReplyEditorProps) {
  const before = reply?.trim() ?? ''
  const { values, change } = useEdits({ text: before })
  const { text } = values
  const [wasSent, setSent] = useState(false)
  const isEmpty = text.trim() === ''
  const submit = () => {
    setSent(true)
    if (!isEmpty) onSave(text.trim())
  }
  return (
    <div className="mt-3 space-y-3">
      <CareText
        label={before ? 'Yanıtı düzenle' : 'Yanıtınız'}
        autoFocus
        rows={3}
        max={CARE_LIMITS.reply}
        value={text}
        stored={before}
        onChange={typed => change({ text: typed })}
        error={wasSent && isEmpty ? 'Yanıt boş bırakılamaz.' : undefined}
        hint="Düz metin; herkese açık yayınlanır."
        placeholder={placeholder}
        disabled={save.isPending}
      />
      <div className="flex justify-end gap-2">
        <Button look="secondary" disabled={save.isPending} onClick={onClose}>
          Vazgeç
        </Button>
        <Button busy={save.isPending && 'Kaydediliyor...'} onClick={submit}>
          {before ? 'Yanıtı Güncelle' : 'Yanıtı Yayınla'}
        </Button>
      </div>
    </div>
  )
}
