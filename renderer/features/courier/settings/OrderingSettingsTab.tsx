/*
 * Lets the owner set how guests order from the web menu, and shows the same settings locked to
 * other users. Edits are kept apart from the stored settings and laid over them to make the form
 * that the sections display. On saving, the current settings are fetched again, the edits are
 * applied to them, and the resulting patch is sent. Online card payment also needs consent to a
 * fee disclosure, so ticking that method and saving both pass through `fees`, and a save that the
 * server refuses for lack of consent is repeated once consent is given.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { FeeDisclosureNotice } from '@/features/payments/FeeDisclosureDialog'
import { feeDisclosureErrorText, isFeeAckRequiredError } from '@/features/payments/feeDisclosure'
import { useFeeConsent } from '@/features/payments/useFeeConsent'
import {
  type MenuOrderingPatch,
  type MenuOrderingSettings,
  menuOrderingSettingsApi,
  menuOrderingSettingsQuery,
} from '@/services/api/menuOrdering'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { applyEdits, type Edits, useEdits } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { toggleChoice } from '@/utils/lists'
import { MarketplaceListing } from './MarketplaceListing'
import { isOnlinePaymentOn, type OrderingForm, orderingForm, orderingPatch, refuseOrdering } from './orderingPatch'

/** How guests order from the business's menu in the web, and from the restaurants' marketplace. */
export const OrderingSettingsTab = () => (
  <QueryView
    query={useQuery(menuOrderingSettingsQuery())}
    loading={<LoadingState message="Sipariş alma ayarları yükleniyor..." />}
    errorTitle="Sipariş Alma"
    errorText="Sipariş alma ayarları yüklenemedi. Bağlantınızı kontrol edin; sorun sürerse bu ayarlar için erişim yetkiniz olmayabilir."
  >
    {settings => <SettingsForm settings={settings} />}
  </QueryView>
)

export interface OrderingSectionProps {
  /**
   * Stored settings with the unsaved edits applied; inputs show these values.
   */
  form: OrderingForm
  /**
   * Settings as the server last gave them, for facts that the user does not edit here, such as the
   * available payment methods.
   */
  stored: MenuOrderingSettings
  /**
   * Takes only the fields that change, so a section can leave the others alone.
   */
  change: (changes: Partial<OrderingForm>) => void
}

function SettingsForm({ settings }: { settings: MenuOrderingSettings }) {
  const isOwner = useIsOwner()
  // `edits` holds just the user's changes, while `form` is the complete result. Saving sends
  // `edits`, so that fields the user did not touch can take their newest stored values.
  const { values: form, isInDoubt, change, reset, edits, drop, noteTry } = useEdits(orderingForm(settings))
  const fees = useFeeConsent(settings.marketplaceFeeAck)
  // The callbacks may refer to `save` although it is still being assigned, because they run only
  // after a save has started.
  const save = useOrderingSave({
    onTry: noteTry,
    // Only the edits that were sent are handed to `drop`, not the current ones, because the form
    // can still be changed while the request is under way.
    onSaved: sent => {
      drop(sent)
      fees.forget()
    },
    // Repeats the save with the same edits after consent. `feeVersion` comes last in the spread,
    // so it replaces the version of the refused attempt, if there was one.
    onAckRequired: sent => fees.askAgain(feeVersion => save.run({ ...sent, feeVersion })),
  })
  // A null patch means that the form asks for nothing different from the stored settings. An edit
  // that was typed and then undone by hand therefore does not count as unsaved, unless an earlier
  // attempt left the state in doubt.
  const isUnsaved = orderingPatch(form, settings) !== null || isInDoubt
  // A refusal disables Save and takes the place of the note about unsaved changes.
  const refusal = refuseOrdering(form)

  // Saving happens inside the callback, so `fees` decides when it runs and which disclosure
  // version goes with it. The second argument tells it whether the form would have online payment
  // on.
  const submit = () => fees.ask('save', isOnlinePaymentOn(form), feeVersion => save.run({ ...edits, feeVersion }))
  // Works out the next list first, because consent depends on the state after the click. With cash
  // chosen, ticking `online` gives both methods and may lead to the question. Unticking it gives a
  // list without `online`, so `isCardTicked` is false. The form changes only when the callback
  // runs, so the box stays unticked until then.
  const toggleMethod = (method: string) => {
    const paymentMethods = toggleChoice(form.paymentMethods, method)
    const isCardTicked = method === 'online' && paymentMethods.includes(method)
    fees.ask('tick', isCardTicked && isOnlinePaymentOn({ ...form, paymentMethods }), () => change({ paymentMethods }))
  }
  const section = { form, stored: settings, change }
  // The fee notice stands outside the `Lockable` around the payment methods, because a disabled
  // fieldset would also disable the notice's buttons. The notice gets its own permission through
  // `canAccept`. The footer with Save is left out entirely for users who are not the owner.
  return (
    <div className="max-w-240 space-y-4">
      <p className="text-muted">
        QR menünüzden (Lorvik) müşterilerinizin sipariş vermesini yönetin. Gelen siparişler{' '}
        <strong>Paket Sipariş → Siparişler</strong> ekranındaki <strong>“QR Menü”</strong> sekmesine düşer.
      </p>
      {!isOwner && (
        <p className="rounded-md bg-sunken px-4 py-2">
          Bu ayarları yalnızca işletme sahibi değiştirebilir. Mevcut durumu görüntülüyorsunuz.
        </p>
      )}
      <Panel title="Sipariş Alma">
        <Checkbox
          checked={form.enabled}
          disabled={!isOwner}
          hint="Kapalıyken menü yalnızca görüntülenir; sepet ve sipariş butonları çıkmaz."
          onChange={() => change({ enabled: !form.enabled })}
        >
          QR menüden sipariş alınsın
        </Checkbox>
      </Panel>
      <Lockable isLocked={!isOwner || !form.enabled}>
        <OrderKinds {...section} />
        <Amounts {...section} />
      </Lockable>
      <Panel title="Ödeme Yöntemleri">
        <Lockable isLocked={!isOwner || !form.enabled}>
          <PaymentMethods {...section} onToggle={toggleMethod} />
        </Lockable>
        {settings.availablePaymentMethods.includes('online') && (
          <div className="mt-3">
            <FeeDisclosureNotice
              ack={settings.marketplaceFeeAck}
              offText="Onaylayana kadar online kartla ödeme KAPALI (platformun PayTR pazaryeri hesabı üzerinden). Kapıda nakit/kart ödeme etkilenmez; kendi PayTR sanal POS hesabınız tanımlıysa o yolla alınan ödemeler bu onaydan etkilenmez."
              isOnlineStored={settings.paymentMethods.includes('online')}
              isOnlineOnScreen={isOnlinePaymentOn(form)}
              confirmedVersion={fees.confirmedVersion}
              canAccept={isOwner}
              onOpen={fees.show}
            />
          </div>
        )}
      </Panel>
      <Lockable isLocked={!isOwner || !form.enabled}>
        <Limits {...section} />
        <Panel title="Canlı Destek">
          <Checkbox
            checked={form.chatEnabled}
            hint="Müşteri menüden size yazabilir; mesajlar paneldeki sohbet penceresine düşer."
            onChange={() => change({ chatEnabled: !form.chatEnabled })}
          >
            QR menüde canlı destek sohbeti açık olsun
          </Checkbox>
          {!form.enabled && (
            <p className="mt-1 text-faint text-sm">
              Sipariş alma kapalıyken canlı destek de müşteriye kapalıdır (iki anahtar birlikte çalışır).
            </p>
          )}
        </Panel>
      </Lockable>
      {typeof settings.dulmaroListed === 'boolean' && settings.availableCuisines && (
        <MarketplaceListing {...section} cuisines={settings.availableCuisines} isLocked={!isOwner || !form.enabled} />
      )}
      {isOwner && (
        <div className="flex flex-wrap items-center justify-end gap-3">
          <p className={`mr-auto ${refusal ? 'text-red-ink' : 'text-muted'}`}>
            {refusal ?? (isUnsaved && 'Kaydedilmemiş değişiklikler var.')}
          </p>
          <Button look="secondary" disabled={!isUnsaved || save.isPending} onClick={reset}>
            Geri Al
          </Button>
          <Button disabled={!isUnsaved || Boolean(refusal)} busy={save.isPending && 'Kaydediliyor...'} onClick={submit}>
            Kaydet
          </Button>
        </div>
      )}
      {fees.dialog}
    </div>
  )
}

/**
 * Adds the accepted version only if there is one, so an ordinary save does not mention the
 * disclosure.
 */
const withFees = (patch: MenuOrderingPatch, version?: string) =>
  version ? { ...patch, acceptMarketplaceFeeDisclosureVersion: version } : patch

/**
 * The version travels with the edits so that a failed save can be repeated from this one object.
 * It is not a form field, and `send` separates it before the edits are applied.
 */
type SentEdits = Edits<OrderingForm> & { feeVersion?: string }

interface OrderingSaveOptions {
  /**
   * Called after the settings are read and just before the update is sent.
   */
  onTry: (edits: Edits<OrderingForm>) => void
  onSaved: (sent: SentEdits) => void
  /**
   * Called only when the server refused for lack of consent; gets the complete failed input, for
   * the repeat.
   */
  onAckRequired: (sent: SentEdits) => void
}

function useOrderingSave({ onTry, onSaved, onAckRequired }: OrderingSaveOptions) {
  const queryClient = useQueryClient()
  return useWrite({
    async send({ feeVersion, ...edits }: SentEdits) {
      // `staleTime: 0` forces a request even if the cache has settings. If another device has
      // raised the minimum amount from 50 to 80 and this user edits only the delivery fee, the
      // edits are laid over 80, so the old 50 is not written back. If this read fails, no update
      // is sent.
      const now = await queryClient.fetchQuery({ ...menuOrderingSettingsQuery(), staleTime: 0 })
      // Both arguments derive from the same fresh answer, so the patch is relative to what is
      // stored now and not to what the screen showed.
      const patch = orderingPatch(applyEdits(edits, orderingForm(now)), now)
      // Must come before the update: if the connection breaks during it, the client cannot tell
      // whether the server applied the edits. A failure of the read above leaves no such doubt,
      // and does not get this far.
      onTry(edits)
      // A null patch still leads to a request, with an empty body or with just the accepted
      // disclosure version. Consent can thus be recorded even if the settings already match.
      return menuOrderingSettingsApi.update(withFees(patch ?? {}, feeVersion))
    },
    changes: ['settings', 'store'],
    done: 'Sipariş alma ayarları kaydedildi.',
    failed: 'Sipariş alma ayarları kaydedilirken hata oluştu.',
    errorText: feeDisclosureErrorText,
    onDone: (answer, sent) => {
      // The answer goes into the cache before `onSaved` drops the edits. In the other order, the
      // form could fall back to the old stored values for a moment.
      queryClient.setQueryData(menuOrderingSettingsQuery().queryKey, answer)
      onSaved(sent)
    },
    // Other errors only show their text. The edits are not dropped on failure, so the user can try
    // again.
    onFailed: (error, sent) => isFeeAckRequiredError(error) && onAckRequired(sent),
  })
}

/**
 * A disabled fieldset disables each form control inside it, so the sections need no lock property
 * of their own. A control inside cannot opt out, so anything that must stay usable has to be
 * placed outside.
 */
const Lockable = ({ isLocked, children }: { isLocked: boolean; children: ReactNode }) => (
  <fieldset disabled={isLocked} className="space-y-4 disabled:opacity-60">
    {children}
  </fieldset>
)

function OrderKinds({ form, change }: OrderingSectionProps) {
  // Undefined while loading and after a failure, in which case the table checkboxes are shown as
  // if table ordering were not managed elsewhere. When the notice replaces them, `tableEnabled`
  // and `tableRequiresLogin` keep their values in the form. Switching table orders off likewise
  // disables the login checkbox without clearing it.
  const { data: floor } = useQuery(restoOrderSettingsQuery())
  return (
    <Panel title="Sipariş Tipleri">
      <Checkbox
        checked={form.deliveryEnabled}
        hint="Müşteri kayıtlı adresine sipariş verir."
        onChange={() => change({ deliveryEnabled: !form.deliveryEnabled })}
      >
        Paket (adrese teslim)
      </Checkbox>
      <Checkbox
        checked={form.pickupEnabled}
        hint="Müşteri siparişi işletmeden teslim alır."
        onChange={() => change({ pickupEnabled: !form.pickupEnabled })}
      >
        Gel-Al
      </Checkbox>
      {floor?.tableQrOrderingEnabled ? (
        <Notice tone="purple" className="mt-2">
          <strong>Masaya sipariş artık Masa Ayarları'nda</strong>
          <p>
            Masadaki müşterinin QR menüden siparişi Masa Ayarları → Masadan QR sipariş üzerinden alınır (varsayılan
            olarak açık): telefon doğrulaması istenmez, sipariş yalnızca masa aktifken verilir ve Masa Sipariş ekranında
            o masaya "onay bekliyor" olarak düşer. Kapatmak veya "Doğrudan mutfağa" yapmak için Masa Ayarları'nı
            kullanın. Buradaki ayarlar yalnızca paket ve gel-al siparişlerini etkiler.
          </p>
        </Notice>
      ) : (
        <>
          <Checkbox
            checked={form.tableEnabled}
            hint="Masadaki QR (?masa=) ile verilen online sipariş."
            onChange={() => change({ tableEnabled: !form.tableEnabled })}
          >
            Masaya sipariş (Paket Sipariş ekranına düşer)
          </Checkbox>
          <Checkbox
            checked={form.tableRequiresLogin}
            disabled={!form.tableEnabled}
            hint="Kapatırsanız masadaki müşteri telefon doğrulaması yapmadan sipariş verebilir."
            onChange={() => change({ tableRequiresLogin: !form.tableRequiresLogin })}
          >
            Masaya siparişte müşteri girişi zorunlu olsun
          </Checkbox>
          <p className="mt-1 text-faint text-sm">
            Önerilen: Masa Ayarları → Masadan QR sipariş. Siparişler Paket Sipariş yerine doğrudan masaya düşer, garson
            onayıyla mutfağa gider.
          </p>
        </>
      )}
    </Panel>
  )
}

/**
 * An emptied field is passed to the form as the input reports it; `orderingPatch` decides what is
 * sent for it. Neither amount depends on the order kinds, so the delivery fee can be edited while
 * delivery is off.
 */
const Amounts = ({ form, change }: OrderingSectionProps) => (
  <Panel title="Tutarlar">
    <div className="grid gap-4 cw-sm:grid-cols-2">
      <FormField
        label="Minimum sepet tutarı (₺)"
        hint="Boş bırakırsanız alt limit uygulanmaz. Kıyas ARA TOPLAM üzerinden yapılır (teslimat ücreti hariç)."
      >
        <MoneyInput placeholder="Sınır yok" value={form.minAmount} onValueChange={minAmount => change({ minAmount })} />
      </FormField>
      <FormField
        label="Teslimat ücreti (₺)"
        hint="Yalnızca PAKET siparişlere eklenir. Boş bırakılırsa teslimat ücretsizdir (0 TL)."
      >
        <MoneyInput
          placeholder="Ücretsiz"
          value={form.deliveryFee}
          onValueChange={deliveryFee => change({ deliveryFee })}
        />
      </FormField>
    </div>
  </Panel>
)

/**
 * Gives texts only; which methods appear, and in what order, is decided by the stored
 * `availablePaymentMethods`. `Partial` makes the type admit that a method can lack an entry. Such
 * a method is shown under its raw key, without a hint.
 */
const MENU_PAYMENT_METHODS: Partial<Record<string, { label: string; hint: string }>> = {
  cash: { label: 'Kapıda Nakit', hint: 'Teslimatta nakit tahsilat' },
  card_on_delivery: { label: 'Kapıda Kart', hint: 'Kuryenin POS cihazıyla tahsilat' },
  online: { label: 'Online Ödeme', hint: 'Sipariş öncesi PayTR ile tahsilat' },
}

interface PaymentMethodsProps extends OrderingSectionProps {
  /**
   * Used in place of `change`, because ticking the online method may first need consent to the
   * fees.
   */
  onToggle: (method: string) => void
}

/**
 * The notice compares with `false` on purpose: if the settings leave `payTRConfigured` out,
 * nothing is known and no warning appears. It follows the unsaved form, so it shows up as soon as
 * the method is ticked.
 */
const PaymentMethods = ({ form, stored, onToggle }: PaymentMethodsProps) => (
  <div>
    {stored.availablePaymentMethods.map(method => (
      <Checkbox
        key={method}
        checked={form.paymentMethods.includes(method)}
        hint={MENU_PAYMENT_METHODS[method]?.hint}
        onChange={() => onToggle(method)}
      >
        {MENU_PAYMENT_METHODS[method]?.label ?? method}
      </Checkbox>
    ))}
    {form.paymentMethods.includes('online') && stored.payTRConfigured === false && (
      <Notice tone="amber" className="mt-2">
        Online ödeme seçili ancak bu işletmede PayTR sanal POS yapılandırması ya da onaylı Pazaryeri Ödeme Hesabı
        bulunmuyor. Ayar kaydedilir, fakat müşteriye “Online Öde” seçeneği gösterilmez. Sanal POS ayarlarını
        tamamladığınızda ya da Sistem Ayarları → Pazaryeri Ödeme Hesabı onaylandığında seçenek kendiliğinden görünür.
      </Notice>
    )}
  </div>
)

/**
 * The keys are names of form fields, so the object can be given to `change` as it is. The hints
 * and the button's label repeat 60 and 5 as text and must be changed together with these numbers.
 */
const RECOMMENDED = { cooldownSeconds: 60, maxOpenOrders: 5 }

function Limits({ form, change }: OrderingSectionProps) {
  const { cooldownSeconds, maxOpenOrders } = form
  // Both values must match. With 60 seconds and 3 orders the button is offered, and pressing it
  // changes only the form, which still has to be saved. The warning further down uses falsiness
  // instead, so 0 and an empty field count alike. With 60 and 0 it stays hidden, because one limit
  // still works; with 0 and empty it appears along with the button.
  const isRecommended = cooldownSeconds === RECOMMENDED.cooldownSeconds && maxOpenOrders === RECOMMENDED.maxOpenOrders
  return (
    <Panel title="Sipariş Kabul Saatleri ve Limitler">
      <Checkbox
        checked={form.respectWorkingHours}
        hint="Kapalı saatte müşteri sipariş veremez; ekranda ne zaman açılacağınız yazar."
        onChange={() => change({ respectWorkingHours: !form.respectWorkingHours })}
      >
        Yalnızca çalışma saatleri içinde sipariş alınsın
      </Checkbox>
      <p className="mt-2 mb-4 text-faint text-sm">
        Saatler Takvim Ayarları → Çalışma Saatleri ve Özel Günler ekranlarından yönetilir (randevu saatleriyle aynı
        kaynak). Kapalıyken müşteri menüyü gezebilir, yalnızca sipariş veremez.
      </p>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField
          label="Aynı müşteri için sipariş arası bekleme (saniye)"
          hint={
            <>
              <strong>0 (veya boş) = fren kapalı.</strong> Art arda sipariş spam'ini keser. Ağ hatasında tekrarlanan
              AYNI sipariş bu frene takılmaz. Önerilen: 60 saniye.
            </>
          }
        >
          <MoneyInput
            decimals={0}
            placeholder="Sınırsız"
            value={cooldownSeconds}
            onValueChange={seconds => change({ cooldownSeconds: seconds })}
          />
        </FormField>
        <FormField
          label="Aynı müşterinin açık sipariş tavanı"
          hint={
            <>
              <strong>0 (veya boş) = fren kapalı.</strong> Son 6 saatte tamamlanmamış siparişleri sayar. Önerilen: en
              fazla 5 açık sipariş.
            </>
          }
        >
          <MoneyInput
            decimals={0}
            placeholder="Sınırsız"
            value={maxOpenOrders}
            onValueChange={orders => change({ maxOpenOrders: orders })}
          />
        </FormField>
      </div>
      {!isRecommended && (
        <Button look="secondary" size="sm" className="mt-3" onClick={() => change(RECOMMENDED)}>
          Önerilen değerleri uygula (60 sn / 5 sipariş)
        </Button>
      )}
      {!cooldownSeconds && !maxOpenOrders && (
        <Notice tone="amber" className="mt-3">
          Her iki fren de kapalı (0). Sipariş ucu şu anda yalnızca genel IP bazlı hız sınırıyla korunuyor; aynı müşteri
          arka arkaya sipariş oluşturabilir.
        </Notice>
      )}
    </Panel>
  )
}
