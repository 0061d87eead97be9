/*
 * Turns a pasted table into draft lines for the request form. The text and the list of all
 * products go through `importPastedLines`; its lines go to `onAdd`, and what it reports as spoiled
 * becomes a warning. The form is held back while this runs, and the text is given up only after
 * success or a cancel.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { allProductsQuery } from '@/services/api/products'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { useClosingForm } from '@/ui/SentFields'
import { TextArea } from '@/ui/TextInput'
import { showApiErrorToast } from '@/utils/apiErrors'
import { importPastedLines, type RequestDraftLine, spoiledNumbersText } from './pastedLines'

interface PastePanelProps {
  /** While the panel is closed, it keeps its text. */
  isOpen: boolean
  /**
   * Called at most once per import, and not with an empty list.
   */
  onAdd: (lines: readonly RequestDraftLine[]) => void
  onClose: () => void
}

/** Adds lines that the user copied from a spreadsheet to a request. */
export function PastePanel({ isOpen, onAdd, onClose }: PastePanelProps) {
  const [text, setText] = useState('')
  const [isReading, setReading] = useState(false)
  const queryClient = useQueryClient()
  // The request must not be saved without the lines that are being read.
  useClosingForm(isReading)
  // Used for cancelling and after a successful import, the two cases in which the text is no
  // longer needed. After an error it stays for another try.
  const end = () => {
    setText('')
    onClose()
  }
  const read = async () => {
    if (!text.trim()) return
    setReading(true)
    try {
      // `fetchQuery` may answer from the cache and throws when loading fails, which leads to the
      // error toast below.
      const { lines, spoiled } = importPastedLines(text, await queryClient.fetchQuery(allProductsQuery()))
      if (spoiled.length > 0) toast(spoiledNumbersText(spoiled), { icon: '⚠️', duration: 10_000 })
      // Returning here leaves the panel open with its text, and `finally` still ends the busy
      // state.
      if (lines.length === 0) return toast.error('İçe aktarılacak geçerli satır bulunamadı.')
      onAdd(lines)
      toast.success(`${lines.length} kalem eklendi`)
      end()
    } catch (error) {
      showApiErrorToast(error, 'Ürünler yüklenemedi')
    } finally {
      setReading(false)
    }
  }
  // Comes after the hooks, which React needs in the same order on every render. The component
  // stays mounted, so its state outlives closing.
  if (!isOpen) return null
  return (
    <section className="mb-4 rounded-md border border-line bg-sunken p-4">
      <FormField label="Tablo" hint="Tab ile ayrılmış veri yapıştırın. Sütunlar: Ürün Adı, Miktar, Birim, Açıklama">
        <TextArea
          rows={5}
          className="font-mono"
          placeholder={'Ürün Adı\tMiktar\tBirim\tAçıklama'}
          value={text}
          onChange={event => setText(event.target.value)}
        />
      </FormField>
      <div className="mt-3 flex justify-end gap-3">
        <Button look="secondary" size="sm" onClick={end}>
          İptal
        </Button>
        <Button size="sm" busy={isReading && 'Aktarılıyor...'} onClick={read}>
          İçe Aktar
        </Button>
      </div>
    </section>
  )
}
