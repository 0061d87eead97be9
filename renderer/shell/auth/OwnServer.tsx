import { useState } from 'react'
import { buildApiBaseUrl, loadConnectionSettings } from '@/services/connection'
import { Modal } from '@/ui/Modal'
import { linkStyle } from './AuthFrame'
import { ServerForm } from './ServerForm'

/**
 * Shows to which server the password goes, unless it is the cloud: anyone at the counter could have changed the
 * address. It can be corrected here, because no user could sign in any more after the server has moved.
 */
export function OwnServer() {
  const [saved, setSaved] = useState(loadConnectionSettings)
  const [isOpen, setOpen] = useState(false)
  if (saved.mode === 'cloud') return null
  return (
    <div className="mt-5 flex items-center justify-between gap-3 rounded-md border border-line px-4 py-3 text-sm">
      <p>
        <span className="text-muted">Aktif sunucu</span>
        <span className="block font-medium wrap-anywhere">{buildApiBaseUrl(saved)}</span>
      </p>
      <button type="button" className={`shrink-0 ${linkStyle}`} onClick={() => setOpen(true)}>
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
    </div>
  )
}
