/*
 * Shows deletion requests as a table whose last column offers what each request allows.
 * `requestState` decides the remarks, the account state and the action; the code here turns those
 * into badges and buttons. Resending a confirmation link is done here and reported through
 * `onNotice`, while a suspension is handed to the parent by `onSuspend`.
 */
import { Ban, Send } from 'lucide-react'
import { memo, useState } from 'react'
import {
  ACCOUNT_DELETION_CONFLICT_TEXTS,
  type AccountDeletionRequest,
  accountDeletionRequestsApi,
} from '@/services/api/accountDeletionRequests'
import { DeletionRequestStatus } from '@/services/enums/deletionRequests'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { formatIstanbulDateTime } from '@/utils/dates'
import { mailNotice, type Outcome } from './NoticeBanner'
import { accountState, accountSummary, IDN_EMAIL_TEXT, requestAction, requestRemarks } from './requestState'

const StatusBadge = statusPill({
  [DeletionRequestStatus.Pending]: ['amber', 'Bekliyor'],
  [DeletionRequestStatus.Processed]: ['green', 'İşlendi'],
  [DeletionRequestStatus.Rejected]: ['gray', 'Reddedildi'],
})

/**
 * Shared with the dialog that records e-mailed requests, so both show the same texts for the same
 * conflicts.
 */
export const deletionErrorText = createErrorText(ACCOUNT_DELETION_CONFLICT_TEXTS, 'server')

/**
 * The memo works while the props keep their identity. The page passes state setters for both
 * callbacks; an inline arrow function would be new on each render and make the table render again.
 */
interface RequestTableProps {
  requests: readonly AccountDeletionRequest[]
  onNotice: (notice: Outcome) => void
  onSuspend: (request: AccountDeletionRequest) => void
}

/** Memoized: typing in the search field doesn't render the table. */
export const RequestTable = memo(function RequestTable({ requests, onNotice, onSuspend }: RequestTableProps) {
  // There is one `resend` write for all rows, so the row that started it has to be remembered. The
  // id stays after the write ends, which is why it counts only together with `isPending`.
  const [resentId, setResentId] = useState<string | null>(null)
  const resend = useWrite({
    send: (id: string, { idempotencyKey }) => accountDeletionRequestsApi.resendVerification(id, idempotencyKey),
    changes: ['businesses'],
    failed: 'Onay bağlantısı yeniden gönderilemedi.',
    errorText: deletionErrorText,
    // A failure goes to the page's banner, the same place as a success.
    notifyFailure: text => onNotice({ tone: 'error', text }),
    // An answer can arrive although no mail was sent. The fallback text covers both cases, and
    // `mailNotice` turns the second into a warning instead of a success.
    onDone: answer =>
      onNotice(
        mailNotice(
          answer,
          answer.verificationEmailSent ? 'Onay bağlantısı yeniden gönderildi.' : 'Onay e-postası gönderilemedi.',
        ),
      ),
  })
  const action: Column<AccountDeletionRequest> = {
    header: 'İşlem',
    isActions: true,
    // While one row's link is being sent, `isResendingAny` disables the button in all waiting
    // rows, and `isResending` marks just the row that was clicked.
    cell: request => (
      <RequestActions
        request={request}
        isResendingAny={resend.isPending}
        isResending={resend.isPending && request.id === resentId}
        onResend={() => {
          setResentId(request.id)
          resend.run(request.id)
        }}
        onSuspend={() => onSuspend(request)}
      />
    ),
  }
  // The action column is built on each render because it reads the state of the write. The others
  // depend on the row alone and stay constant.
  return <DataTable label="Hesap silme talepleri" rows={requests} columns={[...COLUMNS, action]} />
})

const COLUMNS: Column<AccountDeletionRequest>[] = [
  { header: 'Tarih (TSİ)', className: 'whitespace-nowrap', cell: ({ createdAt }) => formatIstanbulDateTime(createdAt) },
  { header: 'Kullanıcı', isMain: true, cell: request => <Person request={request} /> },
  { header: 'İşletme', from: 'lg', cell: ({ tenantName }) => tenantName || '-' },
  { header: 'Silme Nedeni', from: 'xl', cell: request => <Reason {...request} /> },
  {
    header: 'Hesap Durumu',
    from: 'md',
    // `accountState` describes the account, not the request, so a processed request can still show
    // an active account.
    cell(request) {
      const { tone, text, title } = accountState(request)
      return (
        <ToneBadge wrap tone={tone} title={title}>
          {text}
        </ToneBadge>
      )
    },
  },
  {
    header: 'Talep Durumu',
    // The second line is the time of processing and is left out while there is none.
    cell: ({ status, statusName, processedAt }) => (
      <>
        <StatusBadge value={status} label={statusName} />
        {processedAt && <span className="mt-1 block text-faint text-xs">{formatIstanbulDateTime(processedAt)}</span>}
      </>
    ),
  },
]

/**
 * Shows the address as written and, if there is one, its ASCII form, so the two can be compared.
 * The remarks use their text as the key, so the texts that `requestRemarks` gives for one request
 * must differ.
 */
const Person = ({ request }: { request: AccountDeletionRequest }) => (
  <div className="min-w-40 space-y-1">
    <p className="font-medium wrap-anywhere">{request.email}</p>
    {request.emailAscii && (
      <p className="flex items-center gap-1 text-sm">
        <ToneBadge tone="purple" title={IDN_EMAIL_TEXT}>
          IDN
        </ToneBadge>
        <span className="min-w-0 wrap-anywhere">{request.emailAscii}</span>
      </p>
    )}
    <p className="flex flex-wrap gap-1">
      {requestRemarks(request).map(({ tone, text, title }) => (
        <ToneBadge key={text} wrap tone={tone} title={title}>
          {text}
        </ToneBadge>
      ))}
    </p>
    <p className="text-muted text-sm wrap-anywhere">{accountSummary(request)}</p>
  </div>
)

/**
 * Both texts are cut after two lines, and the tooltip holds the full text. `reason ?? undefined`
 * is there because `title` doesn't take null.
 */
const Reason = ({ reason, adminNotes }: AccountDeletionRequest) => (
  <div className="max-w-64">
    <p className="line-clamp-2" title={reason ?? undefined}>
      {reason || '-'}
    </p>
    {adminNotes && (
      <p className="line-clamp-2 text-faint text-xs" title={adminNotes}>
        Not: {adminNotes}
      </p>
    )}
  </div>
)

interface RequestActionsProps {
  request: AccountDeletionRequest
  isResendingAny: boolean
  isResending: boolean
  onResend: () => void
  onSuspend: () => void
}

/**
 * Draws one cell for each kind that `requestAction` can return. The last return has no test of its
 * own: after the three checks just 'resend' is left, so a new kind needs its own branch above it.
 */
function RequestActions({ request, isResendingAny, isResending, onResend, onSuspend }: RequestActionsProps) {
  const action = requestAction(request)
  if (action.kind === 'none') return '-'
  if (action.kind === 'suspend')
    return (
      <Button look="risky" size="sm" icon={Ban} onClick={onSuspend}>
        Askıya Al
      </Button>
    )
  if (action.kind === 'refused')
    return (
      <ToneBadge wrap tone={action.tone} title={action.title}>
        {action.text}
      </ToneBadge>
    )
  // `busy` gets the label during this row's write and false otherwise. `disabled` covers the other
  // waiting rows too, which keeps a second click from starting another write over the first.
  return (
    <div className="flex max-w-52 flex-col items-start gap-1">
      <ToneBadge tone="amber" title="E-posta sahibi onay bağlantısına tıklamadan hesap askıya alınamaz">
        Onay bekleniyor
      </ToneBadge>
      <Button
        look="secondary"
        size="sm"
        icon={Send}
        className="whitespace-normal! py-1 text-left"
        disabled={isResendingAny}
        busy={isResending && 'Onay Bağlantısını Yeniden Gönder'}
        onClick={onResend}
      >
        Onay Bağlantısını Yeniden Gönder
      </Button>
    </div>
  )
}
