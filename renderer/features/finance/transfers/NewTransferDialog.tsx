/*
 * Lets the user move money between two registers or accounts and sends the transfer to the
 * endpoint of its kind. The chosen kind decides which list each side offers, how the fields are
 * labelled and which request fields carry the ids. Form values are checked by transferRefusal,
 * reshaped by toSidesRequest and joined with the uploaded file names, then handed to the save,
 * which passes an idempotency key along. Choosing another kind replaces both sides, because their
 * ids belong to the lists of the previous kind.
 */
import type { BankAccount, CashRegister } from '@/services/api/moneyHolders'
import type { NewTransfer } from '@/services/api/transfers'
import { AttachmentPicker } from '@/ui/AttachmentPicker'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import type { SeenFacts } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useAttachments } from '@/ui/useAttachments'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import {
  type Holders,
  likelySides,
  type Side,
  TRANSFER_KEYS,
  TRANSFER_KINDS,
  type TransferKey,
  toSidesRequest,
  transferRefusal,
} from './transferKinds'

const KINDS = TRANSFER_KEYS.map(value => ({ value, label: TRANSFER_KINDS[value].label }))
const FIRST_KIND: TransferKey = 'cash-to-cash'

/**
 * Indexed by the "from" and "to" side of the chosen kind, so a cash-to-bank transfer takes its
 * source label from cash and its target label from bank.
 */
const FIELDS = {
  cash: { source: 'Kaynak Kasa', target: 'Hedef Kasa', none: 'Kasa seçin' },
  bank: { source: 'Kaynak Banka Hesabı', target: 'Hedef Banka Hesabı', none: 'Banka hesabı seçin' },
}

/**
 * Only a holder with a currency field passes its own unit; for others the unit is left undefined.
 */
const balanceOf = (holder: CashRegister | BankAccount) =>
  formatMoney(holder.balance, { unit: 'currency' in holder ? holder.currency : undefined, place: 'before' })

/**
 * The bankName field tells an account from a register. An account of bank "B" named "main" reads
 * "B - main".
 */
const nameOf = (holder: CashRegister | BankAccount) =>
  'bankName' in holder ? `${holder.bankName} - ${holder.accountName}` : holder.name

const optionsOf = (holders: Holders, side: Side) =>
  holders[side].map(holder => ({ value: holder.id, label: `${nameOf(holder)} (${balanceOf(holder)})` }))

/**
 * The kind travels with the transfer only as far as the save, where it selects the endpoint and is
 * left out of the body. The check for similar transfers needs it too.
 */
export type TransferInput = NewTransfer & { kind: TransferKey }

interface NewTransferDialogProps {
  holders: Holders
  /** The transfers that a colleague may have entered meanwhile. */
  seen: SeenFacts<TransferInput>
  onClose: () => void
}

/** Transfers money from one register or account of the business to another. */
export function NewTransferDialog({ holders, seen, onClose }: NewTransferDialogProps) {
  const save = useWrite({
    send: ({ kind, ...transfer }: TransferInput, { idempotencyKey }) =>
      TRANSFER_KINDS[kind].send(transfer, idempotencyKey),
    seen,
    changes: ['money'],
    failed: 'Transfer başarısız',
    onClose,
  })
  // Has to follow the save, because keepsFiles reads whether that save has failed.
  const files = useAttachments({
    folder: 'transfers',
    stopsAtFailure: true,
    showsServerText: true,
    keepsFiles: save.failure !== undefined,
  })
  // Both sides start empty; likelySides fills them when the user picks a kind.
  const form = useForm({
    initialValues: {
      kind: FIRST_KIND,
      sourceId: '',
      targetId: '',
      amount: null as number | null,
      transferDate: toLocalIsoDate(new Date()),
      description: '',
    },
    // The rest also holds the date and the description, but transferRefusal reads only the two
    // ids.
    refuse: ({ kind, amount, ...sides }) => transferRefusal(kind, amount, sides),
    // Here the rest is exactly the two ids, which toSidesRequest renames for the chosen kind. A
    // null amount is refused beforehand, so the 0 only satisfies the type.
    onSubmit: ({ kind, amount, transferDate, description, ...sides }) =>
      save.run({
        kind,
        ...toSidesRequest(kind, sides),
        amount: amount ?? 0,
        transferDate,
        description: description || undefined,
        attachments: files.objectNames,
      }),
  })
  const { kind, sourceId, targetId, amount } = form.values
  const { from, to } = TRANSFER_KINDS[kind]
  // Undefined until a source is chosen, which hides the balance hint and the balance error. With a
  // balance of 100, an amount of 150 shows the error and 100 does not.
  const source = holders[from].find(({ id }) => id === sourceId)
  // The source can't be the target too, even if it was chosen as the target first.
  const targets = optionsOf(holders, to).filter(({ value }) => value !== sourceId)
  // The target select overrides the value from form.field, so the order of those props matters. If
  // the form's target equals the source, its option is filtered out and the select shows empty;
  // the form still holds the id, and transferRefusal turns it down.
  return (
    <RecordDialog
      isFinal
      title="Yeni Transfer"
      size="2xl"
      submitLabel="Transfer Yap"
      savingLabel="Transfer Yapılıyor..."
      save={save}
      form={form}
      onClose={onClose}
    >
      <div className="space-y-4">
        <ChoiceButtons
          label="Transfer Türü"
          options={KINDS}
          value={kind}
          onChange={chosen => {
            form.setValue('kind', chosen)
            // Without new ids, a register's id could remain on a side that now lists accounts. For
            // cash-to-bank this picks the default register and the default account, or the first
            // of each if none is the default.
            const { sourceId, targetId } = likelySides(chosen, holders)
            form.setValue('sourceId', sourceId)
            form.setValue('targetId', targetId)
          }}
        />
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label={FIELDS[from].source} required hint={source && `Mevcut bakiye: ${balanceOf(source)}`}>
            <SelectInput
              placeholder={FIELDS[from].none}
              options={optionsOf(holders, from)}
              {...form.field('sourceId')}
            />
          </FormField>
          <FormField label={FIELDS[to].target} required>
            <SelectInput
              placeholder={FIELDS[to].none}
              options={targets}
              {...form.field('targetId')}
              value={targetId === sourceId ? '' : targetId}
            />
          </FormField>
          <FormField
            label="Tutar (TL)"
            required
            error={source && (amount ?? 0) > source.balance ? 'Tutar kaynak bakiyesinden büyük olamaz' : undefined}
          >
            <MoneyInput placeholder="0,00" {...form.control('amount')} />
          </FormField>
          <FormField label="Transfer Tarihi" required>
            <DateInput {...form.control('transferDate')} />
          </FormField>
        </div>
        <FormField label="Açıklama (Opsiyonel)">
          <TextArea rows={2} placeholder="Transfer açıklaması..." {...form.field('description')} />
        </FormField>
        <AttachmentPicker {...files} />
      </div>
    </RecordDialog>
  )
}
