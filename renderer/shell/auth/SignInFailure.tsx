import { CircleAlert } from 'lucide-react'
import { useState } from 'react'
import { loadConnectionSettings } from '@/services/connection'
import { Modal } from '@/ui/Modal'
import { linkStyle } from './AuthFrame'
import { ServerForm } from './ServerForm'

interface SignInFailureProps {
  text: string
  /** The business's own server gave no answer: its address may have changed. */
  isServerSilent: boolean
}

export const SignInFailure = ({ text, isServerSilent }: SignInFailureProps) => (
  <div role="alert" className="mt-5 flex gap-3 rounded-md bg-red-soft p-3 text-red-ink">
    <CircleAlert className="size-5 shrink-0" aria-hidden />
    <div>
      <p className="font-medium">Giriş Başarısız</p>
      <p className="text-sm">{text}</p>
      {isServerSilent && <ServerChoice />}
    </div>
  </div>
)

/** Nobody could sign in any more if the server's address could be changed only from within. */
function ServerChoice() {
  const [saved, setSaved] = useState(loadConnectionSettings)
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <button type="button" className={`mt-1 text-sm ${linkStyle}`} onClick={() => setOpen(true)}>
        Ağ Ayarları
      </button>
      <Modal isOpen={isOpen} size="2xl" title="Ağ Ayarları" onClose={() => setOpen(false)}>
        <ServerForm
          saved={saved}
          onSaved={settings => {
            setSaved(settings)
            setOpen(false)
          }}
        />
      </Modal>
    </>
  )
}
