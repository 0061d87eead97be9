/*
 * Lets the user send a payment link by SMS, e-mail or WhatsApp, or record that it is handed over
 * by hand. The channel determines which stored addresses useRecipients offers; the user's pick, or
 * else the first address, is the one that gets the link. A sending can fail in two ways, as a
 * refused request or as an answer that reports a failed delivery, and both end in the same notice
 * inside the open dialog. A success closes the dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { customerQuery } from '@/services/api/customers'
import {
  type PaymentLink,
  type PaymentLinkSending,
  paymentLinkQuery,
  paymentLinksApi,
} from '@/services/api/paymentLinks'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { PaymentLinkChannel as Channel, PAYMENT_LINK_CHANNEL_LABELS } from '@/services/enums/paymentLinks'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { joined, textOrNull } from '@/utils/text'
import { FailedDelivery, type FailedSending, failedSendingOf } from '../FailedDelivery'
import { useLinkSharing } from './LinkButtons'
import { formatRecipient, isOtherFormOfPhone, type Recipient, recipientLabel, recipientsOf } from './recipients'
import { useWhatsAppConnection } from './useWhatsAppConnection'

interface SendPaymentLinkModalProps {
  /** May be a row of a list, which lacks the e-mail address. */
  link: PaymentLink
  onClose: () => void
}

/** Sends a link to an address that it or its customer's record holds. */
export function SendPaymentLinkModal({ link, onClose }: SendPaymentLinkModalProps) {
  const [channel, setChannel] = useState(Channel.Sms)
  // Undefined until the user picks an address for the current channel; until then the first one
  // offered applies.
  const [picked, pick] = useState<Recipient>()
  const [message, setMessage] = useState('')
  // The last attempt that failed. It stays on view until a later attempt succeeds or fails in its
  // turn.
  const [failed, setFailed] = useState<FailedSending | null>(null)
  const { recipients, isLoading } = useRecipients(link, channel)
  // Stays even if a colleague changes the customer's number: the link must not go to another one unnoticed.
  const chosen = picked ?? recipients[0]
  const share = useLinkSharing()

  // The key passed to the API belongs to the write and not to the click, so a retry after a lost
  // answer doesn't send the link twice.
  const send = useWrite({
    send: (data: PaymentLinkSending, { idempotencyKey }) => paymentLinksApi.send(link.id, data, idempotencyKey),
    changes: ['money'],
    failed: 'Ödeme linki gönderilemedi',
    errorText: whatsAppErrorText,
    // The request itself went through here, but the delivery may still have failed. Only an
    // explicit false counts as failure; an answer without isSuccess is reported as sent.
    onDone(delivery) {
      setFailed(delivery.isSuccess === false ? delivery : null)
      if (delivery.isSuccess === false) toast.error(delivery.errorMessage || 'Gönderim başarısız oldu')
      else toast.success(sentText(chosen))
    },
    // A failed delivery stops at the first half, so onClose isn't called and the notice can be
    // read. Otherwise the dialog closes.
    onClose: delivery => delivery.isSuccess === false || onClose(),
    // Runs when the request itself fails. failedSendingOf turns the error into the same shape as a
    // failed delivery, or the notice stays away if there is nothing to show.
    onFailed: error => setFailed(failedSendingOf(error)),
  })
  // An address is named only if it comes from the customer's record. Null stands for the link's
  // own address, and also for the manual channel, where nothing is chosen.
  const submit = () =>
    send.run({
      channel,
      recipient: chosen?.source === 'customer' ? chosen.value : null,
      message: textOrNull(message),
    })

  // Handing over by hand needs no address, so it can be submitted at once. The other channels wait
  // until the addresses are loaded and one is chosen; otherwise the link could go to the first
  // address before the user has seen them all.
  return (
    <RecordDialog
      isFinal
      title="Ödeme Linkini Gönder"
      size="2xl"
      submitLabel="Gönder"
      savingLabel="Gönderiliyor..."
      cancelLabel="Kapat"
      canSubmit={channel === Channel.Manual || (!isLoading && chosen !== undefined)}
      save={send}
      sideAction={
        <Button
          look="secondary"
          title="Kendi WhatsApp'ınızdan paylaşın (hesap bağlantısı gerekmez)"
          onClick={() => share(link)}
        >
          WhatsApp'ta Paylaş
        </Button>
      }
      onSubmit={submit}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p className="flex flex-wrap items-baseline gap-x-3">
          <strong className="text-lg">{formatMoney(link.amount, { unit: link.currency })}</strong>
          <span className="min-w-0 truncate font-mono text-muted text-sm">{link.paymentUrl}</span>
        </p>
        {failed && (
          <FailedDelivery to={addresseeOf(failed)} errorMessage={failed.errorMessage}>
            {chosen && isOtherFormOfPhone(failed.recipient, chosen.value) && (
              <p>
                Bu, seçtiğiniz <strong>{chosen.value}</strong> numarasının uluslararası (E.164) biçimidir — farklı bir
                alıcı değildir.
              </p>
            )}
            <p>Bu deneme gönderim geçmişine kaydedildi.</p>
          </FailedDelivery>
        )}
        <ChannelChoice
          value={channel}
          onChange={next => {
            setChannel(next)
            // A pick outranks the offered addresses, so without this reset a phone number picked
            // for SMS would remain the recipient after a change to e-mail.
            pick(undefined)
          }}
        />
        {channel !== Channel.Manual && (
          <RecipientChoice
            isEmail={channel === Channel.Email}
            isLoading={isLoading}
            recipients={recipients}
            value={chosen?.value ?? ''}
            onChange={value => pick(recipients.find(recipient => recipient.value === value))}
          />
        )}
        <FormField label="Özel Mesaj">
          <TextArea
            rows={2}
            placeholder="Boş bırakırsanız standart mesaj metni kullanılır (link dahil)"
            value={message}
            onChange={event => setMessage(event.target.value)}
          />
        </FormField>
        {channel === Channel.WhatsApp && (
          <p className="text-muted text-sm">
            Müşteriyle 24 saatlik yanıt penceresi kapalıysa serbest metin gönderilemez; sistem yapılandırılmış onaylı
            şablonu kullanır. Şablon tanımlı değilse gönderim başarısız olur.
          </p>
        )}
      </div>
    </RecordDialog>
  )
}

/**
 * The check before formatRecipient matters: for an empty address that function returns '-', which
 * would then stand behind the channel name.
 */
const addresseeOf = ({ channelName, recipient }: FailedSending) =>
  joined(' — ', channelName, recipient && formatRecipient(recipient))

/** A link that the user hands over has no recipient, even if the server names one. */
const sentText = (chosen: Recipient | undefined) =>
  chosen ? `Ödeme linki gönderildi — ${chosen.value}` : 'Ödeme linki gönderildi'

/** The addresses that the link can be sent to. Fetches those that `link` lacks. */
function useRecipients(link: PaymentLink, channel: Channel) {
  const { id, customerId } = link
  // Without access to the customers the record isn't requested at all, so the user isn't refused
  // anything and can still send to the link's own address.
  const mayReadCustomer = useAuthStore(session => session.hasModuleAccess('customers'))
  // The empty id merely satisfies the type, since the query is disabled when the link has no
  // customer.
  const customer = useQuery({ ...customerQuery(customerId ?? ''), enabled: Boolean(customerId) && mayReadCustomer })
  // The full link is fetched only when the e-mail channel is chosen and the given link has no
  // address. The other channels do without this request.
  const lacksEmail = channel === Channel.Email && !link.customerEmail
  const detail = useQuery({ ...paymentLinkQuery(id), enabled: lacksEmail })
  // Until the details arrive the address is undefined, and recipientsOf leaves it out.
  const contacts = lacksEmail ? { ...link, customerEmail: detail.data?.customerEmail } : link
  // If the customer can't be loaded, the link's own address is still offered once loading has
  // ended.
  return {
    recipients: recipientsOf(channel, { link: contacts, customer: customer.data }),
    isLoading: customer.isLoading || (lacksEmail && detail.isLoading),
  }
}

const HINTS = {
  [Channel.Sms]: 'Müşterinin telefonuna SMS olarak gönderilir',
  [Channel.Email]: 'Müşterinin e-posta adresine gönderilir',
  [Channel.WhatsApp]: 'Bağlı WhatsApp Business hesabından gönderilir',
  [Channel.Manual]: 'Gönderim kaydı oluşturulur, linki kendiniz iletirsiniz',
}

/**
 * The keys are the results of useWhatsAppConnection other than 'connected'. A new result there
 * needs a text here.
 */
const NO_WHATSAPP_HINTS = {
  checking: 'WhatsApp hesabı kontrol ediliyor...',
  missing: 'WhatsApp Business hesabı bağlı değil — WhatsApp > Bağlantı sayfasından bağlayın',
  off: `WhatsApp modülü kapalı — aşağıdaki "WhatsApp'ta Paylaş" ile kendi WhatsApp'ınızdan gönderebilirsiniz`,
}

function ChannelChoice({ value, onChange }: { value: Channel; onChange: (channel: Channel) => void }) {
  const connection = useWhatsAppConnection()
  const option = (channel: Channel) => {
    // WhatsApp is also blocked while the account is being checked, so it can't be chosen before
    // the connection is certain. The other channels don't depend on it.
    const isBlocked = channel === Channel.WhatsApp && connection !== 'connected'
    return {
      value: channel,
      label: PAYMENT_LINK_CHANNEL_LABELS[channel],
      hint: isBlocked ? NO_WHATSAPP_HINTS[connection] : HINTS[channel],
      disabled: isBlocked,
    }
  }
  const options = [Channel.Sms, Channel.Email, Channel.WhatsApp, Channel.Manual].map(option)
  return <ChoiceButtons label="Kanal" options={options} value={value} onChange={onChange} />
}

interface RecipientChoiceProps {
  isEmail: boolean
  isLoading: boolean
  recipients: readonly Recipient[]
  /**
   * The address itself identifies the choice, which works because recipientsOf drops duplicates.
   * Empty if nothing can be chosen.
   */
  value: string
  onChange: (value: string) => void
}

function RecipientChoice({ isEmail, isLoading, recipients, value, onChange }: RecipientChoiceProps) {
  // Must come before the check for an empty list; otherwise the notice that no address is stored
  // would flash up while the addresses are still loading.
  if (isLoading) return <p className="text-muted">Kayıtlı iletişim bilgileri yükleniyor...</p>
  if (recipients.length === 0)
    return (
      <Notice tone="amber">
        Bu linkte ve bağlı müşteri kaydında kayıtlı bir {isEmail ? 'e-posta adresi' : 'telefon numarası'} yok. Güvenlik
        gereği yalnızca kayıtlı iletişim bilgilerine gönderim yapılabilir. Önce müşteri kaydını güncelleyin ya da linki
        bu bilgiyle yeniden oluşturun. Dilerseniz "Manuel" kanalını seçip linki kendiniz iletebilirsiniz.
      </Notice>
    )
  // Begins with a space because it is appended to the hint's last sentence. E-mail addresses get
  // no such addition.
  const phoneHint = ' Numara gönderim geçmişinde uluslararası biçimde (+90 ...) görünebilir; hedef aynıdır.'
  return (
    <FormField
      label={isEmail ? 'Alıcı E-posta' : 'Alıcı Telefon'}
      hint={`Yalnızca linkte veya müşteri kaydında KAYITLI iletişim bilgilerine gönderim yapılabilir; serbest alıcı girilemez.${isEmail ? '' : phoneHint}`}
    >
      <SelectInput
        options={recipients.map(recipient => ({ value: recipient.value, label: recipientLabel(recipient) }))}
        value={value}
        onChange={event => onChange(event.target.value)}
      />
    </FormField>
  )
}
