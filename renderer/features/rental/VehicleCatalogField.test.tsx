/*
 * Tests how the make and model fields start, either as a list or as a text field, and that they
 * stay that way when the catalogue arrives late. The text on each field's switch button reveals
 * its mode.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { VehicleNameFields } from './VehicleCatalogField'

const CATALOG = { brands: [{ name: 'Arvena', models: ['Lira', 'Nova'] }] }

/**
 * Keeps the name in state as a real form would. The first props only seed that state, so a
 * rerender changes the catalogue and not the name.
 */
function Fields({ catalog, ...first }: { catalog?: typeof CATALOG; brand: string; model: string }) {
  const [name, setName] = useState(first)
  return <VehicleNameFields catalog={catalog} value={name} onValueChange={setName} />
}
const ways = () => screen.getAllByTitle('Listede yoksa elle girin').map(({ textContent }) => textContent)
/**
 * The button names the mode it leads to, so 'Elle gir' means that the list is showing now.
 */
const [CHOOSING, TYPING] = ['Elle gir', 'Listeden seç']

test.each([
  ['a known name', { catalog: CATALOG, brand: 'Arvena', model: 'Nova' }, [CHOOSING, CHOOSING]],
  ['a known make with another model', { catalog: CATALOG, brand: 'Arvena', model: 'Kamyonet' }, [CHOOSING, TYPING]],
  ['an unknown name', { catalog: CATALOG, brand: 'Serçe', model: 'Klasik' }, [TYPING, TYPING]],
  ['a new vehicle', { catalog: CATALOG, brand: '', model: '' }, [CHOOSING, CHOOSING]],
  ['a name before the catalogue has come', { brand: 'Arvena', model: 'Nova' }, [TYPING, TYPING]],
])('%s', (_, props, expected) => {
  const { rerender } = render(<Fields {...props} />)
  expect(ways()).toEqual(expected)
  // Matters for the last case: the name is now in the catalogue, yet both fields must remain text
  // fields, so that nothing is swapped under the user.
  rerender(<Fields {...props} catalog={CATALOG} />)
  expect(ways()).toEqual(expected)
})

test('an unknown make stays chosen in the list, and another make empties the model', async () => {
  const user = userEvent.setup()
  render(<Fields catalog={CATALOG} brand="Serçe" model="Klasik" />)
  // The first button belongs to the make. The click moves it from text to list, while the model
  // stays a text field.
  const [way] = screen.getAllByTitle('Listede yoksa elle girin')
  if (way) await user.click(way)
  await user.click(screen.getByRole('button', { name: /^Marka/ }))
  expect(screen.getAllByRole('option').map(({ textContent }) => textContent)).toEqual(['Serçe (özel)', 'Arvena'])
  await user.click(screen.getByRole('option', { name: 'Arvena' }))
  expect(screen.getByLabelText(/^Model/)).toHaveProperty('value', '')
})
