/*
 * Collects a new rental reservation in one dialog and sends it once a customer is chosen and a
 * vehicle was found available. The form values are the shared state: the availability question,
 * the price estimate and the request are all derived from them. The path is to fill in the class,
 * vehicle and times, run the check, then submit. The outcome of the write decides whether the
 * availability answer is kept for a retry.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type NewRentalReservation,
  rentalBranchesQuery,
  rentalExtrasQuery,
  rentalReservationsApi,
  vehicleClassesQuery,
} from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import { RESERVATION_CHANNEL_LABELS } from '@/services/enums/rentacar'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useChoices } from '@/ui/useChoices'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { readApiError } from '@/utils/apiErrors'
import { AvailabilityCheck } from './AvailabilityCheck'
import { CustomerSearch } from './CustomerSearch'
import { DriverRows } from './DriverRows'
import { ExtraQuantities } from './ExtraQuantities'
import { canAsk, newReservation, type ReservationValues, toAvailabilityQuestion, toReservation } from './newReservation'
import { PriceEstimate } from './PriceEstimate'
import { useAvailability } from './useAvailability'
import { VehicleChoice } from './VehicleChoice'

interface NewRentalReservationModalProps {
  /** Preselected vehicle class. */
  classId: string
  onClose: () => void
}

export function NewRentalReservationModal({ classId, onClose }: NewRentalReservationModalProps) {
  // The extras section stays hidden while this list is empty. Submitting waits for the first load,
  // since quantities can't be chosen before it, but a failed load doesn't block it: the
  // reservation can then be made without extras.
  const {
    data: extras = [],
    isLoading: isLoadingExtras,
    isError: extrasFailed,
    refetch: reloadExtras,
  } = useQuery(rentalExtrasQuery())
  // The callbacks here and in useForm read availability and isAvailable, which are declared
  // further down. They may therefore run only after the render, never during it.
  const create = useWrite({
    send: (reservation: NewRentalReservation, { idempotencyKey }) =>
      rentalReservationsApi.create(reservation, idempotencyKey),
    changes: ['vehicles'],
    done: 'Rezervasyon oluşturuldu',
    failed: 'Rezervasyon oluşturulurken hata oluştu',
    onClose,
    onFailed(error) {
      // An error without a status counts as 500, which puts a lost answer in the same group as a
      // server failure. A 409 makes the form forget the result, so a new check is needed; 500 or
      // no status keeps it.
      const { status = 500 } = readApiError(error)
      // After a 5xx or a lost answer the reservation may have been made. The retry must then send the same one, so its
      // availability result stays.
      if (status < 500) availability.forget()
    },
  })
  const form = useForm({
    initialValues: newReservation(classId),
    // Repeats the conditions of canSubmit with a message for each, so a submit that doesn't go
    // through the button is stopped as well. The customer comes first, so only that message
    // appears when both are missing.
    refuse({ customer }) {
      if (!customer) return 'Lütfen müşteri seçiniz'
      if (!isAvailable) return 'Önce uygunluk kontrolü yapın'
    },
    // The customer test also narrows the type: toReservation takes a customer that can't be null.
    onSubmit: values => values.customer && create.run(toReservation(values, values.customer)),
  })
  const { values } = form
  // Derived anew from the form on each render, and used both for the check and for deciding
  // whether the button is enabled.
  const question = toAvailabilityQuestion(values)
  const availability = useAvailability(question)
  // Before a check there is no result, and undefined must count as not available.
  const isAvailable = availability.result?.isAvailable === true
  return (
    <RecordDialog
      isFinal
      title="Yeni Rezervasyon"
      size="4xl"
      showCloseButton={false}
      submitLabel="Rezervasyon Oluştur"
      savingLabel="Oluşturuluyor..."
      canSubmit={isAvailable && values.customer !== null && !isLoadingExtras}
      summary={<AvailabilityCheck availability={availability} canAsk={canAsk(question)} />}
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="space-y-6">
        <Choice form={form} />
        {extrasFailed && (
          <ErrorState variant="inline" message="Ek hizmetler yüklenemedi" onRetry={() => reloadExtras()} />
        )}
        {extras.length > 0 && <ExtraQuantities extras={extras} {...form.control('quantities')} />}
        <DriverRows {...form.control('drivers')} />
        <PriceEstimate values={values} extras={extras} />
        <FormField label="Notlar">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/**
 * Serves both branches and vehicle classes, as it needs no more than an id and a name.
 */
const toOption = ({ id, name }: { id: string; name: string }) => ({ value: id, label: name })

interface BranchChoiceProps {
  label: string
  value: string
  onValueChange: (branchId: string) => void
}

/**
 * The current value goes to useChoices, not straight to the select, which gets its list props from
 * there.
 */
function BranchChoice({ label, value, onValueChange }: BranchChoiceProps) {
  const { rows, list } = useChoices(rentalBranchesQuery(), value)
  return (
    <FormField label={label}>
      <SearchableSelect {...list} options={rows.map(toOption)} onChange={onValueChange} placeholder="Seçiniz" />
    </FormField>
  )
}

/** Customer, vehicle, times and places of the reservation. */
function Choice({ form }: { form: ReturnType<typeof useForm<ReservationValues>> }) {
  // The class and the vehicle depend on each other: the two handlers below must leave the form
  // with a vehicle of the chosen class or with none.
  const { vehicleClassId, vehicleId } = form.values
  const classes = useChoices(vehicleClassesQuery(), vehicleClassId)
  return (
    <div className="grid gap-4 cw-xs:grid-cols-2">
      <CustomerSearch {...form.control('customer')} />
      <FormField label="Araç Sınıfı" required>
        <SearchableSelect
          {...classes.list}
          required
          options={classes.rows.map(toOption)}
          onChange={id => {
            form.setValue('vehicleClassId', id)
            // The vehicle picked before may belong to another class, so a new class empties it.
            form.setValue('vehicleId', '')
          }}
          placeholder="Sınıf seçiniz"
        />
      </FormField>
      <VehicleChoice
        classId={vehicleClassId}
        value={vehicleId}
        // The vehicle's class is chosen with it: one that is still being searched would remove the vehicle.
        onValueChange={vehicle => {
          // Clearing the vehicle passes nothing here, and the class then stays as it was.
          if (vehicle) form.setValue('vehicleClassId', vehicle.vehicleClassId)
          form.setValue('vehicleId', vehicle?.id ?? '')
        }}
      />
      <FormField label="Teslim Alma" required>
        <DateInput type="datetime-local" looks="ahead" {...form.control('pickupDateTime')} />
      </FormField>
      <FormField label="Teslim Etme" required>
        <DateInput type="datetime-local" looks="ahead" {...form.control('dropoffDateTime')} />
      </FormField>
      <BranchChoice label="Alış Lokasyonu" {...form.control('pickupBranchId')} />
      <BranchChoice label="İade Lokasyonu" {...form.control('dropoffBranchId')} />
      <FormField label="Kanal">
        <SelectInput
          options={toSelectOptions(RESERVATION_CHANNEL_LABELS)}
          {...form.field('channel')}
          onChange={form.handleNumberChange('channel')}
        />
      </FormField>
      <FormField label="Promosyon Kodu">
        <TextInput {...form.field('promoCode')} />
      </FormField>
    </div>
  )
}
