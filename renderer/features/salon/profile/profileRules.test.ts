import { expect, test } from 'vitest'
import { maskImageFileName, movePicture, profileFormValues, toggleSector, toProfileInput } from './profileRules'

test('a place is sent as numbers, 0 included, or not at all', () => {
  const values = profileFormValues({ name: ' Defne ', latitude: 41.0082 })
  expect(toProfileInput({ ...values, longitude: '0' })).toMatchObject({
    name: ' Defne ',
    latitude: 41.0082,
    longitude: 0,
  })
  expect(toProfileInput(values).longitude).toBeUndefined()
})

test('there is a primary sector as long as there is one at all', () => {
  const steps = ['hair', 'skin', 'nails', 'hair', 'nails', 'skin']
  let choice: Parameters<typeof toggleSector>[0] = { sectorIds: [] }
  const primaries = steps.map(id => {
    choice = toggleSector(choice, id)
    return choice.primarySectorId
  })
  expect(primaries).toEqual(['hair', 'hair', 'hair', 'skin', 'skin', undefined])
})

test.each([
  ['A', 'C', 'BCA'],
  ['C', 'A', 'CAB'],
  ['B', 'C', 'ACB'],
])('%s dropped on %s gives %s', (dragged, target, order) => {
  expect(movePicture(['A', 'B', 'C'], dragged, target).join('')).toBe(order)
})

test.each([
  ['https://x.test/profile/salon-on-cephe.jpg?x=1', '****salon-on-cephe.jpg'],
  ['https://x.test/%C3%B6n%20cephe.jpg#a', '****ön cephe.jpg'],
  ['https://x.test/%E0%A4%A.jpg', '****%E0%A4%A.jpg'],
  ['https://x.test/0123456789-0123456789-0123456789.jpg', '****…123456789-0123456789.jpg'],
  [null, ''],
])('%s is shown as %s', (address, shown) => expect(maskImageFileName(address)).toBe(shown))
