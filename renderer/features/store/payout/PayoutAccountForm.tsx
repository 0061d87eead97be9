/*
 * Lets a business enter or change the bank account for its payouts and shows the state of the
 * account already stored. The loaded state flows down from PayoutAccountForm to the notices, the
 * stored account and the Form; what is required, faulty or sent is decided by the functions in
 * accountRules. Form checks the values first and sends them only without a fault, then writes the
 * answer into the query cache, from which the status panel is drawn again. After that the form is
 * mounted anew. The stored IBAN and tax number appear only masked, and their inputs start empty.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CircleCheck, Lock } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import {
  marketplacePayoutApi,
  type PayoutAccount,
  type PayoutAccountState,
  payoutAccountQuery,
} from '@/services/api/marketplacePayout'
import { PayoutAccountStatus, PayoutAccountType } from '@/services/enums/store'
import { Button } from '@/ui/Button'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { EditedInPlace } from '@/ui/EditedRecord'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { IdNumberInput } from '@/ui/IdNumberInput'
import { Notice } from '@/ui/Notice'
import { dropIbanLabel, rewriteTyped } from '@/ui/rewriteTyped'
import { SentFields } from '@/ui/SentFields'
import { TextArea, TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { compactIban } from '@/utils/identityNumbers'
import {
  type AccountForm,
  accountFaults,
  formatIbanInput,
  IBAN_LENGTH,
  ibanFault,
  isCompany,
  needsPassword,
  needsTaxNumber,
  taxNumberFault,
  toAccountForm,
  toAccountRequest,
} from './accountRules'
import { PayoutTerms } from './PayoutTerms'
import { payoutAccountStatusInfo, payoutErrorText, TEST_MODE_NOTICE_TEXT } from './payoutLabels'

/** The bank account to which the platform transfers the customers' card payments. */
export function PayoutAccountForm() {
  // Serves as the key of Form. Raising it makes React discard the old Form and mount a new one,
  // which drops the typed secrets and the record of an earlier submit, and fills the fields from
  // the account just saved.
  const [saveCount, setSaveCount] = useState(0)
  return (
    <EditedInPlace query={payoutAccountQuery()} errorText="Ödeme hesabı bilgileri yüklenemedi.">
      {state => {
        // The account counts only when exists is true. Undefined puts everything below into the
        // first-time case, where IBAN, tax number, terms and password are all required.
        const account = state.exists ? state.account : undefined
        return (
          <div className="space-y-4">
            <Notices state={state} />
            <StoredAccount account={account} />
            {/* Reset after each save, so that neither IBAN nor password stays in the fields. */}
            <Form key={saveCount} account={account} state={state} onSaved={() => setSaveCount(saveCount + 1)} />
          </div>
        )
      }}
    </EditedInPlace>
  )
}

/**
 * Both flags are compared strictly, so a flag that the server leaves out shows no notice. The two
 * are independent and can appear together.
 */
const Notices = ({ state }: { state: PayoutAccountState }) => (
  <>
    {state.platformReady === false && (
      <Notice tone="amber">
        Pazaryeri ödeme altyapısı henüz platform tarafından etkinleştirilmedi. Hesabınızı şimdiden kaydedebilirsiniz;
        online ödeme, altyapı açılıp hesabınız onaylandığında devreye girer.
      </Notice>
    )}
    {state.platformTestMode === true && <Notice tone="orange">{TEST_MODE_NOTICE_TEXT}</Notice>}
  </>
)

/**
 * Null and undefined both mean that no account has been saved yet.
 */
type Stored = PayoutAccount | null | undefined

/**
 * Headings for the two statuses that come with a reason. For any other status the lookup gives
 * undefined, and a rejectionReason that is still present then stays hidden.
 */
const REASONS: Partial<Record<PayoutAccountStatus, string>> = {
  [PayoutAccountStatus.Rejected]: 'Ret gerekçesi:',
  [PayoutAccountStatus.Suspended]: 'Askı gerekçesi:',
}

/**
 * Works without an account too: the status label falls back to the "not defined" entry, while the
 * line with the masked numbers is left out. The number's label, VKN or TCKN, follows the stored
 * account type, not the one being chosen in the form.
 */
function StoredAccount({ account }: { account: Stored }) {
  const { label, tone, description } = payoutAccountStatusInfo(account?.status)
  // Truthy only when there is an account with a heading for its status, which is why the markup
  // below can read account.rejectionReason without another null check.
  const reason = account && REASONS[account.status]
  return (
    <div className="rounded-md bg-sunken px-4 py-3">
      <p className="flex flex-wrap items-center gap-2">
        Hesap durumu: <ToneBadge tone={tone}>{label}</ToneBadge>
        {account?.reviewedAt && (
          <span className="ml-auto text-faint text-sm">
            İnceleme: {formatTime(account.reviewedAt, 'dd.MM.yyyy HH:mm')}
          </span>
        )}
      </p>
      <p className="mt-1 text-muted">{description}</p>
      {reason && account.rejectionReason && (
        <p className="mt-1 text-red-ink">
          <strong>{reason}</strong> {account.rejectionReason}
        </p>
      )}
      {account && (
        <p className="mt-2 flex flex-wrap gap-x-6 font-mono text-sm">
          <span>Kayıtlı IBAN: {account.ibanMasked || '-'}</span>
          <span>
            Kayıtlı {isCompany(account) ? 'VKN' : 'TCKN'}: {account.taxNumberMasked || '-'}
          </span>
        </p>
      )}
    </div>
  )
}

const ACCOUNT_TYPES = [
  { value: PayoutAccountType.Individual, label: 'Şahıs (TCKN)' },
  { value: PayoutAccountType.Company, label: 'Şirket (VKN)' },
]

interface FormProps {
  account: Stored
  /**
   * Passed whole, not just the terms version, because a save merges the new account into it to
   * rebuild the cached state.
   */
  state: PayoutAccountState
  /**
   * Must mount this form anew; the form doesn't clear the IBAN, tax number or password itself
   * after a successful save.
   */
  onSaved: () => void
}

/**
 * Holds the typed values and runs check, send and result handling in that order. The account stays
 * the yardstick throughout: whether a password, tax number or acceptance is needed depends on how
 * the values differ from it.
 */
function Form({ account, state, onSaved }: FormProps) {
  const queryClient = useQueryClient()
  const { currentTermsVersion } = state
  // Keeps faults out of sight until the first attempt to save. From then on they are worked out on
  // each render, so a message disappears as soon as its field is right.
  const [wasSent, setSent] = useState(false)
  const save = useWrite({
    // The request is built from the typed values and the stored account together, because the
    // password is included only if the difference between the two calls for it.
    send: (values: AccountForm) =>
      marketplacePayoutApi.upsertAccount(toAccountRequest(values, account, currentTermsVersion)),
    changes: ['store', 'settings'],
    // The answer's status picks the message. Any status other than Approved means that the data is
    // stored but no money moves yet, and the user is told so.
    done: saved =>
      saved.status === PayoutAccountStatus.Approved
        ? 'Ödeme hesabı bilgileri kaydedildi.'
        : 'Ödeme hesabı kaydedildi. Hesap onaylanana kadar aktarım yapılmaz.',
    failed: 'Ödeme hesabı kaydedilemedi.',
    errorText: payoutErrorText,
    // Some of the texts from payoutErrorText run to several sentences, so a failure is given seven
    // seconds to be read.
    failureDuration: () => 7000,
    // Puts the server's answer straight into the cache, so that the status and masked numbers are
    // current without waiting for another load. Setting exists to true matters on the first save:
    // PayoutAccountForm ignores an account without it.
    onDone: saved =>
      queryClient.setQueryData(payoutAccountQuery().queryKey, { ...state, exists: true, account: saved }),
    onClose: onSaved,
    // The password has to be typed again after a failure, while the other fields keep their
    // values. The form constant is declared below, which works because this function runs only
    // after a send has failed, long after both constants are set.
    onFailed: () => form.setValue('currentPassword', ''),
  })
  // Starts from the stored account, with the IBAN, tax number and password empty. An empty IBAN or
  // tax number later means "keep the stored one".
  const form = useForm({
    initialValues: toAccountForm(account),
    units: ['legalName'],
    onSubmit(values) {
      setSent(true)
      // Object.values follows the order in which accountFaults lists its keys, so the toast names
      // the topmost fault. With a two-letter name and a missing IBAN, the toast speaks of the
      // name, while both fields show their own message. Nothing is sent until no fault is left.
      const [first] = Object.values(accountFaults(values, account, currentTermsVersion)).filter(Boolean)
      if (first) toast.error(first)
      else save.run(values)
    },
  })
  const { values } = form
  const isSaving = save.isPending || form.isReading
  const faults = wasSent ? accountFaults(values, account, currentTermsVersion) : {}
  // Follows the type chosen in the form, so the example in the name field changes at once with the
  // buttons.
  const company = isCompany(values)
  return (
    <form noValidate onSubmit={form.handleSubmit}>
      <SentFields isSending={isSaving} className="grid min-w-0 gap-4 cw-sm:grid-cols-2">
        <div className="cw-sm:col-span-2">
          <ChoiceButtons
            label="Hesap türü *"
            options={ACCOUNT_TYPES}
            value={values.accountType}
            onChange={form.control('accountType').onValueChange}
          />
        </div>
        <FormField
          label="Hesap sahibi ünvanı / ad soyad (IBAN sahibiyle birebir aynı)"
          required
          className="cw-sm:col-span-2"
          error={faults.legalName}
          hint="Bankadaki hesap sahibi adıyla harfi harfine aynı olmalıdır; uyuşmazlıkta banka aktarımı iade eder."
        >
          <TextInput
            maxLength={200}
            placeholder={company ? 'Örn. ABC Gıda Ticaret Ltd. Şti.' : 'Örn. Ayşe Yılmaz'}
            {...form.field('legalName')}
          />
        </FormField>
        <IbanField
          value={values.iban}
          fault={faults.iban}
          hasStored={Boolean(account)}
          onChange={form.control('iban').onValueChange}
        />
        <TaxNumberField
          form={values}
          account={account}
          fault={faults.taxNumber}
          onChange={form.control('taxNumber').onValueChange}
        />
        <FormField label="Vergi dairesi">
          <TextInput maxLength={100} {...form.field('taxOffice')} />
        </FormField>
        <FormField label="Yetkili kişi">
          <TextInput maxLength={200} {...form.field('authorizedPersonName')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput type="tel" maxLength={30} {...form.field('phone')} />
        </FormField>
        <FormField label="E-posta" error={faults.email}>
          <TextInput type="email" maxLength={200} {...form.field('email')} />
        </FormField>
        <FormField label="Adres" className="cw-sm:col-span-2">
          <TextArea rows={2} maxLength={500} {...form.field('address')} />
        </FormField>
        <PayoutTerms
          account={account}
          currentVersion={currentTermsVersion}
          isAccepted={values.acceptTerms}
          fault={faults.acceptTerms}
          onAccept={form.control('acceptTerms').onValueChange}
        />
        {needsPassword(values, account) && (
          <div className="rounded-md bg-amber-soft p-4 cw-sm:col-span-2">
            <FormField
              label="Güvenlik doğrulaması — mevcut şifreniz"
              required
              error={faults.currentPassword}
              action={<Lock size={16} aria-hidden />}
              hint='IBAN, ünvan, vergi numarası veya hesap türü değişikliği para yönlendirme saldırılarına karşı şifre ister. Değişiklik sonrası hesap yeniden onaya düşer, onaylanana kadar aktarımlar durur ve işletme sahibine e-posta gönderilir. Google veya Apple ile giriş yapıyorsanız önce giriş ekranındaki "Şifremi Unuttum" ile bir şifre belirleyin.'
            >
              <TextInput type="password" autoComplete="current-password" {...form.field('currentPassword')} />
            </FormField>
          </div>
        )}
        {form.refusal && (
          <div className="cw-sm:col-span-2">
            <ErrorState variant="inline" message={form.refusal} />
          </div>
        )}
        <div className="flex justify-end cw-sm:col-span-2">
          <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
            {account ? 'Değişiklikleri Kaydet' : 'Ödeme Hesabını Kaydet'}
          </Button>
        </div>
      </SentFields>
    </form>
  )
}

interface IbanFieldProps {
  value: string
  fault?: string
  /**
   * True once an account is stored. The IBAN then becomes optional, and the hint explains that an
   * empty field keeps the old one.
   */
  hasStored: boolean
  onChange: (iban: string) => void
}

/**
 * Controlled by Form: each input event is reformatted through formatIbanInput before it is handed
 * up, so the value always carries the spaces and is compacted again wherever its length or content
 * counts.
 */
const IbanField = ({ value, fault, hasStored, onChange }: IbanFieldProps) => {
  // Counts without the spaces of the display: a full IBAN has 26 characters here, though the field
  // shows 32.
  const isWhole = compactIban(value).length === IBAN_LENGTH
  // A fault from an attempted save comes first. Before that, the IBAN is checked only once it is
  // complete, so nobody is told of a wrong check digit while still typing.
  const error = fault ?? (isWhole ? ibanFault(value) : undefined)
  const valid = (
    <span className="inline-flex items-center gap-1 text-green-ink">
      <CircleCheck size={12} aria-hidden /> IBAN biçimi ve kontrol basamağı geçerli.
    </span>
  )
  return (
    <FormField
      label="IBAN"
      required={!hasStored}
      error={error}
      hint={isWhole ? valid : hasStored && !value && 'Boş bırakırsanız kayıtlı IBAN korunur.'}
    >
      <TextInput
        className="font-mono"
        autoComplete="off"
        spellCheck={false}
        placeholder={hasStored ? 'Değiştirmek için yeni IBAN girin' : 'TR00 0000 0000 0000 0000 0000 00'}
        value={value}
        onBeforeInput={dropIbanLabel}
        onChange={event => onChange(rewriteTyped(event.target, formatIbanInput))}
      />
    </FormField>
  )
}

interface TaxNumberFieldProps {
  form: AccountForm
  account: Stored
  fault?: string
  onChange: (taxNumber: string) => void
}

/**
 * Takes the whole form because the account type decides the label, the length and the check to
 * apply. Everything but digits is removed from the input before it reaches the form.
 */
const TaxNumberField = ({ form, account, fault, onChange }: TaxNumberFieldProps) => {
  const company = isCompany(form)
  // A VKN has 10 digits and a TCKN 11. The check below uses "at least" this length: 11 digits
  // typed for a person and then switched to a company exceed 10, so the leftover number is checked
  // at once as a VKN.
  const length = company ? 10 : 11
  // Required for a first account and after a change of type, since the stored number belongs to
  // the other type. Otherwise an empty field keeps the stored number, and the placeholder says so.
  const isRequired = needsTaxNumber(form, account)
  const placeholder = company ? '10 haneli VKN' : '11 haneli TCKN'
  return (
    <FormField
      label={company ? 'Vergi Kimlik Numarası (VKN)' : 'T.C. Kimlik Numarası (TCKN)'}
      required={isRequired}
      error={fault ?? (form.taxNumber.length >= length ? taxNumberFault(form) : undefined)}
      hint={account && isRequired && 'Hesap türü değiştiği için yeni numara zorunludur.'}
    >
      <IdNumberInput
        className="font-mono"
        inputMode="numeric"
        autoComplete="off"
        maxLength={length}
        placeholder={isRequired ? placeholder : 'Değiştirmek için yeni numara girin'}
        value={form.taxNumber}
        onChange={event => onChange(rewriteTyped(event.target, text => text.replace(/\D/g, '')))}
      />
    </FormField>
  )
}
