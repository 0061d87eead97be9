import { useState } from 'react'
import { toast } from 'react-hot-toast'
import type { MarketplaceFeeAck } from '@/services/api/menuOrdering'
import { FeeDisclosureDialog } from './FeeDisclosureDialog'
import { FEE_ACK_REQUIRED_TEXT, feeAckSaveMode } from './feeDisclosure'

/** Runs once the fees are accepted. Gets the accepted version if its own save has to send it. */
type Continuation = (version?: string) => void

type Opened = { mode: 'view' | 'accept' } | { mode: 'confirm'; before: 'tick' | 'save'; proceed: Continuation }

/** Card payments can only be switched on, and stay on, if the owner has accepted the platform's fees. */
export function useFeeConsent(ack: MarketplaceFeeAck | null | undefined) {
  /** The version that was confirmed on this screen, but isn't saved yet. */
  const [confirmedVersion, confirm] = useState<string>()
  const [opened, open] = useState<Opened | null>(null)
  return {
    confirmedVersion,
    forget: () => confirm(undefined),
    show: (mode: 'view' | 'accept') => open({ mode }),
    /** Calls `proceed` at once if there is nothing to accept. */
    ask(before: 'tick' | 'save', willBeOnline: boolean, proceed: Continuation) {
      const mode = feeAckSaveMode(ack, willBeOnline, confirmedVersion)
      if (mode === 'needs-ack') open({ mode: 'confirm', before, proceed })
      else proceed(mode === 'include-version' ? confirmedVersion : undefined)
    },
    /** For a save that the server refused, because it has a newer text or no acceptance. */
    askAgain(proceed: Continuation) {
      confirm(undefined)
      open({ mode: 'confirm', before: 'save', proceed })
    },
    dialog: opened && (
      <FeeDisclosureDialog
        mode={opened.mode}
        onConfirmed={version => {
          confirm(version)
          open(null)
          if (opened.mode === 'confirm') opened.proceed(version)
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
