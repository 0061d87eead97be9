import { expect, test } from 'vitest'
import { chooseMedia, isVideoMediaKey } from './media'
import { hasContent, reportCardValues, toReportCardUpdate } from './reportCard'

const LOADED = {
  description: 'Katlar tazelendi',
  services: [{ serviceId: 'pasif', serviceName: 'Eski hizmet' }],
  products: [{ productId: 'yag', quantity: 0, notes: 'yarım şişe' }],
  images: [{ objectName: 'report-cards/a.jpg', imageUrl: 'http://x/a.jpg' }, { imageUrl: 'http://x/b.mp4' }],
  customerPackageId: 'bitmis-paket',
  sessionNumber: 3,
}

test('a card that is saved again unchanged keeps everything, also services that are no longer offered', () => {
  expect(toReportCardUpdate(reportCardValues(LOADED))).toEqual({
    serviceIds: ['pasif'],
    products: [{ productId: 'yag', quantity: 1, notes: 'yarım şişe' }],
    imageUrls: ['report-cards/a.jpg', 'http://x/b.mp4'],
    description: 'Katlar tazelendi',
    customerPackageId: 'bitmis-paket',
    sessionNumber: 3,
  })
})

test('a product that was chosen but never added is saved too, and empty fields are left out', () => {
  const values = { ...reportCardValues(null), nextProduct: { productId: 'yag', quantity: 3 } }
  expect(toReportCardUpdate(values)).toEqual({ products: [{ productId: 'yag', quantity: 3 }] })
  const added = { ...values, products: [{ productId: 'yag', quantity: 1 }] }
  expect(toReportCardUpdate(added)).toEqual({ products: [{ productId: 'yag', quantity: 1 }] })
})

test('a used session alone is worth reading: otherwise it would be deducted again', () => {
  expect(hasContent({ customerPackageId: 'p', sessionNumber: 1, services: [], description: '' })).toBe(true)
  expect(hasContent({ services: [], description: '' })).toBe(false)
})

test.each([
  ['report-cards/abc.MOV', true],
  ['http://x/abc.webm?expires=1', true],
  ['report-cards/abc.jpg', false],
])('%s is a video: %s', (key, expected) => expect(isVideoMediaKey(key)).toBe(expected))

const file = (name: string, type: string, mebibytes = 1) => {
  const made = new File([], name, { type })
  Object.defineProperty(made, 'size', { value: mebibytes * 1024 * 1024 })
  return made
}
const [photo, longVideo, video] = [
  file('a.png', 'image/png', 90),
  file('uzun.mp4', 'video/mp4', 60),
  file('kısa.mp4', 'video/mp4'),
]

test.each([
  ['all fit', 3, [photo, video], ['a.png', 'kısa.mp4'], []],
  [
    'two too many',
    3,
    [photo, video, photo, photo],
    ['a.png', 'kısa.mp4'],
    ['En fazla 5 gorsel/video eklenebilir. 2 dosya yuklenecek.'],
  ],
  [
    'a long video',
    0,
    [longVideo, video],
    ['kısa.mp4'],
    ['"uzun.mp4" dosyası çok büyük. Video için maksimum boyut: 50MB'],
  ],
  ['no room', 5, [photo], [], ['En fazla 5 gorsel/video eklenebilir']],
])('chosen files: %s', (_, count, files, names, notices) => {
  const { fitting, notices: told } = chooseMedia(files, count)
  expect([fitting.map(({ name }) => name), told]).toEqual([names, notices])
})
