/*
 * Tests the functions behind the cargo forms and the label image without rendering a screen. Table
 * tests go through accepted and refused input, and the other tests follow form values into a
 * request. The shared firm and shipment are valid as they stand, and each case changes just the
 * fields it is about.
 */
import { expect, test } from 'vitest'
import { type FirmValues, freeProviders, refuseFirm, toFirmValues } from './firmValues'
import { LABEL_BASE64_MAX_LENGTH, toLabelImageDataUrl } from './labelPayload'
import { newShipment, refuseShipment, toShipmentRequest } from './shipmentValues'

/**
 * Exactly as long as allowed. Together with the case that adds one sign, it pins the limit itself
 * as accepted and the next length as refused.
 */
const LONGEST = 'A'.repeat(LABEL_BASE64_MAX_LENGTH)

// Each row holds a name, the content and the expected address, where null means refused. Accepted
// content gets a lower-case head and loses its white space: ' QUJD\r\nREVG\n' ends in 'QUJDREVG'.
// The number 7 shows that input of another type is refused without an exception.
test.each([
  ['bare text', 'QUJD', 'data:image/png;base64,QUJD'],
  ['capitals', 'DATA:IMAGE/JPEG;BASE64,QUJD', 'data:image/jpeg;base64,QUJD'],
  ['broken lines', ' QUJD\r\nREVG\n', 'data:image/png;base64,QUJDREVG'],
  ['the longest', LONGEST, `data:image/png;base64,${LONGEST}`],
  ['a sign more than the longest', `${LONGEST}A`, null],
  ['a script', 'data:image/svg+xml;base64,QUJD', null],
  ['a document', 'data:application/pdf;base64,QUJD', null],
  ['no data address after all', 'data:image/png,QUJD', null],
  ['the alphabet of addresses', 'QUJ-_D', null],
  ['markup', 'QUJD"><script>', null],
  ['too much padding', 'QUI===', null],
  ['nothing', ' ', null],
  ['no text', 7, null],
])('a label of %s', (_, content, address) => {
  // Comparing first and expecting true keeps the very long text out of the message when a case
  // fails.
  expect(toLabelImageDataUrl(content) === address).toBe(true)
})

const firm = { id: 'f', providerName: '', isActive: true, isDefault: false }
/**
 * The default firm stands second on purpose. The later expectation of provider 1 then shows that
 * isDefault decides, not the position.
 */
const shipment = {
  ...newShipment([
    { ...firm, providerType: 2 },
    { ...firm, providerType: 1, isDefault: true },
  ]),
  recipientName: 'Ece',
  recipientPhone: '05320000000',
  recipientAddress: 'Çınar Sok.',
  recipientCity: 'İzmir',
}

// The row without city and firm fixes the order: the city is refused first. The empty row shows
// that the base shipment passes, so each other refusal comes from its own change.
test.each([
  [{ recipientName: ' ' }, 'Alıcı adı zorunludur'],
  [{ recipientPhone: '' }, 'Alıcı telefonu zorunludur'],
  [{ recipientAddress: ' ' }, 'Alıcı adresi zorunludur'],
  [{ recipientCity: '', providerType: '' }, 'Alıcı ili zorunludur'],
  [{ providerType: '' }, 'Kargo firması seçiniz'],
  [{ paymentType: '2' }, 'Kapıda ödeme tutarını girin'],
  [{}, undefined],
])('a shipment with %j', (fields, refusal) => {
  expect(refuseShipment({ ...shipment, ...fields })).toBe(refusal)
})

test('only a parcel that is paid at the door asks for money there', () => {
  // The amount of 150 stays in the form for both payment types. It is sent for '2' and becomes 0
  // for '1', and the weight of null becomes 0.
  const typed = { ...shipment, codAmount: 150, weight: null }
  const sent = (paymentType: string) => toShipmentRequest({ ...typed, paymentType })
  expect(sent('2')).toMatchObject({ providerType: 1, paymentType: 2, codAmount: 150, weight: 0, packageCount: 1 })
  expect(sent('1')).toMatchObject({ paymentType: 1, codAmount: 0 })
})

test('a new firm takes no carrier that has a setting; an edited one sends no password', () => {
  const known = { ...firm, providerType: 1, senderPhone: '0212' }
  const free = freeProviders([known])
  expect(free.map(({ label }) => label)).toEqual(expect.not.arrayContaining(['Yurtiçi Kargo']))
  // This count follows the carrier labels, so adding a carrier there changes it.
  expect(free).toHaveLength(9)
  // The empty second argument is ignored because a firm is given, and its own provider 1 becomes
  // '1'.
  const values: FirmValues = toFirmValues(known, '')
  expect(values).toMatchObject({ providerType: '1', password: '', senderPhone: '0212', senderName: '' })
  const filled = { ...values, senderName: 'Ihlamur', senderCity: 'İstanbul' }
  // The first values lack both name and city, and the name is reported first.
  expect([
    refuseFirm(values),
    refuseFirm({ ...filled, senderPhone: '' }),
    refuseFirm({ ...filled, senderCity: ' ' }),
    refuseFirm(filled),
  ]).toEqual(['Gönderici adı zorunludur', 'Gönderici telefonu zorunludur', 'Gönderici ili zorunludur', undefined])
})
