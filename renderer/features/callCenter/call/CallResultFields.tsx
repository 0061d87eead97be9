/*
 * Renders the inputs of a call's result on top of a form object that the caller owns. Nothing here
 * keeps state of its own: values are read from `form` and written back through it, so typed text
 * lives as long as that form. Two parts follow the rules in callResult: the duration appears only
 * where it has to be typed, and the callback's fields open by the outcome or by the agent's own
 * tick.
 */
import { CALL_NOTE_TYPE_LABELS, CALL_OUTCOME_LABELS, type CallOutcome, type CallProvider } from '@/services/enums/calls'
import { toNumericOptions, toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import type { useForm } from '@/ui/useForm'
import { type CallResultValues, hasTypedDuration, needsCallback } from './callResult'

type Form = ReturnType<typeof useForm<CallResultValues>>

const OUTCOMES = toNumericOptions(CALL_OUTCOME_LABELS)
const NOTE_TYPES = toSelectOptions(CALL_NOTE_TYPE_LABELS)

/**
 * `noteType` is a number in the form but a string in the select, so it is converted in both
 * directions. The length limits of 200 and 4000 repeat those in validateCallResult: change them
 * together.
 */
export const CallResultFields = ({ form, method }: { form: Form; method: CallProvider }) => (
  <div className="mt-4 space-y-4">
    <ChoiceButtons<number>
      label="Arama sonucu *"
      options={OUTCOMES}
      value={form.values.outcome}
      onChange={(outcome: CallOutcome) => form.setValue('outcome', outcome)}
    />
    {hasTypedDuration(method) && <Duration form={form} />}
    <div className="grid gap-4 cw-sm:grid-cols-[12rem_minmax(0,1fr)]">
      <FormField label="Not türü">
        <SelectInput
          options={NOTE_TYPES}
          value={String(form.values.noteType)}
          onChange={event => form.setValue('noteType', Number(event.target.value))}
        />
      </FormField>
      <FormField label="Konu">
        <TextInput maxLength={200} placeholder="Opsiyonel" {...form.field('noteSubject')} />
      </FormField>
    </div>
    <FormField label="Not">
      <TextArea rows={3} maxLength={4000} placeholder="Görüşmede konuşulanlar (opsiyonel)" {...form.field('note')} />
    </FormField>
    <NextCall form={form} />
  </div>
)

/**
 * Both parts stay strings until validateCallResult joins them. Three digits leave room for 600
 * minutes, the longest accepted value; two digits still let 60 to 99 seconds through, which the
 * validation refuses.
 */
const Duration = ({ form }: { form: Form }) => (
  <FormField label="Görüşme süresi (dk : sn)" hint="Opsiyonel">
    <div className="flex w-44 items-center gap-2">
      <TextInput aria-label="Dakika" inputMode="numeric" placeholder="dk" maxLength={3} {...form.field('minutes')} />
      :
      <TextInput aria-label="Saniye" inputMode="numeric" placeholder="sn" maxLength={2} {...form.field('seconds')} />
    </div>
  </FormField>
)

function NextCall({ form }: { form: Form }) {
  // A required callback shows the box ticked and locked without writing `schedulesCallback`. If
  // the agent then picks another outcome, the box returns to the agent's own choice.
  const isRequired = needsCallback(form.values)
  const isPlanned = isRequired || form.values.schedulesCallback
  return (
    <div className="space-y-4 rounded-md border border-line p-4">
      <Checkbox disabled={isRequired} checked={isPlanned} onChange={form.handleChange('schedulesCallback')}>
        Tekrar arama planla {isRequired && <span className="text-red-ink">* (zorunlu)</span>}
      </Checkbox>
      {isPlanned && (
        <>
          <FormField label="Tarih ve saat (Türkiye saati)" hint="Geçmiş bir zaman seçilemez; en fazla 1 yıl sonrası.">
            <DateInput type="datetime-local" looks="ahead" {...form.control('callbackDue')} />
          </FormField>
          <FormField label="Sebep">
            <TextInput maxLength={1000} placeholder="Ör. öğleden sonra aransın" {...form.field('callbackReason')} />
          </FormField>
        </>
      )}
    </div>
  )
}
