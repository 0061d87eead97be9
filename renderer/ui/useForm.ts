import { type ChangeEvent, type SyntheticEvent, useCallback, useRef, useState } from 'react'
import { createStore, type StoreApi, useStore } from 'zustand'
import { serverErrorText, showApiErrorToast } from '@/utils/apiErrors'
import { isSame, type RowNames } from '@/utils/mergeEdits'
import { useFaultFocus } from './faultFocus'
import { forgetTriesWhen, type Tried } from './tries'
import { useUnsavedChanges } from './unsavedChanges'
import { CHANGED_TEXT } from './useCarefulSend'
import { useMergedForm } from './useMergedForm'
import type { ValidationRule } from './validators'

type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement
type Messages<Values> = { [Name in keyof Values]?: string }

interface FormState<Values> extends Tried {
  values: Values
  /** Messages from `setFieldError`. Each holds as long as its field has the value `about`. */
  errors: { [Name in keyof Values]?: { message: string; about: unknown } }
  /** Fields that lost the focus once, or all of them after a submission. */
  touched: { [Name in keyof Values]?: true }
}

/** The store of a form's values. A screen whose values must outlive the form passes one made with `keptForSession`. */
export const createFormStore = <Values extends object>(values: Values): StoreApi<FormState<Values>> =>
  forgetTriesWhen(
    state => isSame(state.values, values),
    createStore<FormState<Values>>(() => ({ values, errors: {}, touched: {} })),
  )

/** Whether the user has changed a form whose values are in this store. */
export const isFormBegun = (store: StoreApi<{ values: unknown }>) =>
  !isSame(store.getState().values, store.getInitialState().values)

/** The texts of a confirmation dialog. */
interface Doubt {
  title: string
  message: string
  confirmText: string
}

interface FormOptions<Values> {
  /** The record's values at the last render. Fields that the user doesn't touch are sent with these values. */
  initialValues: Values
  /**
   * For lists of rows that two users may change at the same time. If a colleague has changed the `unit` of a row's
   * `quantity`, the form shows it and sends nothing.
   */
  rowNames?: RowNames
  /**
   * Fields that give others their meaning, such as percent or lira, or the day of a time. If a colleague has changed one,
   * or anything else while the user changed one, the form shows the new values and sends nothing.
   */
  units?: readonly (keyof Values)[]
  /**
   * Fields that colleagues change in their daily work, such as a room's status. If a colleague has changed one that this
   * user has changed too, the form shows the colleague's value and sends nothing.
   */
  states?: readonly (keyof Values)[]
  store?: StoreApi<FormState<Values>>
  /** The first rule of a field that fails gives its message. */
  validationRules?: { [Name in keyof Values]?: ValidationRule<Values>[] }
  /** Returns a text for the user if the values can't be sent in this combination. */
  refuse?: (values: Values) => string | undefined
  /** Returns a question if the values are probably mistyped. The `RecordDialog` asks it, and sends after a yes. */
  doubt?: (values: Values) => Doubt | undefined
  onSubmit: (values: Values) => unknown
}

type ChangeValue<Values> = <Name extends keyof Values>(
  name: Name,
  changed: (value: Values[Name]) => Values[Name],
) => void

/** Returns a stable function that changes one list of a form, for `useLineChanges`. */
export function useListChange<Values, Name extends keyof Values>(
  { changeValue }: { changeValue: ChangeValue<Values> },
  name: Name,
) {
  return useCallback((changed: (list: Values[Name]) => Values[Name]) => changeValue(name, changed), [changeValue, name])
}

const UNREAD_TEXT = 'Kaydın son hâli okunamadığı için kaydedilemedi.'

const typedValue = (field: Field) => (field.type === 'checkbox' && 'checked' in field ? field.checked : field.value)

/**
 * A message that appears under a field moves the button that is just being pressed, and the click would miss it: such a
 * message waits for the end of the press.
 */
function afterPress(show: () => void) {
  if (document.querySelector('button:active, a:active')) {
    window.addEventListener('pointerup', () => setTimeout(show), { once: true })
  } else show()
}

/** The state of a form: a field is checked when it loses the focus, from then on at every change, and on submission. */
export function useForm<Values extends object>({
  initialValues,
  rowNames,
  units,
  states,
  store: givenStore,
  validationRules,
  refuse,
  doubt,
  onSubmit,
}: FormOptions<Values>) {
  const [ownStore] = useState(() => createFormStore(initialValues))
  const store = givenStore ?? ownStore
  const state = useStore(store)
  /** The values that don't count as unsaved: the first ones, or those after the last save. */
  const [firstValues, setFirstValues] = useState(initialValues)
  // Nothing is unsaved while the values equal the first ones, or those of the record, which may have been saved just
  // now. Values in a store of the caller's outlive the screen.
  useUnsavedChanges(!givenStore && !isSame(state.values, firstValues) && !isSame(state.values, initialValues))
  const [isSubmitting, setSubmitting] = useState(false)
  const [refusal, setRefusal] = useState<string>()
  const [doubted, setDoubted] = useState<Doubt>()
  /** The questions that got a yes. They aren't asked again when the form is sent again after a lost answer. */
  const agreed = useRef<readonly string[]>([])
  const sent = useRef<Values>(undefined)
  // Two changes in one event must both count, so they read the store and not the state of the last render.
  const { getState, setState: update } = store

  const changeValue: ChangeValue<Values> = useCallback(
    (name, changed) => update(({ values }) => ({ values: { ...values, [name]: changed(values[name]) } })),
    [update],
  )

  const messageFor = (name: keyof Values, values: Values) =>
    validationRules?.[name]?.find(rule => !rule.validate(values[name], values))?.message

  /** Must run with each render, because a rule may depend on other fields. */
  const messagesIn = ({ values, errors, touched }: FormState<Values>) => {
    const messages: Messages<Values> = {}
    for (const name in values) {
      const error = errors[name]
      const isTold = error && isSame(error.about, values[name])
      const message = isTold ? error.message : touched[name] && messageFor(name, values)
      if (message) messages[name] = message
    }
    return messages
  }

  const change = (name: keyof Values, value: unknown) => update({ values: { ...getState().values, [name]: value } })

  const handleChange = (name: keyof Values) => (event: ChangeEvent<Field>) => change(name, typedValue(event.target))

  const handleBlur = (name: keyof Values) => () =>
    afterPress(() => update({ touched: { ...getState().touched, [name]: true } }))

  const checkAll = () => {
    const touched: FormState<Values>['touched'] = {}
    for (const name in getState().values) touched[name] = true
    update({ errors: {}, touched })
    return Object.keys(messagesIn(getState())).length === 0
  }
  const faultFocus = useFaultFocus()

  const isReady = () => {
    const isValid = checkAll()
    const reason = isValid ? refuse?.(getState().values) : undefined
    setRefusal(reason)
    if (isValid && !reason) return true
    faultFocus.refuse()
    return false
  }

  const mergedForm = useMergedForm({
    initialValues,
    rowNames,
    units,
    states,
    values: () => getState().values,
    setValues: values => update({ values }),
    isReady,
    submit() {
      const question = doubt?.(getState().values)
      if (question && !agreed.current.includes(question.message)) return setDoubted(question)
      sent.current = getState().values
      return onSubmit(sent.current)
    },
    onUnread(error) {
      setRefusal(serverErrorText(error, UNREAD_TEXT))
      showApiErrorToast(error, UNREAD_TEXT)
    },
    onChanged: () => setRefusal(CHANGED_TEXT),
  })

  /** A failure of `onSubmit` reaches the caller: the screen reports it. */
  const handleSubmit = async (event?: SyntheticEvent) => {
    event?.preventDefault()
    faultFocus.begin(event)
    if (!isReady()) return
    setSubmitting(true)
    try {
      await mergedForm.submit()
    } finally {
      setSubmitting(false)
    }
  }

  return {
    ...state,
    errors: messagesIn(state),
    isSubmitting,
    /** The record is being read before it is saved. */
    isReading: mergedForm.isReading,
    refusal,
    /** For a `ConfirmDialog`. */
    question: doubted && {
      ...doubted,
      onClose: () => setDoubted(undefined),
      onConfirm() {
        agreed.current = [...agreed.current, doubted.message]
        setDoubted(undefined)
        return handleSubmit()
      },
    },
    handleChange,
    handleNumberChange: (name: keyof Values) => (event: ChangeEvent<Field>) => change(name, Number(event.target.value)),
    handleBlur,
    /** For a text field, a select or a text area: `<TextInput {...form.field('name')} />`. */
    field: <Name extends keyof Values>(name: Name) => ({
      value: state.values[name],
      onChange: handleChange(name),
      onBlur: handleBlur(name),
    }),
    /** For an input that reports its value: `<MoneyInput {...form.control('price')} />`. */
    control: <Name extends keyof Values>(name: Name) => ({
      value: state.values[name],
      onValueChange: (value: Values[Name]) => change(name, value),
    }),
    handleSubmit,
    setValue: <Name extends keyof Values>(name: Name, value: Values[Name]) => change(name, value),
    setValues: (changes: Partial<Values>) => update({ values: { ...getState().values, ...changes } }),
    changeValue,
    setFieldError(name: keyof Values, message: string) {
      const { values, errors } = getState()
      faultFocus.refuse()
      update({ errors: { ...errors, [name]: { message, about: values[name] } } })
    },
    /** After a save, resets these fields, or all, for the next record. Text that was typed since sending stays. */
    clearSent(...names: (keyof Values)[]) {
      const values = { ...getState().values }
      const next = { ...values, ...sent.current }
      for (const name in values) {
        if (names.length > 0 && !names.includes(name)) continue
        next[name] = initialValues[name]
        if (isSame(values[name], sent.current?.[name])) values[name] = initialValues[name]
      }
      setFirstValues(next)
      update({ values, errors: {}, touched: {} })
    },
    /** After a save, lets the form stay open with the same record: the sent values no longer count as unsaved. */
    keepSent: () => setFirstValues(before => sent.current ?? before),
    reset: () => update({ values: initialValues, errors: {}, touched: {} }),
  }
}
