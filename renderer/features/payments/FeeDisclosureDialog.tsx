/*
 * Shows the fee terms for online card payments and obtains the owner's consent to them. The dialog
 * loads the text and ties the user's tick to its version, then either records the acceptance or
 * hands the version to the caller. The notice is the counterpart on a settings screen: from the
 * stored acknowledgement and the switch on screen it works out which state to show, and asks its
 * parent to open the dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { CircleCheck, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { type FeeDisclosure, feeDisclosureApi, feeDisclosureQuery } from '@/services/api/feeDisclosure'
import type { MarketplaceFeeAck } from '@/services/api/menuOrdering'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { DialogClose, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { useWrite } from '@/ui/useWrite'
import {
  acceptedText,
  feeAckPending,
  feeDisclosureErrorText,
  feeRateNotice,
  isAckVersionCurrent,
  isFeeVersionError,
} from './feeDisclosure'

const TITLE = 'PayTR İşlem Ücreti Bilgilendirmesi'

interface FeeDisclosureDialogProps {
  /** "accept" records it at once, "confirm" leaves that to the caller's own save, "view" only shows the text. */
  mode: 'view' | 'accept' | 'confirm'
  onClose: () => void
  /**
   * Called in "confirm" mode, with the version that the caller has to store in its own save.
   */
  onConfirmed?: (version: string) => void
  onAccepted?: () => void
}

/** Shows the platform's fees for card payments. */
export function FeeDisclosureDialog({ mode, onClose, onConfirmed, onAccepted }: FeeDisclosureDialogProps) {
  const disclosure = useQuery(feeDisclosureQuery())
  /** Version of the text that the user has confirmed as read. A newer text must be read too. */
  const [readVersion, setReadVersion] = useState<string>()
  const accept = useWrite({
    send: feeDisclosureApi.accept,
    changes: ['settings', 'store'],
    done: 'PayTR ücret bilgilendirmesi onaylandı.',
    failed: 'Onay kaydedilemedi.',
    errorText: feeDisclosureErrorText,
    toastsFailure: true,
    // Reports the acceptance before closing. The RecordDialog below gets the plain onClose,
    // without this report.
    onClose: () => {
      onAccepted?.()
      onClose()
    },
    // If the server refuses the version, the tick is withdrawn, so the user has to confirm again.
    // Other failures leave it in place for another try.
    onFailed: error => isFeeVersionError(error) && setReadVersion(undefined),
  })
  // Shared by all three modes. Within this component the name hides the browser's global
  // `document`.
  const document = (
    <QueryView
      query={disclosure}
      errorText="Bilgilendirme metni yüklenemedi. Bağlantınızı kontrol edip tekrar deneyin."
    >
      {loaded => <DisclosureText disclosure={loaded} />}
    </QueryView>
  )
  // Returns after the hooks above, since React needs them to run in the same order whatever the
  // mode.
  if (mode === 'view')
    return (
      <Modal title={TITLE} size="xl" onClose={onClose}>
        {document}
        <DialogClose onClose={onClose} />
      </Modal>
    )
  const version = disclosure.data?.version
  // Without the first test, undefined would equal undefined and count as read before the text has
  // loaded. If the user ticked version A and a refetch brings B, this turns false and the checkbox
  // clears by itself.
  const isRead = version !== undefined && readVersion === version
  const agree = () => {
    if (!isRead) return
    // Nothing is sent or closed here in "confirm" mode; closing the dialog is up to the caller.
    if (mode === 'confirm') onConfirmed?.(version)
    else accept.run(version)
  }
  // Submitting also waits for a running fetch, because that may bring a newer version than the one
  // ticked.
  return (
    <RecordDialog
      title={TITLE}
      size="xl"
      submitLabel="Onayla ve Devam Et"
      cancelLabel="Vazgeç"
      canSubmit={isRead && !disclosure.isFetching}
      save={accept}
      onSubmit={agree}
      onClose={onClose}
    >
      <p className="mb-3">
        Online kartla ödemeyi açmadan önce aşağıdaki ücret ve iade koşullarını okuyup onaylamanız gerekir. Onay,
        işletmeniz adına kayda geçer (tarih, kullanıcı, IP).
      </p>
      {document}
      {version && (
        <Checkbox
          className="mt-4"
          checked={isRead}
          onChange={event => setReadVersion(event.target.checked ? version : undefined)}
        >
          Okudum, onaylıyorum
        </Checkbox>
      )}
    </RecordDialog>
  )
}

/**
 * Each paragraph serves as its own React key, so no two may be identical.
 */
function DisclosureText({ disclosure }: { disclosure: FeeDisclosure }) {
  const rate = feeRateNotice(disclosure)
  return (
    <>
      <ul className="list-disc space-y-2 pl-5">
        {disclosure.paragraphs.map(text => (
          <li key={text}>{text}</li>
        ))}
      </ul>
      {rate && <p className="mt-3">{rate}</p>}
      <p className="mt-3 text-faint text-sm">Metin sürümü: {disclosure.version}</p>
      {disclosure.accepted && <Accepted text={acceptedText(disclosure.acceptedAt)} />}
    </>
  )
}

const Accepted = ({ text }: { text: string }) => (
  <p className="mt-2 flex items-center gap-2 text-green-ink">
    <CircleCheck size={16} aria-hidden className="shrink-0" /> {text}
  </p>
)

interface FeeDisclosureNoticeProps {
  ack?: MarketplaceFeeAck | null
  /** Tells what isn't possible until the fees are accepted. */
  offText: string
  /**
   * The saved setting decides whether an acceptance is overdue. The one on screen may be an
   * unsaved change, and matters for a consent that is still to be saved.
   */
  isOnlineStored: boolean
  isOnlineOnScreen: boolean
  confirmedVersion?: string
  /** True for the owner only. */
  canAccept: boolean
  onOpen: (mode: 'accept' | 'view') => void
}

/** Shows whether the platform's fees are accepted. */
export function FeeDisclosureNotice(props: FeeDisclosureNoticeProps) {
  const { ack, offText, isOnlineStored, isOnlineOnScreen, confirmedVersion, canAccept, onOpen } = props
  const view = (
    <Button look="quiet" size="sm" onClick={() => onOpen('view')}>
      Bilgilendirme metnini görüntüle
    </Button>
  )
  // The order of these cases matters. A pending acknowledgement comes before an accepted one, so
  // the warning wins if both apply. A consent given on screen but not yet saved comes last, and
  // without it nothing is shown.
  if (!ack) return null
  if (feeAckPending(ack, isOnlineStored))
    return (
      <Notice tone="amber" role="alert">
        <strong className="flex items-center gap-2">
          <TriangleAlert size={16} aria-hidden /> PayTR ücret bilgilendirmesi onay bekliyor
        </strong>
        <p className="my-2">{offText}</p>
        {canAccept ? (
          <Button size="sm" onClick={() => onOpen('accept')}>
            Bilgilendirmeyi oku ve onayla
          </Button>
        ) : (
          <>
            <p>
              İşletme sahibi onaylamalı. Bu bilgilendirmeyi yalnız işletme sahibi onaylayabilir; metni
              görüntüleyebilirsiniz.
            </p>
            {view}
          </>
        )}
      </Notice>
    )
  if (ack.accepted)
    return (
      <div className="flex flex-wrap items-center gap-2">
        <Accepted text={acceptedText(ack.acceptedAt)} /> {view}
      </div>
    )
  if (isOnlineOnScreen && isAckVersionCurrent(ack, confirmedVersion))
    return <Accepted text="Bilgilendirmeyi onayladınız; kaydettiğinizde onay işletmeniz adına kayda geçer." />
  return null
}
