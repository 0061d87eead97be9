import { useQuery } from '@tanstack/react-query'
import { Send, TriangleAlert } from 'lucide-react'
import { type PaymentLink, type PaymentLinkDelivery, paymentLinkQuery } from '@/services/api/paymentLinks'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { Button } from '@/ui/Button'
import { FactBox } from '@/ui/FactBox'
import { LoadingState } from '@/ui/loading'
import { Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { CopyLinkButton, OpenLinkButton, ShareLinkButton } from './LinkButtons'
import { LinkStatusBadge } from './LinkStatusBadge'
import { canSendPaymentLink, paidDifference } from './linkRules'
import { formatRecipient } from './recipients'

interface PaymentLinkDetailModalProps {
  paymentLinkId: string
  onClose: () => void
  onSend: (link: PaymentLink) => void
}

export function PaymentLinkDetailModal({ paymentLinkId, onClose, onSend }: PaymentLinkDetailModalProps) {
  const link = useQuery(paymentLinkQuery(paymentLinkId))
  return (
    <Modal title="Ödeme Linki Detayı" size="3xl" onClose={onClose}>
      <QueryView
        query={link}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText={whatsAppErrorText(link.error, 'Ödeme linki yüklenemedi')}
      >
        {data => (
          <div className="space-y-5">
            <Head link={data} onSend={() => onSend(data)} />
            {data.status === PaymentLinkStatus.UnderReview && <ReviewWarning />}
            <Address link={data} />
            <Facts link={data} />
            <DifferenceNote link={data} />
            <Deliveries deliveries={data.deliveries ?? []} />
          </div>
        )}
      </QueryView>
    </Modal>
  )
}

const Head = ({ link, onSend }: { link: PaymentLink; onSend: () => void }) => (
  <div className="flex flex-wrap items-start justify-between gap-4">
    <div className="min-w-0">
      <p className="font-semibold text-2xl tabular-nums">{formatMoney(link.amount, { unit: link.currency })}</p>
      <div className="my-2 flex flex-wrap gap-2">
        <LinkStatusBadge value={link.status} label={link.statusName} />
        <ToneBadge tone="blue">{link.relatedTypeName}</ToneBadge>
        {(link.installmentCount ?? 1) > 1 && <ToneBadge tone="purple">{link.installmentCount} taksit</ToneBadge>}
      </div>
      {link.description && <p className="whitespace-pre-line text-muted wrap-anywhere">{link.description}</p>}
    </div>
    {canSendPaymentLink(link) && (
      <Button icon={Send} onClick={onSend}>
        Gönder
      </Button>
    )}
  </div>
)

const ReviewWarning = () => (
  <Notice tone="amber" className="flex gap-3">
    <TriangleAlert size={20} aria-hidden className="shrink-0" />
    <div>
      <p className="font-semibold">Eksik tahsilat — link incelemeye alındı</p>
      <p>
        Bu link için tutarından düşük bir çekim bildirildi. Güvenlik gereği link ödemeye KAPATILDI: müşteri aynı linkten
        tekrar ödeme yapamaz ve link yeniden gönderilemez. Tahsilatı kontrol edip linki <strong>iptal edin</strong> ve
        gerekiyorsa yeni bir ödeme linki oluşturun.
      </p>
    </div>
  </Notice>
)

const Address = ({ link }: { link: PaymentLink }) => (
  <div className="flex items-center gap-1 rounded-md bg-sunken px-4 py-2">
    <div className="mr-auto min-w-0">
      <p className="text-faint text-xs">Ödeme Sayfası Linki</p>
      <p className="font-mono text-sm wrap-anywhere">{link.paymentUrl}</p>
    </div>
    <CopyLinkButton link={link} label="Kopyala" />
    <ShareLinkButton link={link} />
    <OpenLinkButton link={link} label="Yeni sekmede aç" />
  </div>
)

const TIME = 'dd.MM.yyyy HH:mm'

function Facts({ link }: { link: PaymentLink }) {
  const { amount, paidAmount, currency, status } = link
  const money = (sum: number | null | undefined) => formatMoney(sum, { unit: currency, missing: '-' })
  return (
    <dl className="grid gap-3 cw-xs:grid-cols-2 cw-md:grid-cols-3">
      <FactBox label="Müşteri" value={link.customerName || 'Serbest link'} />
      <FactBox label="Telefon" value={link.customerPhone} />
      <FactBox label="E-posta" value={link.customerEmail} />
      <FactBox label="Son Geçerlilik" value={formatTime(link.expiresAt, TIME)} />
      <FactBox label="Ödeme Tarihi" value={formatTime(link.paidAt, TIME)} />
      <FactBox label="Tahsil Edilen (cariye işlenen)" value={status === PaymentLinkStatus.Paid ? money(amount) : '-'} />
      <FactBox label="Karttan Çekilen" value={money(paidAmount)} />
      <FactBox label="Oluşturma" value={formatTime(link.createdAt, TIME)} />
      <FactBox mono label="İşlem No" value={link.transactionId} />
    </dl>
  )
}

const DIFFERENCE_TEXTS = {
  interest:
    ' — aradaki fark taksit/vade farkıdır, bankaya gider; cironuza ve müşteri carisine yalnızca tahsil edilen tutar işlenir.',
  shortfall: ' — çekilen tutar link tutarından farklı; kayıt manuel incelenmelidir.',
}

function DifferenceNote({ link }: { link: PaymentLink }) {
  const difference = paidDifference(link)
  if (!difference) return null
  const unit = link.currency
  return (
    <Notice tone="blue">
      Tahsil edilen: <strong>{formatMoney(link.amount, { unit })}</strong> · Karttan çekilen:{' '}
      <strong>{formatMoney(link.paidAmount, { unit })}</strong>
      {DIFFERENCE_TEXTS[difference]}
    </Notice>
  )
}

const Deliveries = ({ deliveries }: { deliveries: readonly PaymentLinkDelivery[] }) => (
  <section>
    <h3 className="mb-2 font-semibold">Gönderim Geçmişi</h3>
    {deliveries.length === 0 && <p className="text-faint">Bu link henüz gönderilmedi</p>}
    <ul className="divide-y divide-line">
      {deliveries.map(({ id, channelName, recipient, sentAt, errorMessage, isSuccess }) => (
        <li key={id} className="flex items-start justify-between gap-3 py-2">
          <div className="min-w-0 wrap-anywhere">
            <p>
              {channelName} — {formatRecipient(recipient)}
            </p>
            <p className="text-faint text-sm">{formatTime(sentAt, TIME)}</p>
            {errorMessage && <p className="text-red-ink text-sm">{errorMessage}</p>}
          </div>
          <ToneBadge tone={isSuccess ? 'green' : 'red'}>{isSuccess ? 'Başarılı' : 'Başarısız'}</ToneBadge>
        </li>
      ))}
    </ul>
  </section>
)
