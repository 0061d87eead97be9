/*
 * Shows the charges on a guest's account and adds manual ones, such as items from the minibar. The
 * table and the form share no state with each other. A deletion goes through a dialog and is held
 * back if the status or the amounts of the account have changed, while a new charge depends on the
 * status alone. What is typed in the form lives in a store for each stay outside the component,
 * and the check-out reads the same store to warn of a charge that wasn't added.
 */
import { useQueryClient } from '@tanstack/react-query'
import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { type HotelCharge, type HotelReservation, hotelApi } from '@/services/api/hotel'
import { HOTEL_CHARGE_TYPE_LABELS, HotelChargeType } from '@/services/enums/hotel'
import { toSelectOptions } from '@/services/enums/options'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { formatTurkeyDay } from '@/utils/days'
import { isSame } from '@/utils/mergeEdits'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { accountOf, statusIfKnown, statusOf } from './stayFacts'
import { canDelete } from './steps'
import { chargeFormOf, NEW_CHARGE } from './unsent'

interface ChargesProps {
  stay: HotelReservation
  charges: readonly HotelCharge[]
}

export function Charges({ stay, charges }: ChargesProps) {
  const [deletedId, setDeletedId] = useState<string | null>(null)
  // Only the id is kept, and the charge is looked up again on each render. If it disappears from
  // `charges` while the dialog is open, the dialog closes by itself, and its text shows the
  // charge's current amount.
  const toDelete = charges.find(({ id }) => id === deletedId)
  const deletion: Column<HotelCharge> = {
    header: '',
    isActions: true,
    // Before the check-out every charge has this button. After it, with a total of 500 and 450
    // paid, 50 is due: a charge of 50 can be deleted, but one of 80 can't. The same rule is
    // applied again to the open dialog, because the amounts can change after the click.
    cell: charge =>
      canDelete(charge, stay) && <IconButton icon={Trash2} label="Sil" onClick={() => setDeletedId(charge.id)} />,
  }
  return (
    <Panel title="Harcamalar" empty={charges.length === 0 && 'Henüz harcama yok.'}>
      <DataTable
        label="Harcamalar"
        rows={charges}
        columns={charges.some(charge => canDelete(charge, stay)) ? [...COLUMNS, deletion] : COLUMNS}
      />
      {toDelete && canDelete(toDelete, stay) && (
        <ConfirmWrite
          title="Harcamayı Sil"
          message={`${toDelete.description || typeLabel(toDelete.chargeType)} (${formatMoney(toDelete.amount)}) hesaptan silinsin mi?`}
          confirmText="Sil"
          send={() => hotelApi.charges.remove(toDelete.id)}
          seen={accountOf(stay.id)}
          // `floor` is named because the charge may be an order in the kitchen.
          changes={['rooms', 'floor']}
          done="Harcama silindi"
          failed="Harcama silinemedi"
          onClose={() => setDeletedId(null)}
        />
      )}
    </Panel>
  )
}

/**
 * The wider type makes a lookup with an unknown number possibly undefined, so `typeLabel` has to
 * fall back to the label of `Other`.
 */
const TYPE_LABELS: Partial<Record<number, string>> = HOTEL_CHARGE_TYPE_LABELS
const typeLabel = (type: number) => TYPE_LABELS[type] ?? TYPE_LABELS[HotelChargeType.Other]

const COLUMNS: Column<HotelCharge>[] = [
  { header: 'Tür', from: 'md', className: 'whitespace-nowrap', cell: ({ chargeType }) => typeLabel(chargeType) },
  { header: 'Açıklama', isMain: true, cell: ({ description }) => description || '-' },
  { header: 'Adet', className: 'text-right tabular-nums', cell: ({ quantity }) => formatNumber(quantity, [0, 3]) },
  { header: 'Birim', from: 'xl', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
  { header: 'Tutar', className: 'money', cell: ({ amount }) => formatMoney(amount) },
  {
    header: 'Tarih',
    from: 'xl',
    className: 'whitespace-nowrap',
    cell: ({ chargedAt }) => formatTurkeyDay(chargedAt, 'd MMM yyyy'),
  },
]

const TYPE_OPTIONS = toSelectOptions(HOTEL_CHARGE_TYPE_LABELS)

/**
 * `add` and `form` need each other: the form submits through `add.run`, and `onDone` resets the
 * form. This works although `form` is declared later, because `onDone` runs only after a
 * submission.
 */
export function ChargeForm({ stayId }: { stayId: string }) {
  const queryClient = useQueryClient()
  const add = useWrite({
    // A description of spaces only is sent as undefined, and an empty price as 0. Type and
    // quantity pass through unchanged. The write stays pending until the status has been read
    // again, not just until the charge is booked.
    async send({ description, unitPrice, ...charge }: typeof NEW_CHARGE, { idempotencyKey }) {
      await hotelApi.charges.add(
        stayId,
        { ...charge, description: description.trim() || undefined, unitPrice: unitPrice ?? 0 },
        idempotencyKey,
      )
      // Reads the status again. Otherwise a check-out right after this charge would be held back, because the account
      // has changed.
      await statusIfKnown(stayId).refetch(queryClient)
    },
    about: chargeFormOf(stayId),
    seen: statusOf(stayId),
    changes: ['rooms'],
    done: 'Harcama eklendi',
    failed: 'Harcama eklenemedi',
    // Reads the store, not the values of a render, because typing goes on during the request. Say
    // "Su" was sent for 20: an untouched form is reset. If the price now reads 25 beside the same
    // "Su", the form stays and the message names the 20 that was booked. With another description
    // it counts as the next charge and stays without a message.
    onDone(_, sent) {
      // A charge that was begun meanwhile keeps its price: emptied, it would be booked for 0 ₺.
      const { values } = chargeFormOf(stayId).getState()
      if (isSame(values, sent)) form.reset()
      else if (values.description === sent.description && values.unitPrice !== sent.unitPrice)
        toast(
          `Harcama ${formatMoney(sent.unitPrice)} birim fiyatla eklendi. Fiyat yanlışsa listeden silip yeniden ekleyin.`,
        )
    },
  })
  // Only the quantity has a rule. A price of 0 is accepted.
  const form = useForm({
    initialValues: NEW_CHARGE,
    store: chargeFormOf(stayId),
    validationRules: { quantity: [validators.min(1)] },
    onSubmit: add.run,
  })
  return (
    <Panel title="Mini Bar / Manuel Harcama Ekle">
      <form className="grid items-end gap-3 cw-xs:grid-cols-6" onSubmit={form.handleSubmit}>
        <FormField label="Tür" className="cw-xs:col-span-2">
          <SelectInput
            options={TYPE_OPTIONS}
            {...form.field('chargeType')}
            onChange={form.handleNumberChange('chargeType')}
          />
        </FormField>
        <FormField label="Açıklama" className="cw-xs:col-span-4">
          <TextInput placeholder="Su, atıştırmalık..." {...form.field('description')} />
        </FormField>
        <FormField label="Adet" className="cw-xs:col-span-2" error={form.errors.quantity}>
          <WholeNumberInput whenEmpty={1} {...form.control('quantity')} />
        </FormField>
        <FormField label="Birim Fiyat (₺)" className="cw-xs:col-span-2">
          <MoneyInput whenEmpty={0} {...form.control('unitPrice')} />
        </FormField>
        <Button
          type="submit"
          look="secondary"
          icon={Plus}
          className="cw-xs:col-span-2"
          busy={add.isPending && 'Ekleniyor...'}
        >
          Harcama Ekle
        </Button>
      </form>
    </Panel>
  )
}
