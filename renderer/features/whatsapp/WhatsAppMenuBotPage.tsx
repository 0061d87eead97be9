/*
 * Loads the menu bot's settings and lets the user edit and save them as a whole. The page fetches
 * the stored settings and hands them to the form, which edits a working copy of them. toFormValues
 * turns the stored settings into form values, and toMenuSettings turns them back when they are
 * sent. Saving sends every setting, not only the changed ones, so the copy must start from fresh
 * data. The server's reply then counts as the new stored state.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import toast from 'react-hot-toast'
import { type WhatsAppMenuSettings, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { KeywordField } from './menuBot/KeywordField'
import { isValidMenuUrl, MENU_URL_INVALID_TEXT } from './menuBot/menuUrl'
import { type MenuBotValues, toFormValues, toMenuSettings } from './menuBot/settingsForm'

/**
 * The page and the form's working copy both build their query here, so they share one cache entry.
 * A key written by hand in either place could drift apart from the other.
 */
const menuSettingsQuery = () =>
  queryOptions({
    queryKey: ['whatsapp-menu-settings'],
    queryFn: () => whatsAppApi.getMenuSettings(),
    meta: { shows: ['settings'] },
    // The form sends all settings back: outdated ones would undo a colleague's changes.
    staleTime: 0,
  })

/** The server's automatic answers to customers who write. */
export default function WhatsAppMenuBotPage() {
  const settings = useQuery(menuSettingsQuery())
  return (
    <>
      <PageHeader
        title="WhatsApp Menü Botu"
        subtitle="Müşteri yazdığında otomatik karşılama ve menü/sipariş/iletişim butonları gönderin"
      />
      <QueryView
        query={settings}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText={whatsAppErrorText(settings.error, 'Menü botu ayarları yüklenemedi')}
      >
        {stored => <SettingsForm stored={stored} />}
      </QueryView>
    </>
  )
}

/**
 * Names the delay because the server caches the settings for a short time, so a test right after
 * saving may still meet the old behaviour. The paragraph above the save button says the same, so
 * change both together.
 */
const SAVED_TEXT = 'Menü botu ayarları kaydedildi — değişiklik en geç ~1 dakika içinde etkin olur'
/**
 * In milliseconds, so the toast stays for 5 seconds.
 */
const SAVED_MS = 5000
/**
 * Applied through the input's maxLength, which limits what a user types but doesn't shorten a
 * longer label that is already stored.
 */
const BUTTON_LABEL_MAX = 20

/** The fields that hold a text. */
type TextName = {
  /**
   * Each field that holds a string maps to its own name and each other one to never, and indexing
   * by all keys joins the results into a union, from which never vanishes. So 'welcomeMessage'
   * remains and 'isBotEnabled' drops out, and passing the latter to field() is a type error.
   */
  [Name in keyof MenuBotValues]: MenuBotValues[Name] extends string ? Name : never
}[keyof MenuBotValues]

/**
 * Each input reads from values and writes through change, so the form keeps no state of its own
 * besides the working copy.
 */
function SettingsForm({ stored }: { stored: WhatsAppMenuSettings }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored,
    query: menuSettingsQuery(),
    valuesOf: toFormValues,
    // Converts the whole form back at the moment of sending. A setting that toMenuSettings left
    // out would be missing from the request.
    send: form => whatsAppApi.updateMenuSettings(toMenuSettings(form)),
    // Takes the server's reply as the stored state, rather than the cached settings or the form
    // that was sent.
    savedAs: (_now, _form, saved) => saved,
    changes: [],
    failed: 'Ayarlar kaydedilemedi',
    errorText: whatsAppErrorText,
    onDone: () => toast.success(SAVED_TEXT, { duration: SAVED_MS }),
  })
  // Worked out on each render from the text as typed. It drives the error under the field, the
  // save button and the check on submit, so these three can't disagree.
  const isUrlValid = isValidMenuUrl(values.menuUrlOverride)
  // Gives a text input its value and change handler, ready to spread. The event type asks only for
  // target.value, so the same handler fits both TextInput and TextArea.
  const field = (name: TextName) => ({
    value: values[name],
    // Passes on just the one field under its computed name: typing "x" into the contact reply
    // calls change({ awayMessage: 'x' }).
    onChange: (event: { target: { value: string } }) => change({ [name]: event.target.value }),
  })
  // The placeholder shows the word that is used when the label is left empty, so it must agree
  // with the note under the three fields.
  const buttonLabel = (name: TextName, label: string, placeholder: string) => (
    <FormField label={label}>
      <TextInput maxLength={BUTTON_LABEL_MAX} placeholder={placeholder} {...field(name)} />
    </FormField>
  )
  return (
    <form
      noValidate
      className="space-y-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the window.
        event.preventDefault()
        // The form has noValidate, so the browser doesn't check the url field. This check keeps an
        // invalid link from being saved, whichever way the submit was triggered.
        if (isUrlValid) save()
      }}
    >
      <Card>
        <Checkbox
          checked={values.isBotEnabled}
          onChange={event => change({ isBotEnabled: event.target.checked })}
          hint="Kapalıyken bot hiçbir otomatik mesaj göndermez. Bot yalnızca müşteriden gelen mesajlara yanıt verir; kendi gönderdiği mesajları tetikleyici saymaz."
        >
          Menü botu açık
        </Checkbox>
      </Card>
      <Card>
        <div className="space-y-4">
          <FormField
            label="Karşılama Mesajı"
            hint="Sohbetin ilk gelen mesajında veya tetikleyici kelime yakalandığında gönderilir."
          >
            <TextArea rows={3} placeholder="Merhaba! Size nasıl yardımcı olabiliriz?" {...field('welcomeMessage')} />
          </FormField>
          <KeywordField keywords={values.triggerKeywords} onChange={triggerKeywords => change({ triggerKeywords })} />
        </div>
      </Card>
      <Panel title="Buton Etiketleri">
        <div className="grid gap-4 cw-sm:grid-cols-3">
          {buttonLabel('menuButtonLabel', 'Menü Butonu', 'Menü')}
          {buttonLabel('orderButtonLabel', 'Sipariş Butonu', 'Sipariş')}
          {buttonLabel('contactButtonLabel', 'İletişim Butonu', 'İletişim')}
        </div>
        <p className="mt-2 text-faint text-sm">
          Boş bırakılan etiketler sırasıyla "Menü", "Sipariş", "İletişim" olarak kullanılır.
        </p>
      </Panel>
      <Card>
        <div className="space-y-4">
          <FormField
            label="Menü Linki (özel adres)"
            error={isUrlValid ? undefined : MENU_URL_INVALID_TEXT}
            hint={
              <>
                Boş bırakırsanız QR menü adresiniz otomatik kullanılır. İşletmenizin menü adresi henüz oluşmadıysa bot
                link yerine düz metin gönderir. Adres <strong>https://</strong> ile başlamalıdır — bu link müşteriye
                giden WhatsApp mesajının içine konur.
              </>
            }
          >
            <TextInput type="url" placeholder="https://menu.example.com/isletmem" {...field('menuUrlOverride')} />
          </FormField>
          <FormField
            label={'"İletişim" Butonu Yanıtı'}
            hint={
              <>
                Müşteri menüdeki <strong>İletişim</strong> butonuna bastığında gönderilecek metindir. Mesai saatiyle
                ilgisi yoktur — bot çalışma saatlerine göre karar vermez, her saatte aynı yanıtı gönderir.
              </>
            }
          >
            <TextArea rows={2} placeholder="Mesajınızı bırakın, en kısa sürede döneceğiz." {...field('awayMessage')} />
          </FormField>
        </div>
      </Card>
      <p className="text-muted text-sm">
        Ayarlar sunucuda kısa süre önbelleklenir: kaydettikten sonra değişiklik en geç <strong>~1 dakika</strong> içinde
        etkin olur. Hemen test ederseniz botun eski davranışını görebilirsiniz.
      </p>
      <Button type="submit" disabled={!isUrlValid} busy={isSaving && 'Kaydediliyor...'}>
        Ayarları Kaydet
      </Button>
    </form>
  )
}

/**
 * The plain box for groups without a title; the button labels use Panel because they have one. It
 * can stand below its use, since it is read only when the form renders.
 */
const Card = ({ children }: { children: ReactNode }) => (
  <section className="rounded-lg border border-line bg-surface p-4">{children}</section>
)
