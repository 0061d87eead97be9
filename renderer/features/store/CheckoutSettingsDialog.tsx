/*
 * Loads the shop's stored checkout settings, lets the owner edit them in a form and writes them
 * back. EditedInPlace hands the query result to Settings, which copies the three editable values
 * into form state. The notices below the fields keep reading the stored settings, so screen and
 * store can be compared. Both the switch and the submit go through the fee consent hook, and the
 * save runs only from its callbacks, which may carry a disclosure version to send along. A save
 * refused for a missing acknowledgement asks again and then repeats the same request.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CircleCheck } from 'lucide-react'
import { FeeDisclosureNotice } from '@/features/payments/FeeDisclosureDialog'
import { isFeeAckRequiredError } from '@/features/payments/feeDisclosure'
import { useFeeConsent } from '@/features/payments/useFeeConsent'
import {
  type CheckoutRequest,
  type CheckoutSettings,
  checkoutSettingsQuery,
  ecommerceCheckoutApi,
} from '@/services/api/marketplacePayout'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { EditedInPlace } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { DialogActions, Modal } from '@/ui/Modal'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { SentFields } from '@/ui/SentFields'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { SHOPPING_SITE } from '@/utils/build'
import {
  onlinePaymentAvailabilityText,
  shippingFeeFault,
  shippingFeeSummary,
  thresholdFault,
  waitsForFeesOnly,
} from './payout/checkoutRules'
import { payoutErrorText } from './payout/payoutLabels'

/** The shop's shipping fee, and whether shoppers may pay by card. */
export const CheckoutSettingsDialog = ({ onClose }: { onClose: () => void }) => (
  <Modal title="E-ticaret Kargo & Online Ödeme" size="lg" onClose={onClose}>
    <EditedInPlace query={checkoutSettingsQuery()} errorText="Ayarlar yüklenemedi.">
      {settings => <Settings settings={settings} onClose={onClose} />}
    </EditedInPlace>
  </Modal>
)

/**
 * Adds the accepted disclosure version to a request. Without a version the request is returned as
 * it is, so the server is not told of an acceptance that did not happen. On a retry the spread
 * comes first, so a new version replaces one already in the request.
 */
const withFees = (request: CheckoutRequest, version?: string) =>
  version ? { ...request, acceptMarketplaceFeeDisclosureVersion: version } : request

/**
 * Users who are not the owner still see all values, but the inputs and the switch are disabled and
 * the submit button is left out.
 */
function Settings({ settings, onClose }: { settings: CheckoutSettings; onClose: () => void }) {
  const isOwner = useIsOwner()
  const queryClient = useQueryClient()
  const fees = useFeeConsent(settings.marketplaceFeeAck)
  const save = useWrite({
    send: ecommerceCheckoutApi.update,
    changes: ['store', 'settings'],
    done: 'E-ticaret kargo ve ödeme ayarları kaydedildi.',
    failed: 'Ayarlar kaydedilemedi.',
    errorText: payoutErrorText,
    // The answer goes under the same key the dialog loads from, so the cache holds the saved state
    // without waiting for another fetch.
    onDone: answer => queryClient.setQueryData(checkoutSettingsQuery().queryKey, answer),
    // Handles only the refusal that asks for a fee acknowledgement; for other errors the
    // expression is false and nothing is asked. The retry builds on the request that was sent, not
    // on the form's current values, so what is repeated is what the user submitted.
    onFailed: (error, sent) =>
      isFeeAckRequiredError(error) && fees.askAgain(version => save.run(withFees(sent, version))),
    onClose,
  })
  // An absent amount becomes null, the form's value for an empty field, while a stored 0 stays 0
  // because ?? replaces only null and undefined.
  const form = useForm({
    initialValues: {
      shippingFee: settings.shippingFee ?? null,
      freeShippingThreshold: settings.freeShippingThreshold ?? null,
      onlinePaymentEnabled: settings.onlinePaymentEnabled,
    },
    // The first fault wins: with both amounts faulty, the shipping fee's text is returned and the
    // threshold is not looked at.
    refuse: values => shippingFeeFault(values.shippingFee) ?? thresholdFault(values.freeShippingThreshold),
    // Passes on whether online payment will be on after the save. The request is sent from the
    // callback, so it waits until the consent step lets it continue.
    onSubmit: values => fees.ask('save', values.onlinePaymentEnabled, version => save.run(withFees(values, version))),
  })
  const { shippingFee, freeShippingThreshold, onlinePaymentEnabled } = form.values
  // Worked out on each render from the typed values, so each field shows its own fault, even when
  // both have one. Either fault disables the submit button and hides the summary of what customers
  // will see.
  const [feeFault, limitFault] = [shippingFeeFault(shippingFee), thresholdFault(freeShippingThreshold)]
  const fault = feeFault ?? limitFault
  const isSaving = save.isPending || form.isReading
  // Asks with the value the switch would get, and changes the form only in the callback. With the
  // switch off, it asks with true and then sets true; if the callback never runs, the switch stays
  // off. Nothing is stored until the form is submitted.
  const toggle = () =>
    fees.ask('tick', !onlinePaymentEnabled, () => form.setValue('onlinePaymentEnabled', !onlinePaymentEnabled))
  return (
    <form noValidate onSubmit={form.handleSubmit} className="space-y-4">
      {!isOwner && <p className="rounded-md bg-sunken px-4 py-2">Bu ayarları yalnız işletme sahibi değiştirebilir.</p>}
      <SentFields isSending={isSaving} className="min-w-0 space-y-4">
        <FormField
          label="Kargo ücreti (₺)"
          error={feeFault}
          hint="Boş bırakılırsa kargo ücretsizdir (0 TL). KDV dahil tutardır."
        >
          <MoneyInput placeholder="Ücretsiz (0 TL)" disabled={!isOwner} {...form.control('shippingFee')} />
        </FormField>
        <FormField
          label="Ücretsiz kargo eşiği (₺)"
          error={limitFault}
          hint="Boş bırakılırsa eşik yoktur. Sepet tutarı (indirim sonrası, KDV dahil) bu tutara ulaşırsa kargo ücretsiz olur."
        >
          <MoneyInput placeholder="Eşik yok" disabled={!isOwner} {...form.control('freeShippingThreshold')} />
        </FormField>
        {!fault && (
          <p>
            Müşteriye gösterilecek: <strong>{shippingFeeSummary(shippingFee, freeShippingThreshold)}</strong>
          </p>
        )}
        <div className="flex items-start gap-4 rounded-md border border-line p-4">
          <div>
            <h3 className="font-medium">Kartla online ödeme (PayTR)</h3>
            <p className="text-muted text-sm">
              Açıkken {SHOPPING_SITE}'da müşteriler siparişi kartla ödeyebilir. Tahsilat PayTR pazaryeri hesabına düşer
              ve teslimattan sonra IBAN'ınıza aktarılır (yalnız PayTR ücreti düşülür, platform komisyon almaz).
            </p>
          </div>
          <ToggleSwitch
            label="Kartla online ödeme (PayTR)"
            value={onlinePaymentEnabled}
            disabled={!isOwner}
            onToggle={toggle}
          />
        </div>
      </SentFields>
      <FeeDisclosureNotice
        ack={settings.marketplaceFeeAck}
        offText="Onaylayana kadar online kartla ödeme KAPALI: Tarvesa müşterileri yalnız mağazaya ödeme seçeneğiyle sipariş verebilir."
        isOnlineStored={settings.onlinePaymentEnabled}
        isOnlineOnScreen={onlinePaymentEnabled}
        confirmedVersion={fees.confirmedVersion}
        canAccept={isOwner}
        onOpen={fees.show}
      />
      <Availability settings={settings} />
      <p className="text-faint text-sm">
        Online ödemesi beklenen sipariş, ödeme alınana kadar onaylanamaz, kargolanamaz ve teslim edilemez; süresi içinde
        ödenmezse otomatik iptal edilir. Durum bilgisi kaydettikten sonra güncellenir.
      </p>
      {isOwner && (
        <DialogActions>
          <Button type="submit" disabled={Boolean(fault)} busy={isSaving && 'Kaydediliyor...'}>
            Kaydet
          </Button>
        </DialogActions>
      )}
      {fees.dialog}
    </form>
  )
}

/**
 * Tells whether shoppers can pay online now, judged by the stored settings. Moving the switch in
 * the form therefore does not change this text.
 */
function Availability({ settings }: { settings: CheckoutSettings }) {
  const obstacle = onlinePaymentAvailabilityText(settings)
  // Shows nothing when the fee acknowledgement is the only thing awaited, since the fee notice
  // rendered just above already covers that case. Otherwise an obstacle text gives the amber
  // notice, and no text gives the green line.
  if (waitsForFeesOnly(settings)) return null
  return obstacle ? (
    <Notice tone="amber">{obstacle}</Notice>
  ) : (
    <p className="flex items-center gap-2 text-green-ink">
      <CircleCheck size={16} aria-hidden /> Online ödeme şu an müşterilere gösteriliyor.
    </p>
  )
}
