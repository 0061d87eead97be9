import { useIsOwner } from '@/services/session'
import { Modal } from '@/ui/Modal'
import { LoyaltySettingsPanel } from './LoyaltySettingsPanel'

/** The programme's dialog on the settings page. */
export const LoyaltySettingsModal = ({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) => (
  <Modal isOpen={isOpen} title="Müşteri Sadakat Programı" size="3xl" dismissible={false} onClose={onClose}>
    <LoyaltySettingsPanel canEdit={useIsOwner()} />
  </Modal>
)
