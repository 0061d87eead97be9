/*
 * Shows the shop's cancel and return requests as a paged list that can be filtered by status, and
 * lets the owner decide the pending ones. A card reports the chosen decision to the page, which
 * keeps it as its only own state and opens the matching dialog; closing the dialog clears it. The
 * approval dialog follows the row as the list refreshes, while the refusal dialog works on the row
 * as it was clicked.
 */
import { useState } from 'react'
import { orderReturnRequestsApi, type ReturnRequest } from '@/services/api/orderReturns'
import { toSelectOptions } from '@/services/enums/options'
import { RETURN_REQUEST_STATUS_LABELS, ReturnRequestStatus } from '@/services/enums/store'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { FilterChips } from '@/ui/FilterChips'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { RefreshButton } from '@/ui/RefreshButton'
import { rowFacts, rowIn } from '@/ui/seenFacts'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { CareList } from '../care/CareList'
import { customerNameOrDefault, orderReference } from '../care/careTexts'
import { ApproveReturnDialog } from './ApproveReturnDialog'
import { RejectReturnDialog } from './RejectReturnDialog'
import { ReturnStatusBadge, ReturnTypeBadge } from './returnRules'

/**
 * The empty value stands for no filter. It is the initial filter, and it is turned into undefined
 * before the request is sent.
 */
const STATUSES = [{ value: '', label: 'Tümü' }, ...toSelectOptions(RETURN_REQUEST_STATUS_LABELS)]

/**
 * The open dialog, as one value: a request and what to do with it. Keeping both together means
 * that the two dialogs can't be open at once.
 */
interface Decision {
  /**
   * The row as it was at the click. The approval dialog prefers the list's current row and falls
   * back to this one when the row is no longer on the loaded page, for example after a refresh
   * under a status filter.
   */
  request: ReturnRequest
  is: 'approval' | 'refusal'
}

/** Shoppers who want to cancel an order or to give goods back. */
export default function OrderReturnRequestsPage() {
  // Decides whether the cards offer buttons and whether the read-only notice is shown. The list
  // itself loads the same way for everyone.
  const isOwner = useIsOwner()
  // Null while no dialog is open.
  const [decision, setDecision] = useState<Decision | null>(null)
  const close = () => setDecision(null)
  // The filter is part of the list's state, so the chips, the loader and the empty texts read the
  // same status. The facts passed to the approval dialog are looked up under this list's query
  // key, so they must describe rows of this list: status, refunded amount and the lines already
  // refunded.
  const list = usePagedList<ReturnRequest, { status: string }>({
    queryKey: ['order-return-requests'],
    shows: ['documents', 'store'],
    // An empty status is sent as undefined, so choosing "Tümü" doesn't ask for requests whose
    // status is an empty string.
    load: ({ pageNumber: page, pageSize, status }) =>
      orderReturnRequestsApi.list({ status: status || undefined, page, pageSize }),
    initialFilters: { status: '' },
    staleTime: 15_000,
  })
  // Also picks the text for an empty list: with a status set, the user is offered a way back to
  // all requests instead of being told that there are none yet.
  const { status } = list.filters
  return (
    <>
      <PageHeader
        title="İade Talepleri"
        subtitle="Mağazanızdan (Tarvesa) sipariş veren müşterilerin iptal ve iade talepleri. Onayladığınız talepte siparişin durumu ve stoklar güncellenir."
      >
        <RefreshButton query={list.query} />
      </PageHeader>
      {!isOwner && (
        <Notice tone="blue" className="mb-4">
          Talepleri yalnızca işletme sahibi onaylayabilir veya reddedebilir. Talepleri salt-okunur görüntülüyorsunuz.
        </Notice>
      )}
      <div className="mb-4">
        <FilterChips
          label="Durum"
          options={STATUSES}
          value={status}
          onChange={chosen => list.setFilters({ status: chosen })}
        />
      </div>
      <CareList
        list={list}
        errorTitle="İade talepleri yüklenemedi"
        empty={{
          title: 'Henüz iade talebi yok',
          text: 'Müşterileriniz bir siparişi iptal etmek ya da iade etmek istediğinde talepler burada görünür.',
        }}
        filtered={
          status
            ? {
                title: 'Bu durumda talep yok',
                text: 'Farklı bir durum seçerek diğer talepleri görüntüleyebilirsiniz.',
                action: 'Tümünü göster',
                onClear: list.clear,
              }
            : undefined
        }
        unit="talep"
      >
        {request => (
          <RequestCard
            key={request.id}
            request={request}
            isOwner={isOwner}
            onDecide={is => setDecision({ request, is })}
          />
        )}
      </CareList>
      {decision?.is === 'approval' && (
        <ApproveReturnDialog
          request={rowIn(list.query.data, decision.request) ?? decision.request}
          seen={rowFacts(list.queryKey, decision.request, now => [
            now.status,
            now.refundedAmount,
            now.alreadyRefundedLines,
          ])}
          onClose={close}
        />
      )}
      {decision?.is === 'refusal' && <RejectReturnDialog request={decision.request} onClose={close} />}
    </>
  )
}

interface RequestCardProps {
  request: ReturnRequest
  isOwner: boolean
  /**
   * Gets only the kind of decision; the page adds the request of the card.
   */
  onDecide: (is: Decision['is']) => void
}

/**
 * The buttons need both an owner and a pending request, so a decided request can't be decided
 * again from its card. Lines are optional: their list is left out when it is missing or empty, and
 * a line without an id uses its position as key. Quantities are shown with up to three decimals,
 * since goods may be sold in fractions.
 */
const RequestCard = ({ request, isOwner, onDecide }: RequestCardProps) => (
  <li className="rounded-lg border border-line bg-surface p-4">
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
      <ReturnTypeBadge value={request.type} label={request.typeName} />
      <strong>{customerNameOrDefault(request.customerName)}</strong>
      <span className="text-muted text-sm">{orderReference(request.orderNo, request.orderId)}</span>
      <span className="text-muted text-sm tabular-nums">{formatTime(request.createdAt, 'dd.MM.yyyy HH:mm')}</span>
      <span className="ml-auto font-medium tabular-nums">{formatMoney(request.orderTotal)}</span>
      <ReturnStatusBadge value={request.status} label={request.statusName} />
    </div>
    <p className="mt-2 wrap-anywhere">Neden: {request.reason || '-'}</p>
    {request.description && <p className="whitespace-pre-line text-muted wrap-anywhere">{request.description}</p>}
    {(request.lines?.length ?? 0) > 0 && (
      <ul className="mt-2 text-sm">
        {request.lines?.map(({ orderLineId, productName, quantity }, index) => (
          <li key={orderLineId ?? index}>
            {formatNumber(quantity, [0, 3])} × {productName || 'Ürün'}
          </li>
        ))}
      </ul>
    )}
    {request.rejectReason && <p className="mt-2 text-red-ink">Ret nedeniniz: {request.rejectReason}</p>}
    {request.processedAt && (
      <p className="mt-2 text-faint text-sm">İşlem tarihi: {formatTime(request.processedAt, 'dd.MM.yyyy HH:mm')}</p>
    )}
    {isOwner && request.status === ReturnRequestStatus.Pending && (
      <div className="mt-3 flex flex-wrap items-center gap-2">
        <Button size="sm" onClick={() => onDecide('approval')}>
          Onayla
        </Button>
        <Button look="secondary" size="sm" onClick={() => onDecide('refusal')}>
          Reddet
        </Button>
        <span className="text-faint text-sm">Onay siparişin durumunu ve stoğu değiştirir.</span>
      </div>
    )}
  </li>
)
