/*
 * Renders one item of the approval list as a row with checkbox, pictures, texts, dates and
 * decision buttons. The row keeps no state of its own: the choice comes in through props, and
 * clicks go back through `onToggle` and `onDecide`. Only the picture viewer and the two expandable
 * texts remember whether they are open, each inside its own small component. Which buttons appear
 * follows from the item's status through `approvalItemActions`, and the red badges come from
 * `riskFlagLabels`.
 */
import { ImageOff } from 'lucide-react'
import { useState } from 'react'
import type { ApprovalItem } from '@/services/api/productApprovals'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import {
  approvalImageUrls,
  approvalItemActions,
  type Decision,
  formatAgeShort,
  truncateApprovalText,
} from './decisions'
import { riskFlagLabels } from './riskFlags'

/**
 * A null status is passed in as -1, so that it ends at the label '-' like a status without an
 * entry here.
 */
const ApprovalStatusBadge = statusPill<OnlineApprovalStatus>(
  {
    [OnlineApprovalStatus.Pending]: ['amber', 'Onay bekliyor'],
    [OnlineApprovalStatus.Approved]: ['green', 'Onaylı'],
    [OnlineApprovalStatus.Rejected]: ['red', 'Reddedildi'],
  },
  { unknownLabel: () => '-' },
)

interface ItemRowProps {
  item: ApprovalItem
  /**
   * Handed in by the parent instead of being read here, so that the ages of all rows are measured
   * from the same moment.
   */
  now: Date
  isChosen: boolean
  /** True while a decision is being sent. */
  isBusy: boolean
  /**
   * Has no argument: the parent already knows the item's key. The checkbox stays usable while
   * `isBusy` is true, so the selection can change during a request.
   */
  onToggle: () => void
  /**
   * Only reports the wish. The parent decides whether a reason or a confirmation is needed before
   * anything is sent.
   */
  onDecide: (action: Decision) => void
}

/** All that an administrator needs to decide on one item. */
export function ItemRow({ item, now, isChosen, isBusy, onToggle, onDecide }: ItemRowProps) {
  // `brand` is optional: a null or empty one is dropped from the joined line by `filter(Boolean)`.
  // A null `categoryName` is replaced by a fixed text, while an empty one is dropped in the same
  // way.
  const { name, categoryName, brand, price, status, submittedAt, reviewedAt, reason, isNew } = item
  // Undefined for a missing or future time. The brackets after the date are then left out instead
  // of being shown empty.
  const age = formatAgeShort(submittedAt, now)
  return (
    <li className="flex gap-3 py-3">
      <input
        type="checkbox"
        aria-label={`${name} seç`}
        className="mt-1 size-4 shrink-0 accent-accent"
        checked={isChosen}
        onChange={onToggle}
      />
      <Pictures item={item} />
      <div className="min-w-0 flex-1 text-sm">
        <p className="flex flex-wrap items-center gap-1.5">
          <strong className="font-medium text-base wrap-anywhere">{name || '(adsız)'}</strong>
          <ApprovalStatusBadge value={status ?? -1} />
          {status === OnlineApprovalStatus.Pending && (
            <ToneBadge tone={isNew ? 'blue' : 'orange'}>{isNew ? 'Yeni' : 'Değişti'}</ToneBadge>
          )}
          {riskFlagLabels(item).map(label => (
            <ToneBadge key={label} tone="red">
              ⚠ {label}
            </ToneBadge>
          ))}
        </p>
        <p className="text-muted">
          {[categoryName ?? 'Kategorisiz', formatMoney(price, { missing: '-' }), brand && `Marka: ${brand.trim()}`]
            .filter(Boolean)
            .join(' · ')}
        </p>
        <Texts item={item} />
        <p className="mt-1 text-faint text-xs">
          Gönderildi: {formatIstanbulDateTime(submittedAt)}
          {age && ` (${age})`}
          {reviewedAt && ` · İncelendi: ${formatIstanbulDateTime(reviewedAt)}`}
        </p>
        {reason && (
          <p className="mt-1 whitespace-pre-line rounded-md bg-sunken px-3 py-1.5 wrap-anywhere">Gerekçe: {reason}</p>
        )}
      </div>
      <div className="flex shrink-0 flex-col gap-1">
        {approvalItemActions(status).map(({ action, label }) => (
          <Button
            key={action}
            look={action === 'approve' ? 'primary' : 'secondary'}
            size="sm"
            disabled={isBusy}
            onClick={() => onDecide(action)}
          >
            {label}
          </Button>
        ))}
      </div>
    </li>
  )
}

/**
 * Shows the first picture as a thumbnail that opens all of them in a dialog. With three URLs the
 * corner badge reads "+2"; with none the button is disabled and an icon takes the picture's place.
 */
function Pictures({ item }: { item: ApprovalItem }) {
  // The dialog is mounted only while this is true, so the large pictures aren't rendered before
  // someone opens it.
  const [isOpen, setOpen] = useState(false)
  // The list has no duplicates, which lets the dialog use each URL as its React key.
  const urls = approvalImageUrls(item)
  return (
    <>
      <button
        type="button"
        aria-label="Görselleri büyüt"
        disabled={urls.length === 0}
        className="relative flex size-16 shrink-0 items-center justify-center overflow-hidden rounded-md border border-line bg-sunken text-faint"
        onClick={() => setOpen(true)}
      >
        {urls[0] ? <img src={urls[0]} alt="" className="size-full object-cover" /> : <ImageOff size={20} aria-hidden />}
        {urls.length > 1 && (
          <span className="absolute right-0 bottom-0 rounded-tl-md bg-raised px-1 text-ink text-xs">
            +{urls.length - 1}
          </span>
        )}
      </button>
      {isOpen && (
        <Modal title={item.name || 'Görseller'} size="4xl" onClose={() => setOpen(false)}>
          <div className="grid gap-3 cw-sm:grid-cols-2">
            {urls.map(url => (
              <a key={url} href={url} target="_blank" rel="noreferrer">
                <img src={url} alt={item.name} className="w-full rounded-md" />
              </a>
            ))}
          </div>
        </Modal>
      )}
    </>
  )
}

/** Businesses write the detail text with markup. It is shown as plain text, never rendered. */
function Texts({ item: { description, detailText } }: { item: ApprovalItem }) {
  // The two switches are independent: expanding the description doesn't open the detail text.
  const [isWhole, setWhole] = useState(false)
  const [isDetailOpen, setDetailOpen] = useState(false)
  // A null description becomes an empty preview, which hides the whole paragraph. The button that
  // expands it appears only if something was cut off.
  const preview = truncateApprovalText(description ?? '')
  // Trimmed before it is measured, so a text of blanks alone offers no button, and the number of
  // characters on the button matches what is shown.
  const detail = detailText?.trim() ?? ''
  return (
    <>
      {preview.text && (
        <p className="mt-1 whitespace-pre-line wrap-anywhere">
          {isWhole ? description?.trim() : preview.text}{' '}
          {preview.truncated && (
            <button type="button" className="text-accent-ink hover:underline" onClick={() => setWhole(!isWhole)}>
              {isWhole ? 'Daha az göster' : 'Devamını göster'}
            </button>
          )}
        </p>
      )}
      {detail && (
        <button
          type="button"
          className="mt-1 text-accent-ink hover:underline"
          onClick={() => setDetailOpen(!isDetailOpen)}
        >
          Ürün detay metni {isDetailOpen ? '— gizle' : `(${detail.length} karakter) — göster`}
        </button>
      )}
      {isDetailOpen && (
        <pre className="mt-1 max-h-60 overflow-auto whitespace-pre-wrap rounded-md bg-sunken p-3 text-xs wrap-anywhere">
          {detail}
        </pre>
      )}
    </>
  )
}
