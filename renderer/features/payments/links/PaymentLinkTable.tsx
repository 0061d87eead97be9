/*
 * Draws payment links as a table whose clicks open dialogs that the parent owns. The table keeps
 * no state: a click on a row or a button goes out through onOpen with the wanted dialog and the
 * link. The fixed columns are laid down once in COLUMNS, while the action column is built in the
 * component because its buttons need onOpen. The rules in linkRules decide whether a link can be
 * sent or cancelled, and whether a second sum stands below the amount.
 */
import { Ban, Send } from 'lucide-react'
import type { PaymentLink } from '@/services/api/paymentLinks'
import { PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatTime, formatTimeLeft } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { CopyLinkButton, OpenLinkButton, ShareLinkButton } from './LinkButtons'
import { LinkStatusBadge } from './LinkStatusBadge'
import { canCancelPaymentLink, canSendPaymentLink, paidDifference } from './linkRules'

interface PaymentLinkTableProps {
  links: readonly PaymentLink[]
  onOpen: (what: 'detail' | 'send' | 'cancel', link: PaymentLink) => void
}

export const PaymentLinkTable = ({ links, onOpen }: PaymentLinkTableProps) => (
  <DataTable
    label="Ödeme Linkleri"
    rows={links}
    onRowClick={link => onOpen('detail', link)}
    columns={[
      ...COLUMNS,
      {
        header: 'İşlem',
        isActions: true,
        // A link under review can still be cancelled but no longer sent, so its row has the cancel
        // button without the send button.
        cell: link => (
          <div className="grid w-max grid-cols-3 cw-lg:flex">
            <CopyLinkButton link={link} label="Linki kopyala" />
            <ShareLinkButton link={link} />
            {canSendPaymentLink(link) && <IconButton icon={Send} label="Gönder" onClick={() => onOpen('send', link)} />}
            {canCancelPaymentLink(link) && (
              <IconButton icon={Ban} label="İptal et" onClick={() => onOpen('cancel', link)} />
            )}
            <OpenLinkButton link={link} label="Ödeme sayfasını aç" />
          </div>
        ),
      },
    ]}
  />
)

const TIME = 'dd.MM.yyyy HH:mm'

/**
 * The second sum appears only if paidDifference finds one. With an amount of 1000, a charge of
 * 1050 gives 'interest' and the note about instalments; 900 gives 'shortfall' and the bare sum;
 * null or an equal sum leaves the amount alone.
 */
function Amount({ link }: { link: PaymentLink }) {
  const { amount, paidAmount, currency } = link
  const difference = paidDifference(link)
  return (
    <>
      {formatMoney(amount, { unit: currency })}
      {difference && (
        <span
          className="block min-w-32 whitespace-normal text-muted text-xs"
          title="Tahsil edilen (işletmeye geçen) tutar üstteki değerdir; karttan çekilen tutar taksit/vade farkını içerir."
        >
          Karttan çekilen: {formatMoney(paidAmount, { unit: currency })}
          {difference === 'interest' && ' (taksit farkı dahil)'}
        </span>
      )}
    </>
  )
}

/**
 * Serves directly as a cell function, so it takes the link itself and not props with a link in
 * them. Time left is counted for pending links alone; if there is none to show, the plain expiry
 * time stands there.
 */
function Expiry({ status, expiresAt }: PaymentLink) {
  const left = status === PaymentLinkStatus.Pending && formatTimeLeft(expiresAt)
  return left ? <span title={formatTime(expiresAt, TIME)}>{left} kaldı</span> : formatTime(expiresAt, TIME)
}

/**
 * Stands below the component that spreads it. That works because the component reads it while
 * rendering, when the whole module has already run.
 */
const COLUMNS: Column<PaymentLink>[] = [
  {
    header: 'Müşteri',
    className: 'min-w-60',
    // Uses || and not ??, so an empty name also falls back to the text for a link without a
    // customer.
    cell: ({ customerName, customerPhone }) => (
      <>
        <span className="wrap-anywhere">{customerName || 'Serbest link'}</span>
        {customerPhone && <span className="block text-muted text-sm">{customerPhone}</span>}
      </>
    ),
  },
  {
    header: 'Açıklama',
    from: 'lg',
    className: 'min-w-40 max-w-60',
    cell: ({ description }) => (
      <span className="line-clamp-2 wrap-anywhere" title={description ?? undefined}>
        {description || '-'}
      </span>
    ),
  },
  { header: 'Tutar', className: 'money', cell: link => <Amount link={link} /> },
  { header: 'İlgili Kayıt', from: 'xl', cell: ({ relatedTypeName }) => relatedTypeName },
  {
    header: 'Durum',
    className: 'min-w-32',
    cell: ({ status, statusName }) => <LinkStatusBadge value={status} label={statusName} />,
  },
  { header: 'Geçerlilik', from: 'lg', cell: Expiry },
  { header: 'Oluşturma', from: 'xl', cell: ({ createdAt }) => formatTime(createdAt, TIME) },
]
