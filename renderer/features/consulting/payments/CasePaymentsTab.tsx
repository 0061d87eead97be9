/*
 * Shows the installments of one consulting case with its net, collected and remaining sums, and
 * opens the dialogs that change them. A single state value says which dialog is open and, for
 * collecting or deleting, on which installment. The header buttons and the row buttons set that
 * value, and the close function shared by the dialogs clears it. Users who may not see payments
 * get a short text instead of the table and dialogs.
 */
import { HandCoins, ListPlus, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import {
  type ConsultingCase,
  type ConsultingPayment,
  consultingCaseQuery,
  consultingPaymentsApi,
} from '@/services/api/consulting'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditedRecord } from '@/ui/EditedRecord'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { CaseInstallmentStatusBadge } from '../badges'
import { ConfirmDeletion } from '../ConfirmDeletion'
import { AddInstallmentModal } from './AddInstallmentModal'
import { CollectPaymentModal } from './CollectPaymentModal'
import { CreatePaymentPlanModal } from './CreatePaymentPlanModal'
import { planFigures, unplannedFee } from './plannedFee'

/**
 * Only collecting and deleting concern an existing installment, so only they carry a payment. The
 * union makes the compiler demand one there and lets the dialogs below read open.payment without a
 * null check. No open dialog is the undefined state, not a member of this type.
 */
type Open = { what: 'plan' | 'add' } | { what: 'collect' | 'delete'; payment: ConsultingPayment }

export function CasePaymentsTab({ detail }: { detail: ConsultingCase }) {
  const isOwner = useIsOwner()
  const [open, setOpen] = useState<Open>()
  const close = () => setOpen(undefined)
  // Being the owner is not enough: a case marked as restricted shows the text too. This return has
  // to stay below the hooks above, because React needs the same hooks in the same order on each
  // render.
  if (!isOwner || detail.paymentsRestricted)
    return (
      <p className="rounded-lg border border-line bg-surface p-6">
        Ödeme planı görüntüleme/işlem yetkisi yalnızca işletme sahibindedir.
      </p>
    )
  // Shared by the two dialogs that add installments. Both get the case as read through this query,
  // not the detail prop of the tab, and planFigures picks the net fee and the installment amounts
  // that count as seen by the user.
  const onPlan = {
    query: consultingCaseQuery(detail.id),
    seen: planFigures,
    errorText: 'Dosya yüklenemedi',
    onClose: close,
  }
  // Negative when the installments add up to more than the net fee. With a net fee of 900 and
  // installments of 1000 it is -100, and the notice turns the sign round to show 100. Without an
  // agreed fee it is 0, so no notice appears.
  const unplanned = unplannedFee(detail)
  const money = (amount: number) => formatMoney(amount, { unit: detail.currency })
  return (
    <>
      <Panel
        title="Ödeme Planı"
        actions={
          <>
            <Button size="sm" look="secondary" icon={Plus} onClick={() => setOpen({ what: 'add' })}>
              Taksit Ekle
            </Button>
            <Button size="sm" icon={ListPlus} onClick={() => setOpen({ what: 'plan' })}>
              Ödeme Planı Oluştur
            </Button>
          </>
        }
      >
        <p className="mb-3 text-muted tabular-nums">
          Net: {money(detail.netFee)} • Tahsil: {money(detail.paidAmount)} • Kalan: {money(detail.remainingAmount ?? 0)}
        </p>
        {unplanned < 0 && (
          <Notice tone="amber" className="mb-3">
            Taksitler net bedeli {money(-unplanned)} aşıyor.
          </Notice>
        )}
        {detail.payments.length === 0 ? (
          <p className="py-6 text-center text-faint">Taksit tanımlı değil. "Ödeme Planı Oluştur" ile taksitlendirin.</p>
        ) : (
          <DataTable label="Taksitler" rows={detail.payments} columns={[...COLUMNS, actionColumn(setOpen)]} />
        )}
      </Panel>
      {open?.what === 'plan' && (
        <EditedRecord {...onPlan} title="Ödeme Planı Oluştur">
          {read => <CreatePaymentPlanModal detail={read} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'add' && (
        <EditedRecord {...onPlan} title="Taksit Ekle">
          {read => <AddInstallmentModal detail={read} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'collect' && (
        <CollectPaymentModal caseId={detail.id} paymentId={open.payment.id} onClose={close} />
      )}
      {open?.what === 'delete' && (
        <ConfirmDeletion
          title="Taksiti Sil"
          message={`${open.payment.installmentNo}. taksiti silmek istediğinize emin misiniz? Tahsilat yapılmış taksitler silinemez.`}
          send={() => consultingPaymentsApi.delete(open.payment.id)}
          done="Taksit silindi"
          failed="Taksit silinemedi"
          onClose={close}
        />
      )}
    </>
  )
}

/**
 * The overdue flag comes with the payment; no date is compared here.
 */
const DueDate = ({ payment: { dueDate, isOverdue } }: { payment: ConsultingPayment }) => (
  <span className={isOverdue ? 'font-bold text-red-ink' : ''}>{formatIsoDateDotted(dueDate)}</span>
)

/**
 * These columns need nothing from the component, so they are built once. The action column needs
 * the state setter and is appended during rendering.
 */
const COLUMNS: Column<ConsultingPayment>[] = [
  { header: '#', cell: ({ installmentNo }) => installmentNo },
  { header: 'Açıklama', isMain: true, cell: ({ description }) => description || '-' },
  { header: 'Vade', from: 'sm', cell: payment => <DueDate payment={payment} /> },
  { header: 'Tutar', className: 'money', cell: ({ amount, currency }) => formatMoney(amount, { unit: currency }) },
  {
    header: 'Tahsil',
    from: 'lg',
    className: 'money text-green-ink',
    // Rows use the currency of the payment itself, while the summary above the table uses that of
    // the case.
    cell: ({ paidAmount, currency }) => formatMoney(paidAmount, { unit: currency }),
  },
  {
    header: 'Kalan',
    from: 'md',
    className: 'money text-orange-ink',
    cell: ({ remainingAmount, currency }) => formatMoney(remainingAmount, { unit: currency }),
  },
  {
    header: 'Durum',
    // Overdue is a flag beside the status, not one of its values, so an installment can show both
    // badges.
    cell: ({ status, statusName, isOverdue }) => (
      <span className="flex flex-wrap gap-1">
        <CaseInstallmentStatusBadge value={status} label={statusName} />
        {isOverdue && <ToneBadge tone="red">Gecikmiş</ToneBadge>}
      </span>
    ),
  },
]

/**
 * A function, because the buttons must reach the dialog state of the tab. It hands over the whole
 * payment, from which the dialogs take the id and the installment number.
 */
const actionColumn = (onOpen: (open: Open) => void): Column<ConsultingPayment> => ({
  header: 'İşlem',
  isActions: true,
  // Collecting is offered only while something remains to be paid. Deleting is offered on each
  // row, and its confirmation text tells the user about installments that already have
  // collections.
  cell: payment => (
    <span className="flex">
      {payment.remainingAmount > 0 && (
        <IconButton icon={HandCoins} label="Tahsilat" onClick={() => onOpen({ what: 'collect', payment })} />
      )}
      <IconButton icon={Trash2} label="Sil" onClick={() => onOpen({ what: 'delete', payment })} />
    </span>
  ),
})
