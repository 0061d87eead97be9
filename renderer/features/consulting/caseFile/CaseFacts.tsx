import { FileText, Lock, Pencil, RotateCcw, Trash2 } from 'lucide-react'
import { useState } from 'react'
import type { ConsultingCase } from '@/services/api/consulting'
import { ConsultingCaseStatus } from '@/services/enums/consulting'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatLocalDay } from '@/utils/localTimes'
import { formatMoney } from '@/utils/money'
import { type CaseDialog, CaseDialogs } from './CaseDialogs'
import { caseActions } from './caseActions'

/** A deadline is red from its own day on. */
const isDue = ({ deadlineDate, status }: ConsultingCase) =>
  status === ConsultingCaseStatus.Active && !!deadlineDate && deadlineDate.slice(0, 10) <= toLocalIsoDate(new Date())

export function CaseFacts({ detail }: { detail: ConsultingCase }) {
  const [dialog, open] = useState<CaseDialog>()
  const money = (amount: number) => formatMoney(amount, { unit: detail.currency })
  const facts = [
    ['Başlangıç', formatIsoDateDotted(detail.startDate)],
    ['Hedef Bitiş', formatIsoDateDotted(detail.targetDate)],
    ['Kritik Son Tarih', formatIsoDateDotted(detail.deadlineDate), isDue(detail)],
    ['Kapanış', formatLocalDay(detail.closedAt)],
    ['Sorumlu', detail.assignedStaffName || '-'],
    ['Partner', detail.partnerName || '-'],
    ['Anlaşma Bedeli', money(detail.agreedFee)],
    ['İndirim', money(detail.discountAmount)],
  ] as const
  return (
    <>
      <Panel title="Dosya Bilgileri" actions={<CaseButtons detail={detail} onOpen={open} />}>
        <dl className="grid grid-cols-2 gap-4 cw-md:grid-cols-4">
          {facts.map(([label, value, isRed]) => (
            <div key={label}>
              <dt className="text-faint text-sm">{label}</dt>
              <dd className={`font-medium tabular-nums ${isRed ? 'text-red-ink' : ''}`}>{value}</dd>
            </div>
          ))}
        </dl>
        <Text title="Açıklama" text={detail.description} />
        <Text title="Sonuç Notu" text={detail.outcomeNote} />
      </Panel>
      {dialog && <CaseDialogs dialog={dialog} detail={detail} onClose={() => open(undefined)} />}
    </>
  )
}

const Text = ({ title, text }: { title: string; text?: string | null }) =>
  text ? (
    <div className="mt-4 border-line border-t pt-4">
      <h3 className="text-faint text-sm">{title}</h3>
      <p className="whitespace-pre-line wrap-anywhere">{text}</p>
    </div>
  ) : null

function CaseButtons({ detail, onOpen }: { detail: ConsultingCase; onOpen: (dialog: CaseDialog) => void }) {
  const offers = caseActions(detail, useIsOwner())
  return (
    <>
      <Button size="sm" look="secondary" icon={Pencil} onClick={() => onOpen('edit')}>
        Düzenle
      </Button>
      {offers.close && (
        <Button size="sm" look="secondary" icon={Lock} onClick={() => onOpen('close')}>
          Kapat
        </Button>
      )}
      {offers.reopen && (
        <Button size="sm" look="secondary" icon={RotateCcw} onClick={() => onOpen('reopen')}>
          Yeniden Aç
        </Button>
      )}
      {offers.invoice && (
        <Button size="sm" look="secondary" icon={FileText} onClick={() => onOpen('invoice')}>
          Faturaya Aktar
        </Button>
      )}
      {offers.remove && <IconButton icon={Trash2} label="Sil" onClick={() => onOpen('delete')} />}
    </>
  )
}
