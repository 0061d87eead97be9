import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { wait } from '@/utils/wait'
import { FormField } from './FormField'
import { RecordDialog } from './RecordDialog'
import { SearchableSelect } from './SearchableSelect'
import { SentFields } from './SentFields'
import { TextInput } from './TextInput'
import { createClosingPlace, UnsavedChanges } from './unsavedChanges'
import { createFormStore, useForm } from './useForm'
import { validators } from './validators'

function Account({ onSubmit }: { onSubmit: (values: object) => void }) {
  const form = useForm({
    initialValues: { email: '', age: 0, agreed: false },
    validationRules: {
      email: [validators.required('Email adresi zorunludur'), validators.email()],
      agreed: [{ validate: (agreed, { age }) => age < 18 || agreed === true, message: 'Onay gerekli' }],
    },
    onSubmit,
  })
  return (
    <form noValidate onSubmit={form.handleSubmit}>
      <FormField label="Email" required error={form.errors.email}>
        <TextInput value={form.values.email} onChange={form.handleChange('email')} onBlur={form.handleBlur('email')} />
      </FormField>
      <FormField label="Yaş">
        <TextInput type="number" value={form.values.age} onChange={form.handleNumberChange('age')} />
      </FormField>
      <FormField label="Onay" error={form.errors.agreed}>
        <TextInput type="checkbox" checked={form.values.agreed} onChange={form.handleChange('agreed')} />
      </FormField>
      <button type="submit">Gönder</button>
    </form>
  )
}

test('a field complains once it was left, and the form goes out only when every rule holds', async () => {
  const user = userEvent.setup()
  const onSubmit = vi.fn()
  render(<Account onSubmit={onSubmit} />)
  const email = screen.getByRole('textbox', { name: 'Email' })

  await user.type(email, 'ab')
  expect(screen.queryByText('Gecerli bir email adresi giriniz')).toBeNull()
  await user.tab()
  expect(screen.getByText('Gecerli bir email adresi giriniz')).toBeTruthy()
  expect(email.getAttribute('aria-invalid')).toBe('true')

  fireEvent.change(screen.getByRole('spinbutton', { name: 'Yaş' }), { target: { value: '20' } })
  await user.type(email, '@c.d')
  expect(screen.queryByText('Gecerli bir email adresi giriniz')).toBeNull()
  await user.click(screen.getByText('Gönder'))
  expect(screen.getByText('Onay gerekli')).toBeTruthy()
  expect(onSubmit).not.toHaveBeenCalled()

  await user.click(screen.getByRole('checkbox', { name: 'Onay' }))
  await user.click(screen.getByText('Gönder'))
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ email: 'ab@c.d', age: 20, agreed: true })
})

function Transfer() {
  const form = useForm({
    initialValues: { from: 'Kasa', to: 'Kasa' },
    validationRules: { from: [validators.required()] },
    refuse: ({ from, to }) => (from === to ? 'Aynı hesap seçilemez' : undefined),
    onSubmit: () => undefined,
  })
  return (
    <form noValidate onSubmit={form.handleSubmit}>
      <TextInput aria-label="Kaynak" {...form.field('from')} />
      <button type="submit">Aktar</button>
      {form.refusal}
    </form>
  )
}

test('the refusal of the form as a whole disappears once its reason is gone', async () => {
  const user = userEvent.setup()
  render(<Transfer />)
  await user.click(screen.getByText('Aktar'))
  expect(screen.getByText('Aynı hesap seçilemez')).toBeTruthy()
  await user.clear(screen.getByRole('textbox', { name: 'Kaynak' }))
  await user.click(screen.getByText('Aktar'))
  expect(screen.queryByText('Aynı hesap seçilemez')).toBeNull()
})

interface DiscountProps {
  initial: { code?: string; isPercent?: boolean; value?: string; branch?: string }
  send?: (refuseCode: () => void) => void
}

function Discount({ initial, send }: DiscountProps) {
  const form = useForm({
    initialValues: { isPercent: true, code: 'YAZ', value: '10', branch: 'moda', ...initial },
    validationRules: {
      value: [
        { validate: (value, { isPercent }) => !isPercent || Number(value) <= 100, message: 'Yüzde en fazla 100' },
      ],
    },
    refuse: ({ branch, code }) => (branch && code !== 'BOŞ' ? undefined : 'Eksik'),
    onSubmit: async () => {
      await wait(1)
      send?.(() => form.setFieldError('code', 'Bu kod var'))
      await wait(1)
    },
  })
  return (
    <form noValidate onSubmit={form.handleSubmit}>
      <SentFields isSending={form.isSubmitting}>
        <FormField label="Kod" error={form.errors.code}>
          <TextInput {...form.field('code')} />
        </FormField>
        <FormField label="Değer" error={form.errors.value}>
          <TextInput {...form.field('value')} />
        </FormField>
        <FormField label="Şube" required>
          <SearchableSelect
            options={[{ value: 'moda', label: 'Moda' }]}
            value={form.values.branch}
            onChange={branch => form.setValue('branch', branch)}
          />
        </FormField>
      </SentFields>
      <button type="button" onClick={() => form.setValue('isPercent', false)}>
        Sabit tutar
      </button>
      <button type="submit">Kaydet</button>
    </form>
  )
}

test.each<[string, DiscountProps, 'textbox' | 'button', string | RegExp]>([
  ["a rule's message", { initial: { value: '150' } }, 'textbox', 'Değer'],
  ['an empty list that must be chosen from', { initial: { branch: '' } }, 'button', /^Şube/],
  ['a field that the server refused', { initial: {}, send: refuseCode => refuseCode() }, 'textbox', 'Kod'],
  ['a reason that no field can correct', { initial: { code: 'BOŞ' } }, 'button', 'Kaydet'],
])('refused for %s, a form focuses the place to go on', async (_, props, role, name) => {
  render(<Discount {...props} />)
  await userEvent.click(screen.getByText('Kaydet'))
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole(role, { name })))
})

test('a message goes once any field settles it, but the server’s message stays until its own field changes', async () => {
  const user = userEvent.setup()
  render(<Discount initial={{}} send={refuseCode => refuseCode()} />)
  await user.click(screen.getByText('Kaydet'))
  await screen.findByText('Bu kod var')
  await waitFor(() => expect(screen.getByLabelText('Değer').matches(':disabled')).toBe(false))
  await user.type(screen.getByLabelText('Değer'), '0{Tab}')
  await user.type(screen.getByLabelText('Değer'), '0')
  expect(screen.getByText('Yüzde en fazla 100')).toBeTruthy()
  await user.click(screen.getByText('Sabit tutar'))
  expect(screen.queryByText('Yüzde en fazla 100')).toBeNull()
  expect(screen.getByText('Bu kod var')).toBeTruthy()
  await user.type(screen.getByLabelText('Kod'), '2')
  expect(screen.queryByText('Bu kod var')).toBeNull()
})

function Notes({ send }: { send: (note: string) => Promise<void> }) {
  const form = useForm({
    initialValues: { type: 'Not', text: '', minutes: '' },
    onSubmit: async ({ text }) => {
      await send(text)
      form.clearSent('text', 'minutes')
    },
  })
  return (
    <form onSubmit={form.handleSubmit}>
      <TextInput aria-label="Tür" {...form.field('type')} />
      <TextInput aria-label="Süre" {...form.field('minutes')} />
      <TextInput aria-label="Metin" {...form.field('text')} />
      <button type="submit">Ekle</button>
    </form>
  )
}

test('text typed during a slow save stays, and the sent text makes room for the next entry', async () => {
  const user = userEvent.setup()
  let answer = () => {}
  const send = () =>
    new Promise<void>(resolve => {
      answer = resolve
    })
  render(<Notes send={send} />)
  const shown = (name: string) => screen.getByLabelText<HTMLInputElement>(name).value
  await user.type(screen.getByLabelText('Tür'), ' 2')
  await user.type(screen.getByLabelText('Süre'), '15')
  await user.type(screen.getByLabelText('Metin'), 'Aradı{Enter}')
  await user.type(screen.getByLabelText('Metin'), ', gelecek')
  answer()
  await waitFor(() => expect(shown('Süre')).toBe(''))
  expect([shown('Tür'), shown('Metin')]).toEqual(['Not 2', 'Aradı, gelecek'])
})

function Salary() {
  const form = useForm({ initialValues: { salary: '100' }, onSubmit: (): void => form.keepSent() })
  return (
    <form onSubmit={form.handleSubmit}>
      <TextInput aria-label="Maaş" {...form.field('salary')} />
    </form>
  )
}

test('saved values don’t count as unsaved, though their record is fetched only later', async () => {
  const [user, place] = [userEvent.setup(), createClosingPlace()]
  render(
    <UnsavedChanges value={place}>
      <Salary />
    </UnsavedChanges>,
  )
  await user.type(screen.getByLabelText('Maaş'), '0')
  expect(place.hasUnsaved()).toBe(true)
  await user.keyboard('{Enter}')
  await waitFor(() => expect(place.hasUnsaved()).toBe(false))
  await user.keyboard('0')
  expect(place.hasUnsaved()).toBe(true)
})

test('a kept form forgets its tries once it is emptied, but may be sent as it opened', () => {
  const invitation = createFormStore({ note: '' })
  const tries = [{ content: '', idempotencyKey: '1', at: 0 }]
  const type = (note: string) => invitation.setState({ values: { note } })
  invitation.setState({ tries })
  invitation.setState({ touched: { note: true } })
  expect(invitation.getState().tries).toBe(tries)
  type('Moda')
  expect(invitation.getState().tries).toBe(tries)
  type('')
  expect(invitation.getState().tries).toBeUndefined()
})

function Payment({ send }: { send: (amount: string) => void }) {
  const form = useForm({
    initialValues: { amount: '' },
    doubt: ({ amount }) =>
      amount.length > 3 ? { title: 'Tutar', message: `${amount} TL mi?`, confirmText: 'Evet' } : undefined,
    onSubmit: ({ amount }) => send(amount),
  })
  return (
    <RecordDialog title="Ödeme" form={form} onClose={() => {}}>
      <TextInput aria-label="Tutar" {...form.field('amount')} />
    </RecordDialog>
  )
}

test('a doubtful amount is sent after one yes, another one after its own, and none after a no', async () => {
  const user = userEvent.setup()
  const send = vi.fn()
  render(<Payment send={send} />)
  const saveWith = async (amount: string) => {
    await user.clear(screen.getByLabelText('Tutar'))
    await user.type(screen.getByLabelText('Tutar'), amount)
    await user.click(screen.getByText('Kaydet'))
  }
  await saveWith('990')
  await expect.poll(() => send.mock.calls).toEqual([['990']])

  await saveWith('9900')
  await user.click(await screen.findByText('Evet'))
  await expect.poll(() => send.mock.lastCall).toEqual(['9900'])
  await user.click(await screen.findByText('Kaydet'))
  await expect.poll(() => send.mock.calls).toHaveLength(3)

  await saveWith('99000')
  await screen.findByText('99000 TL mi?')
  await user.click(screen.getByText('Vazgeç'))
  expect(screen.queryByText('99000 TL mi?')).toBeNull()
  expect(send).toHaveBeenCalledTimes(3)
})
