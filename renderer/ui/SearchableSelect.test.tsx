/*
 * Drives the select as a user would, with clicks and keys, and finds elements by role and
 * accessible name. `onChange` is a mock, so a choice doesn't change `value`: a test has to
 * rerender with new props for that. Where `onSearch` is given and `options` is empty, Enter leaves
 * a choice awaited, and the tests check what a button beside it does meanwhile. `listPlace` is
 * tested without rendering.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { Button } from './Button'
import { MultiSelect } from './MultiSelect'
import { listPlace, SearchableSelect } from './SearchableSelect'

/**
 * Lower-casing "İ" gives more than a plain "i", so `toLowerCase` alone wouldn't let "ibrahim"
 * match. The phone number has spaces, which the typed digits leave out.
 */
const CUSTOMERS = [
  { value: '1', label: 'Ayşe Yılmaz', subLabel: '0532 111 11 11' },
  { value: '2', label: 'İbrahim Işık' },
]

test('an option is found by typing, chosen with Enter, and cleared again', async () => {
  const user = userEvent.setup()
  const onChange = vi.fn()
  const { rerender } = render(<SearchableSelect options={CUSTOMERS} value="" onChange={onChange} />)
  await user.click(screen.getByRole('button', { name: 'Seçiniz' }))
  await user.keyboard('ibrahim{Enter}')
  expect(onChange).toHaveBeenLastCalledWith('2', false)
  expect(screen.queryByRole('listbox')).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Seçiniz' }))
  await user.keyboard('05321111{Enter}')
  expect(onChange).toHaveBeenLastCalledWith('1', false)

  rerender(<SearchableSelect options={CUSTOMERS} value="2" onChange={onChange} />)
  await user.click(screen.getByRole('button', { name: 'Seçimi temizle' }))
  expect(onChange).toHaveBeenLastCalledWith('', false)

  // A choice whose list couldn't be fetched still shows as chosen.
  rerender(<SearchableSelect options={[]} value="2" onChange={onChange} />)
  // `getByRole` throws if nothing matches, so the call is itself the check.
  screen.getByRole('button', { name: 'Seçili kayıt' })

  rerender(<SearchableSelect required options={CUSTOMERS} value="2" onChange={onChange} />)
  expect(screen.queryByRole('button', { name: 'Seçimi temizle' })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'İbrahim Işık' }))
  expect(screen.getAllByRole('option')).toHaveLength(2)
})

test('an entry that is already chosen can be chosen again without a change', async () => {
  const user = userEvent.setup()
  const onChange = vi.fn()
  render(<SearchableSelect options={CUSTOMERS} value="2" onChange={onChange} />)
  await user.click(screen.getByRole('button', { name: 'İbrahim Işık' }))
  // Enter falls on the chosen entry, not on the first: otherwise `onChange` would get "1".
  await user.keyboard('{Enter}')
  expect(screen.queryByRole('listbox')).toBeNull()
  expect(onChange).not.toHaveBeenCalled()
})

test('an entry that the arrow keys have marked is chosen even if a new record moves it', async () => {
  const user = userEvent.setup()
  const onChange = vi.fn()
  const { rerender } = render(<SearchableSelect options={CUSTOMERS} value="" onChange={onChange} />)
  await user.click(screen.getByRole('button', { name: 'Seçiniz' }))
  // Marks "1" at the first position, which the rerender gives to "3". A mark kept by position
  // would choose "3".
  await user.keyboard('{ArrowDown}')
  rerender(
    <SearchableSelect options={[{ value: '3', label: 'Ahmet Kaya' }, ...CUSTOMERS]} value="" onChange={onChange} />,
  )
  await user.keyboard('{Enter}')
  expect(onChange).toHaveBeenLastCalledWith('1', false)
})

test('a list of thousands renders only a few options, but finds any of them', async () => {
  const user = userEvent.setup()
  const products = Array.from({ length: 5000 }, (_, index) => ({ value: String(index), label: `Ürün ${index}` }))
  render(<SearchableSelect required options={products} value="" onChange={vi.fn()} />)
  await user.click(screen.getByRole('button', { name: 'Seçiniz' }))
  expect(screen.getAllByRole('option').length).toBeLessThanOrEqual(100)
  screen.getByText(/^4900 kayıt daha var/)
  // The last of the 5000 lies far beyond the 100 rendered options, so the search must cover the
  // whole list.
  await user.keyboard('4999')
  screen.getByRole('option', { name: 'Ürün 4999' })
})

test('of several choices, one that is still awaited holds its form and arrives after a press elsewhere', async () => {
  const user = userEvent.setup()
  const props = { noun: 'müşteri', options: [], values: [], onChange: vi.fn(), onSearch: vi.fn() }
  const save = vi.fn()
  const form = (answer: object) => (
    <form action={save}>
      <MultiSelect {...props} {...answer} />
      <button type="submit">Kaydet</button>
    </form>
  )
  const { rerender } = render(form({}))
  await user.click(screen.getByRole('button', { name: 'Müşteri seçin...' }))
  await user.keyboard('ayşe{Enter}')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  expect(screen.queryByRole('listbox')).toBeNull()
  expect(save).not.toHaveBeenCalled()
  // The answer names the text it belongs to. Its match, "1", becomes the choice, and the held form
  // is then sent without a second press.
  rerender(form({ options: CUSTOMERS, searchedFor: ['ayşe'] }))
  await waitFor(() => expect(save).toHaveBeenCalledOnce())
  expect(props.onChange).toHaveBeenCalledWith(['1'])
})

// No answer arrives in either case, so a button that waits sends 0 times. `as const` keeps the tag
// names literal, so that JSX accepts `Place` as an element.
test.each([
  ['in a section waits for it', 'section', 0],
  ['in a form doesn’t, because only the submit button sends the choice', 'form', 1],
] as const)('a button that sends by itself beside an awaited choice %s', async (_what, Place, count) => {
  const user = userEvent.setup()
  const send = vi.fn()
  render(
    <Place>
      <SearchableSelect options={[]} value="" onChange={vi.fn()} onSearch={vi.fn()} />
      <Button busy={false} onClick={send}>
        Gönder
      </Button>
    </Place>,
  )
  await user.click(screen.getByRole('button', { name: 'Seçiniz' }))
  await user.keyboard('ayşe{Enter}')
  await user.click(screen.getByRole('button', { name: 'Gönder' }))
  expect(send).toHaveBeenCalledTimes(count)
})

// The first two cases have 250 px below the trigger (790 - 540 and 490 - 240), so the room above
// decides: 500 is more, 200 is less. The third has 320 below, which is enough although 600 are
// above. The list keeps 4 px from the trigger: 790 - 500 + 4 = 294 from the window's bottom, or
// 240 + 4 = 244 from its top.
test.each([
  ['upwards', { top: 500, bottom: 540 }, 790, { bottom: 294 }],
  ['downwards: there is still less room above', { top: 200, bottom: 240 }, 490, { top: 244 }],
  ['downwards: there is room enough', { top: 600, bottom: 640 }, 960, { top: 644 }],
])('the list opens %s', (_where, trigger, windowHeight, place) => {
  const { bottom, top } = listPlace({ left: 10, width: 200, ...trigger }, windowHeight)
  expect({ bottom, top }).toEqual({ bottom: undefined, top: undefined, ...place })
})
