import { FileUp } from 'lucide-react'
import type { FormEvent } from 'react'
import toast from 'react-hot-toast'
import { Button, buttonClass } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { DialogActions } from '@/ui/Modal'
import { SentFields } from '@/ui/SentFields'
import { TextInput } from '@/ui/TextInput'
import { readTextFile } from '@/utils/files'

/** An address or a file, never both. */
export interface TypedFeedSource {
  feedUrl: string
  fileName: string
  fileContent: string
}

interface FeedSourceFormProps {
  source: TypedFeedSource
  onChange: (source: TypedFeedSource) => void
  isAnalyzing: boolean
  onAnalyze: () => void
}

export function FeedSourceForm({ source, onChange, isAnalyzing, onAnalyze }: FeedSourceFormProps) {
  const read = async (file: File) => {
    const fileContent = await readTextFile(file)
    if (fileContent !== undefined) onChange({ feedUrl: '', fileName: file.name, fileContent })
  }
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (source.feedUrl.trim() || source.fileContent) onAnalyze()
    else toast.error('Feed URL girin veya bir dosya yükleyin.')
  }
  return (
    <form noValidate onSubmit={submit}>
      <SentFields isSending={isAnalyzing} className="min-w-0 space-y-4">
        <FormField label="Feed URL">
          <TextInput
            type="url"
            placeholder="https://www.ornek.com/urunler.xml"
            value={source.feedUrl}
            onChange={event => onChange({ feedUrl: event.target.value, fileName: '', fileContent: '' })}
          />
        </FormField>
        <p className="text-center text-faint">veya</p>
        <div>
          <p className="mb-1 font-medium text-sm">Dosya Yükle (.xml)</p>
          <label
            className={`${buttonClass({ look: 'secondary' })} w-full cursor-pointer focus-within:outline-2 focus-within:outline-focus has-disabled:cursor-not-allowed has-disabled:opacity-60`}
          >
            <FileUp size={16} aria-hidden />
            {source.fileName || 'XML dosyası seç'}
            <FileInput accept=".xml,text/xml,application/xml" onChoose={([file]) => file && read(file)} />
          </label>
        </div>
        <p className="text-faint text-sm">
          Yalnızca feed'in başındaki örnek (kök + ilk birkaç ürün) AI'ya gönderilir. Büyük dosyalar tamamen yüklenmez.
        </p>
      </SentFields>
      <DialogActions>
        <Button type="submit" busy={isAnalyzing && 'Analiz ediliyor...'}>
          Analiz Et
        </Button>
      </DialogActions>
    </form>
  )
}
