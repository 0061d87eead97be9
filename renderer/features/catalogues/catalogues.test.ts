/*
 * Checks the pure helpers behind the catalogue screens: file names, preview addresses, and the way
 * an item travels from the API to the form and back to a request.
 */
import { expect, test } from 'vitest'
import { CatalogMediaType } from '@/services/enums/catalogues'
import { linkProduct, moved, newTechnicalRow, toItemForm, toItemRequest } from './itemForm'
import { catalogPdfName, catalogPreviewUrl } from './templates'

// In the second case the space and "Ü" form one run and give one underscore, while "ü" and "ğ"
// give one each. The default name covers only the empty string: three spaces are truthy, so they
// are replaced like any other run.
test.each([
  ['Yaz Koleksiyonu', 'Yaz_Koleksiyonu.pdf'],
  ['2026 Ürün Kataloğu', '2026_r_n_Katalo_u.pdf'],
  ['', 'katalog.pdf'],
  ['   ', '_.pdf'],
])('the catalogue "%s" is saved as %s', (name, file) => expect(catalogPdfName(name)).toBe(file))

test('a preview shows the catalogue itself behind its share link', () => {
  expect(catalogPreviewUrl('magazine', 'https://k.example/a')).toBe('https://k.example/a?template=magazine')
  // The link already has a query, so the template is joined with "&" instead of a second "?".
  expect(catalogPreviewUrl('magazine', 'https://k.example/?a=1')).toBe('https://k.example/?a=1&template=magazine')
  expect(catalogPreviewUrl('magazine')).toMatch(/\/preview\/magazine\?sample=1$/)
})

test('a catalogue item keeps the order of its media and the name of a deleted definition, but no empty rows', () => {
  // The media arrive as 5, 2, 9 and are named after their order, so the expected 2, 5, 9 proves
  // the sorting and the renumbering to 0, 1, 2.
  const form = toItemForm({
    id: 'i',
    name: ' Sepet ',
    displayOrder: 0,
    media: [5, 2, 9].map(displayOrder => ({
      objectName: `${displayOrder}`,
      type: CatalogMediaType.Picture,
      displayOrder,
    })),
    technicalValues: [{ definitionId: 'gone', definitionName: 'Boy', unitShortCode: 'M', value: '2', displayOrder: 0 }],
  })
  // The blank row stands first on purpose: it must be dropped before numbering, so the other two
  // get 0 and 1.
  const rows = [newTechnicalRow(), ...form.technicalValues, { ...newTechnicalRow(), value: 'çelik' }]
  expect(toItemRequest({ ...form, technicalValues: rows })).toMatchObject({
    name: 'Sepet',
    media: [
      { objectName: '2', displayOrder: 0 },
      { objectName: '5', displayOrder: 1 },
      { objectName: '9', displayOrder: 2 },
    ],
    technicalValues: [
      { definitionId: 'gone', definitionName: 'Boy', unitShortCode: 'M', value: '2', displayOrder: 0 },
      { definitionName: '', value: 'çelik', displayOrder: 1 },
    ],
  })
  // The name keeps its spaces, because trimming waits until the request is built. The description
  // is empty and so comes from the product.
  expect(linkProduct(form, { id: 'p', name: 'Bal', description: 'Çam balı' })).toEqual({
    productId: 'p',
    name: ' Sepet ',
    description: 'Çam balı',
  })
  // A move past the edge leaves the order as it was.
  expect(moved(['a', 'b', 'c'], 0, -1)).toEqual(['a', 'b', 'c'])
  expect(moved(['a', 'b', 'c'], 1, 1)).toEqual(['a', 'c', 'b'])
})
