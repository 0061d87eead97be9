import { useState } from 'react'
import { useIsOwner } from '@/services/session'
import { Modal } from '@/ui/Modal'
import { type EditedRule, LoyaltySettingsPanel } from './LoyaltySettingsPanel'

/** The loyalty programme's dialog on the settings page. */
export function LoyaltySettingsModal({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const canEdit = useIsOwner()
  const [edited, setEdited] = useState<EditedRule>(null)
  const close = () => {
    setEdited(null)
    onClose()
  }
  return (
    // Escape and a click beside the dialog don't throw away a rule that is being typed.
    <Modal isOpen={isOpen} title="Müşteri Sadakat Programı" size="3xl" onClose={close}>
      <LoyaltySettingsPanel canEdit={canEdit} edited={edited} onEdit={setEdited} />
    </Modal>
  )
}
