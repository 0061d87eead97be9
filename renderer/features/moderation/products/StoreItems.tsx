/*
 * Shows the items of one store with filters, search, selection and paging, and sends the decisions
 * on them. A decision on one row and a bulk decision both enter through `start`, which sends at
 * once, asks for confirmation, or first asks for a reason. Two states carry this path: `rejected`
 * holds the items whose reason is being written, and `asked` holds the decision that waits for a
 * yes. `send` then builds the body and runs the write, whose callbacks close the dialogs and tidy
 * the selection.
 */
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  type ApprovalDecision,
  type ApprovalItem,
  type ApprovalStore,
  productApprovalsAdminApi,
} from '@/services/api/productApprovals'
import { PLATFORM_SEARCH } from '@/services/lists'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { FilterChips } from '@/ui/FilterChips'
import { Notice } from '@/ui/Notice'
import { PagerFooter } from '@/ui/Pagination'
import { RefreshButton } from '@/ui/RefreshButton'
import { ServerView } from '@/ui/ServerView'
import { factsIn } from '@/ui/seenFacts'
import { TabBar } from '@/ui/TabBar'
import { TextInput } from '@/ui/TextInput'
import { useNow } from '@/ui/useNow'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { toggleChoice } from '@/utils/lists'
import { ApproveAll } from './ApproveAll'
import {
  approvalItemKey,
  BULK_ACTIONS,
  buildApprovalDecisions,
  type Decision,
  decisionQuestion,
  isUnpublishing,
  needsDecisionConfirm,
  pendingTotal,
  type StatusFilter,
  storePendingSummary,
  summarizeDecisionResult,
  TYPE_TEXTS,
  togglePageSelection,
} from './decisions'
import { APPROVALS_NOT_ENABLED, approvalErrorText, approvalLoadText } from './errorTexts'
import { ItemRow } from './ItemRow'
import { RejectDialog } from './RejectDialog'
import { ChannelBadges } from './StoreList'
import type { ApprovalItemPage } from './serverLists'
import { toastResult } from './toastResult'
import { useStoreItems } from './useStoreItems'

/**
 * The values are also the keys of `BULK_ACTIONS`, so the chosen chip decides which bulk buttons
 * are offered.
 */
const STATUS_OPTIONS: { value: StatusFilter; label: string }[] = [
  { value: 'pending', label: 'Bekleyen' },
  { value: 'approved', label: 'Onaylı' },
  { value: 'rejected', label: 'Reddedilen' },
]

/**
 * A decision that is ready to be sent but may still need a yes. It keeps the items themselves and
 * not their keys, so a later change of the selection doesn't alter what is being confirmed.
 */
interface Asked {
  items: readonly ApprovalItem[]
  decision: Decision
  /**
   * Set only for a rejection. Approvals leave it out, and the request then has no reason.
   */
  reason?: string
}

interface StoreItemsProps {
  /** From the list of stores. Its counts may be older than the decisions made here. */
  store: ApprovalStore
  /** True if the list of stores shows search results: these include stores without waiting items. */
  isFromSearch: boolean
}

/** The items that one store wants to sell online, and the decisions on them. */
export function StoreItems({ store: listedStore, isFromSearch }: StoreItemsProps) {
  const now = useNow()
  // The prop is renamed because the hook returns a `store` of its own, and everything below uses
  // that one for counts, name and tenant id.
  const { list, items, selection, setSelection, chosenItems, store, pendingOf, setFilters } = useStoreItems(listedStore)
  const { type, status } = list.filters
  // Null means that the reason dialog is closed. It stays set while `asked` is open, so both
  // dialogs can be mounted at once during a rejection.
  const [rejected, setRejected] = useState<readonly ApprovalItem[] | null>(null)
  // Null means that no confirmation is open. The confirm button sends exactly this object.
  const [asked, setAsked] = useState<Asked | null>(null)

  // The one write behind row buttons, bulk buttons and both dialogs. Its `isPending` therefore
  // disables all of them together, and a second decision can't be started from another row
  // meanwhile.
  const decide = useWrite({
    send: (body: { decisions: ApprovalDecision[] }, { idempotencyKey }) =>
      productApprovalsAdminApi.decide(store.tenantId, body, idempotencyKey),
    // The server only notices new contents by itself, not a colleague's decision.
    seen: factsIn(
      { queryKey: list.queryKey },
      (page: ApprovalItemPage, { decisions }: { decisions: ApprovalDecision[] }) =>
        decisions.map(
          ({ itemType, itemId }) =>
            page.items.find(item => item.itemType === itemType && item.itemId === itemId)?.status,
        ),
    ),
    changes: ['products'],
    failed: 'Karar kaydedilemedi.',
    errorText: approvalErrorText,
    // Closes both dialogs, whichever way the decision came, and removes the decided items from the
    // selection. Other chosen rows stay chosen.
    onDone(answer, { decisions }) {
      toastResult(summarizeDecisionResult(answer))
      setAsked(null)
      setRejected(null)
      // The keys are rebuilt from the request, where the submission time is called
      // `expectedSubmittedAt`. An item `a` sent with 2026-05-01T10:00:00Z gives
      // `product:a:2026-05-01T10:00:00Z` again, the key under which it was selected. Without the
      // renaming the time would be missing and the key wouldn't match.
      const decided = decisions.map(one => approvalItemKey({ ...one, submittedAt: one.expectedSubmittedAt }))
      // Uses the latest selection and not the one from the render that sent the request, because
      // checkboxes can be ticked while the answer is awaited.
      setSelection(before => before.filter(key => !decided.includes(key)))
    },
    // Leaves `rejected` alone, so after a failed rejection the administrator is back in the reason
    // dialog and can try again.
    onFailed: () => setAsked(null),
  })
  // Either dialog counts as an open question, including the time when the reason is still being
  // typed.
  useOpenQuestion(decide, rejected !== null || asked !== null)
  // The last step of every path. The body is built from the given items and not from the
  // selection, so a click on one row's button doesn't touch the other chosen rows.
  const send = ({ items: decided, decision, reason }: Asked) => {
    const body = buildApprovalDecisions(decided, decision, reason)
    if (typeof body === 'string') toast.error(body)
    else decide.run(body)
  }
  // Chooses the path of a decision. A rejection goes to the reason dialog and from there to the
  // confirmation. One item without risk flags is approved at once, while one flagged item or two
  // plain ones are confirmed first.
  const start = (decided: readonly ApprovalItem[], decision: Decision) => {
    if (decided.length === 0) return
    if (decision === 'reject') setRejected(decided)
    else if (needsDecisionConfirm(decided)) setAsked({ items: decided, decision })
    else send({ items: decided, decision })
  }
  // The first condition matters for an empty page, where 0 chosen of 0 items would otherwise count
  // as all chosen.
  const isAllChosen = items.length > 0 && chosenItems.length === items.length
  return (
    <section aria-label={store.tenantName || 'Mağaza'} className="min-w-0 rounded-lg border border-line bg-surface p-4">
      <div className="mb-3 flex flex-wrap items-start gap-3">
        <div className="mr-auto min-w-0">
          <h2 className="font-semibold text-lg">{store.tenantName || 'Mağaza'}</h2>
          <p className="text-muted text-sm">{[store.slug, storePendingSummary(store)].filter(Boolean).join(' · ')}</p>
          <ChannelBadges store={store} />
        </div>
        <RefreshButton query={list.query} />
      </div>
      {pendingTotal(store) === 0 && (
        <Notice tone="green" className="mb-3">
          {isFromSearch
            ? 'Bu mağazanın bekleyen kalemi kalmadı.'
            : 'Bu mağazanın bekleyen kalemi kalmadı — mağaza bekleyenler listesinden düştü. Onaylı / reddedilen kalemleri görmeye devam edebilirsiniz.'}
        </Notice>
      )}
      <TabBar
        ariaLabel="Kalem türü"
        tabs={(['product', 'menu_item'] as const).map(key => ({
          key,
          label: TYPE_TEXTS[key].tab + (pendingOf(key) > 0 ? ` (${pendingOf(key)})` : ''),
        }))}
        activeTab={type}
        onSelect={key => setFilters({ type: key })}
      />
      <div className="my-3 flex flex-wrap items-center gap-3">
        <FilterChips
          label="Durum"
          options={STATUS_OPTIONS}
          value={status}
          onChange={value => setFilters({ status: value })}
        />
        <TextInput
          type="search"
          aria-label="Kalem ara"
          placeholder={TYPE_TEXTS[type].search}
          maxLength={PLATFORM_SEARCH.maxLength}
          className="w-auto! min-w-40 flex-1"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
      </div>
      {items.length > 0 && (
        <div className="mb-2 flex flex-wrap items-center gap-3">
          <Checkbox checked={isAllChosen} onChange={() => setSelection(togglePageSelection(selection, items))}>
            Sayfadakilerin hepsini seç
          </Checkbox>
          {chosenItems.length > 0 &&
            BULK_ACTIONS[status].map(({ action, label }) => (
              <Button
                key={action}
                look={action === 'approve' ? 'primary' : 'danger'}
                size="sm"
                disabled={decide.isPending}
                onClick={() => start(chosenItems, action)}
              >
                {label} ({chosenItems.length})
              </Button>
            ))}
        </div>
      )}
      {status === 'pending' && (
        <ApproveAll
          store={store}
          type={type}
          page={list.query.data}
          pending={pendingOf(type)}
          onDone={() => setSelection([])}
        />
      )}
      <ServerView
        query={list.query}
        errorTitle="Kalemler yüklenemedi"
        errorText={approvalLoadText}
        missing={APPROVALS_NOT_ENABLED}
        empty="Bu görünümde kalem yok."
      >
        {page => (
          <ul className="divide-y divide-line">
            {page.items.map(item => {
              // Serves both as React key and as entry in the selection. Since it contains the
              // submission time, an item that was submitted again gets a fresh row: unticked, with
              // its texts and pictures closed.
              const key = approvalItemKey(item)
              return (
                <ItemRow
                  key={key}
                  item={item}
                  now={now}
                  isChosen={selection.includes(key)}
                  isBusy={decide.isPending}
                  onToggle={() => setSelection(toggleChoice(selection, key))}
                  onDecide={action => start([item], action)}
                />
              )
            })}
          </ul>
        )}
      </ServerView>
      {!list.query.isLoadingError && (
        <PagerFooter
          {...list.pager}
          unit="kalem"
          disabled={list.query.isPlaceholderData}
          onPageChange={page => {
            // The selection is emptied before the page changes, so that ticks from one page aren't
            // carried over to the next.
            setSelection([])
            list.pager.onPageChange(page)
          }}
        />
      )}
      {rejected && (
        <RejectDialog
          items={rejected}
          isSending={decide.isPending}
          onProceed={reason => setAsked({ items: rejected, decision: 'reject', reason })}
          onClose={() => setRejected(null)}
        />
      )}
      {asked && (
        <DecisionQuestion
          {...asked}
          storeName={store.tenantName}
          isSending={decide.isPending}
          onConfirm={() => send(asked)}
          onClose={() => setAsked(null)}
        />
      )}
    </section>
  )
}

/**
 * Extends `Asked`, which lets the parent spread its state straight into the props.
 */
interface DecisionQuestionProps extends Asked {
  storeName: string
  isSending: boolean
  onConfirm: () => void
  onClose: () => void
}

/**
 * Puts the final question before an approval or a rejection. It is mounted only while `asked` is
 * set, and is locked while the request runs so that it can't be closed halfway.
 */
function DecisionQuestion({
  storeName,
  items,
  decision,
  reason,
  isSending,
  onConfirm,
  onClose,
}: DecisionQuestionProps) {
  // The title has three cases: approval, taking off sale if all items are approved, and plain
  // rejection otherwise. One pending item among approved ones is enough for the last.
  const isApproval = decision === 'approve'
  return (
    <ConfirmDialog
      title={isApproval ? 'Onayla' : isUnpublishing(items) ? 'Yayından kaldır' : 'Reddet'}
      message={decisionQuestion(storeName, items, decision, reason)}
      confirmText={isApproval ? 'Onayla' : 'Onayla ve gönder'}
      type={isApproval ? 'warning' : 'danger'}
      icon={TriangleAlert}
      isLoading={isSending}
      lockWhileLoading
      onConfirm={onConfirm}
      onClose={onClose}
    />
  )
}
