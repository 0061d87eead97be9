/*
 * Shows the dialog that opens a new bank account or edits an existing one, depending on whether it
 * is given an account. The account or the defaults are turned into form values, the form hands
 * these to the write on submit, and the write creates or updates through the API. The two cases
 * differ in their fields: bank, opening balance and default mark can only be set at creation,
 * while the active mark can only be changed later.
 */
import { type Bank, type BankAccount, bankAccountsApi } from '@/services/api/moneyHolders'
import { BANK_ACCOUNT_TYPE_LABELS, BankAccountType } from '@/services/enums/finance'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { CodeInput } from '@/ui/CodeInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { dropIbanLabel } from '@/ui/rewriteTyped'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { withSelectedOption } from '@/utils/lists'

/**
 * The code serves both as the stored value and as the visible text.
 */
const CURRENCIES = ['TRY', 'USD', 'EUR', 'GBP'].map(code => ({ value: code, label: code }))

/**
 * Builds the starting values of the form. Missing texts become empty strings, because the inputs
 * need a value, and the account type becomes a string, as a select works with strings. For an
 * existing account, the balance and the default mark are mere placeholders: their fields are
 * hidden and the update doesn't send them.
 */
const valuesOf = (account?: BankAccount) => ({
  bankId: account?.bankId ?? '',
  accountName: account?.accountName ?? '',
  accountNo: account?.accountNo ?? '',
  iban: account?.iban ?? '',
  branchCode: account?.branchCode ?? '',
  branchName: account?.branchName ?? '',
  accountType: String(account?.accountType ?? BankAccountType.Current),
  currency: account?.currency ?? 'TRY',
  /** Opening balance of a new account. May be negative. */
  balance: 0 as number | null,
  isDefault: false,
  isActive: account?.isActive ?? true,
  description: account?.description ?? '',
})
type Values = ReturnType<typeof valuesOf>

/**
 * Turns the form's values into the request. The key is passed on only at creation, where repeating
 * the request could otherwise open a second account; an update can be repeated with the same
 * result.
 */
function send(account: BankAccount | undefined, values: Values, idempotencyKey: string) {
  // These are taken out because an update must not contain them. Left among the other fields, the
  // placeholder balance of 0 and the false default mark would be sent for an existing account.
  const { bankId, balance, isDefault, accountType, ...fields } = values
  const type = Number(accountType)
  if (!account) {
    // An opening balance that was emptied is null in the form and counts as 0. A negative amount
    // is kept.
    const opened = { ...fields, bankId, accountType: type, balance: balance ?? 0, isDefault }
    return bankAccountsApi.create(opened, idempotencyKey)
  }
  // The optional texts are separated so that an empty one is sent as undefined and not as an empty
  // string. Name, currency and active mark stay in the rest and go as they are.
  const { accountNo, iban, branchCode, branchName, description, ...kept } = fields
  return bankAccountsApi.update(account.id, {
    ...kept,
    accountType: type,
    accountNo: accountNo || undefined,
    iban: iban || undefined,
    branchCode: branchCode || undefined,
    branchName: branchName || undefined,
    description: description || undefined,
  })
}

interface BankAccountFormModalProps {
  /** Undefined for a new record. */
  account?: BankAccount
  /**
   * The banks to choose from. The list may lack the bank of an edited account, for instance while
   * the banks are still loading.
   */
  banks: readonly Bank[]
  onClose: () => void
}

export function BankAccountFormModal({ account, banks, onClose }: BankAccountFormModalProps) {
  // The change is announced under 'money', the same word under which the page's list of accounts
  // declares what it shows.
  const save = useWrite({
    send: (values: Values, { idempotencyKey }) => send(account, values, idempotencyKey),
    changes: ['money'],
    done: account ? 'Hesap güncellendi' : 'Hesap başarıyla oluşturuldu',
    failed: account ? 'Hesap güncellenirken hata oluştu' : 'Hesap oluşturulurken hata oluştu',
    onClose,
  })
  // The values are taken from the account as it is when the dialog opens, so the caller should
  // pass a freshly loaded record, not a row of a list.
  const form = useForm({ initialValues: valuesOf(account), onSubmit: save.run })
  // For an edited account whose bank isn't among these, the select below is given the bank's name
  // from the account, so that it doesn't look unchosen. It is disabled then, since the bank of an
  // existing account can't be changed.
  const bankOptions = banks.map(({ id, name }) => ({ value: id, label: name }))
  return (
    <RecordDialog
      title={account ? 'Hesap Düzenle' : 'Yeni Banka Hesabı'}
      size="2xl"
      save={save}
      form={form}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Banka" required>
          <SelectInput
            placeholder="Seçiniz"
            options={withSelectedOption(bankOptions, form.values.bankId, account?.bankName)}
            disabled={account !== undefined}
            {...form.field('bankId')}
          />
        </FormField>
        <FormField label="Hesap Adı" required>
          <TextInput placeholder="Örn: İşletme Hesabı" {...form.field('accountName')} />
        </FormField>
        <FormField label="Hesap No">
          <TextInput {...form.field('accountNo')} />
        </FormField>
        <FormField label="IBAN">
          <CodeInput
            className="font-mono"
            placeholder="TR00 0000 0000 0000 0000 0000 00"
            maxLength={32}
            onBeforeInput={dropIbanLabel}
            {...form.control('iban')}
          />
        </FormField>
        <FormField label="Şube Kodu">
          <TextInput {...form.field('branchCode')} />
        </FormField>
        <FormField label="Şube Adı">
          <TextInput {...form.field('branchName')} />
        </FormField>
        <FormField label="Hesap Tipi">
          <SelectInput options={toSelectOptions(BANK_ACCOUNT_TYPE_LABELS)} {...form.field('accountType')} />
        </FormField>
        <FormField label="Para Birimi">
          <SelectInput options={CURRENCIES} {...form.field('currency')} />
        </FormField>
        {!account && (
          <FormField label="Açılış Bakiyesi">
            <MoneyInput allowsMinus {...form.control('balance')} />
          </FormField>
        )}
        <FormField label="Açıklama" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        {account ? (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        ) : (
          <Checkbox checked={form.values.isDefault} onChange={form.handleChange('isDefault')}>
            Varsayılan Hesap
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
