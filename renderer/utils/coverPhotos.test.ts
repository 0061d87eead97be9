import { expect, test } from 'vitest'
import { coverOf, type PhotoWithCover, readPhotos, withCover, withoutPhoto, withPhoto } from './coverPhotos'

/** The photos in their order, the cover in capitals. */
const drawn = (photos: readonly PhotoWithCover[]) => {
  expect(photos.map(({ sortOrder }) => sortOrder)).toEqual(photos.map((_, index) => index))
  return photos.map(({ url, isCover }) => (isCover ? url.toUpperCase() : url)).join('')
}

test.each([
  ['a', 'a', 'Bc'],
  ['a', 'b', 'Ac'],
  ['c', 'c', 'Ab'],
  ['b', 'a', 'Bc'],
])('three photos with the cover %s, without %s, are %s', (cover, removed, left) => {
  const photos = readPhotos(['a', 'b', 'c'].map(url => ({ url, isCover: url === cover })))
  const rest = photos.filter(({ url }) => url === removed).reduce(withoutPhoto, photos)
  expect(drawn(rest)).toBe(left)
})

test('the first photo is the cover until another one is chosen', () => {
  const photos = ['a', 'b'].reduce<PhotoWithCover[]>((before, url) => withPhoto(before, { url }), [])
  expect(drawn(photos)).toBe('Ab')
  expect(photos.map(photo => drawn(withCover(photos, photo)))).toEqual(['Ab', 'aB'])
  expect(drawn(readPhotos([{ url: 'a' }, { url: 'b' }]))).toBe('Ab')
  expect(coverOf([{ url: 'a' }, { url: 'b', isCover: true }])).toMatchObject({ url: 'b' })
})
