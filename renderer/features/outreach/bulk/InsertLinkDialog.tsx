/*
 * Asks for a web address and, for e-mails, a link text, and hands both to the caller through
 * onInsert. The address is checked on submit, and its error appears after the first try and then
 * follows each keystroke. The props type and the text field are shared with the dialog for chat
 * links.
 */
import { useState } from 'react'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { isWebUrl } from '@/utils/webLinks'

export interface InsertDialogProps {
  /** True for e-mails, in which a link has a text of its own. */
  isHtml: boolean
  onClose: () => void
  /**
   * For SMS the text field isn't shown, so text arrives in its initial state. The handler is also
   * the place that closes the dialog after an insertion, as MessageCard does.
   */
  onInsert: (url: string, text: string) => void
}

export function InsertLinkDialog({ isHtml, onClose, onInsert }: InsertDialogProps) {
  const [url, setUrl] = useState('')
  const [text, setText] = useState('')
  // Holds the error back while the address is typed for the first time, when a beginning such as
  // "htt" is not yet valid.
  const [wasTried, setTried] = useState(false)
  return (
    <RecordDialog
      title="Bağlantı Ekle"
      size="md"
      submitLabel="Ekle"
      cancelLabel="Vazgeç"
      onClose={onClose}
      onSubmit={() => {
        // Set before the check, so a refused address renders its error. Setting it again on later
        // tries changes nothing.
        setTried(true)
        // The address is passed on as typed; MessageCard trims it for SMS.
        if (isWebUrl(url)) onInsert(url, text)
      }}
    >
      <div className="space-y-4">
        <FormField
          label="Bağlantı adresi (URL)"
          hint={
            isHtml
              ? 'Bağlantı, imlecin bulunduğu yere tıklanabilir bir HTML bağlantısı olarak eklenir.'
              : 'Adres, imlecin bulunduğu yere eklenir. https:// bağlantıları telefonlarda tıklanabilir görünür; bağlantı karakter sayısına dahildir.'
          }
          error={
            wasTried && !isWebUrl(url)
              ? 'Geçerli bir http:// veya https:// adresi girin (boşluk ve tırnak içeremez).'
              : undefined
          }
        >
          <TextInput placeholder="https://" value={url} onChange={event => setUrl(event.target.value)} />
        </FormField>
        {isHtml && <LinkTextField value={text} onChange={setText} />}
      </div>
    </RecordDialog>
  )
}

export const LinkTextField = ({ value, onChange }: { value: string; onChange: (text: string) => void }) => (
  <FormField label="Bağlantı metni (opsiyonel)">
    <TextInput
      placeholder="Boş bırakılırsa adresin kendisi gösterilir"
      value={value}
      onChange={event => onChange(event.target.value)}
    />
  </FormField>
)
