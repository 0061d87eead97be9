import { useState } from 'react'
import { toast } from 'react-hot-toast'
import type { MarketplaceFeeAck } from '@/services/api/menuOrdering'
import { FeeDisclosureDialog } from './FeeDisclosureDialog'
import { FEE_ACK_REQUIRED_TEXT, feeAckSaveMode } from './feeDisclosure'

/** What waits until the fees are accepted. It gets the text's version when its own save has to bring it. */
type Then = (version?: string) => void

type Opened = { mode: 'view' | 'accept' } | { mode: 'confirm'; before: 'tick' | 'save'; then: Then }

/** Card payments are switched on, and stay on, only for who has accepted the platform's fees. */
export function useFeeConsent(ack: MarketplaceFeeAck | null | undefined) {
  /** Read and confirmed on this screen, but not saved yet. */
  const [confirmedVersion, confirm] = useState<string>()
  const [opened, open] = useState<Opened | null>(null)
  return {
    confirmedVersion,
    forget: () => confirm(undefined),
    show: (mode: 'view' | 'accept') => open({ mode }),
    /** Goes on at once where nothing is to be accepted. */
    ask(before: 'tick' | 'save', willBeOnline: boolean, then: Then) {
      const mode = feeAckSaveMode(ack, willBeOnline, confirmedVersion)
      if (mode === 'needs-ack') open({ mode: 'confirm', before, then })
      else then(mode === 'include-version' ? confirmedVersion : undefined)
    },
    /** The server knows a newer text, or of no consent. */
    askAgain(then: Then) {
      confirm(undefined)
      open({ mode: 'confirm', before: 'save', then })
    },
    dialog: opened && (
      <FeeDisclosureDialog
        mode={opened.mode}
        onConfirmed={version => {
          confirm(version)
          open(null)
          if (opened.mode === 'confirm') opened.then(version)
        }}
        onAccepted={() => confirm(undefined)}
        onClose={() => {
          if (opened.mode === 'confirm' && opened.before === 'save') toast.error(FEE_ACK_REQUIRED_TEXT)
          open(null)
        }}
      />
    ),
  }
}
