import { expect, test } from 'vitest'
import { smsSegments } from '@/utils/smsLength'
import { composeCampaignMessage, describeCampaignResult } from './campaignMessage'
import { smsLogDeliveryState } from './smsDelivery'

const services = [
  { id: 'boya', name: 'Saç boyama' },
  { id: 'fon', name: 'Fön' },
]
const campaign = { id: 'k', title: 'Bahar', message: 'Gelin', isActive: true, startDate: '', endDate: '' }

test.each([
  [{ discountPercentage: 20, discountAmount: 50 }, '%20 indirim!'],
  [{ discountPercentage: 0, discountAmount: 12.5 }, '12,50 TL indirim!'],
  [{ targetServices: '["fon","yok","boya"]' }, 'Hizmetler: Fön, Saç boyama'],
  [{ targetServices: '["yok"]', targetProducts: '[]' }, undefined],
  [{ targetServices: 'fon' }, undefined],
  [{ startDate: '2026-03-01T00:00:00' }, undefined],
  [{ startDate: '2026-03-01T00:00:00', endDate: '2026-03-08T00:00:00' }, 'Kampanya tarihleri: 01.03.2026 - 08.03.2026'],
])('a campaign with %o says "%s"', (details, line) => {
  const { message, emailBody, emailSubject } = composeCampaignMessage({ ...campaign, ...details }, services, [])
  expect(message).toBe(['Bahar', 'Gelin', ...(line ? [line] : [])].join('\n\n'))
  expect([emailBody, emailSubject]).toEqual([message, 'Kampanya: Bahar'])
})

test.each([
  [{ smsSentCount: 3, smsFailedCount: 2 }, '3 SMS gonderildi, 2 SMS basarisiz', true],
  [{ smsFailedCount: 2, emailFailedCount: 1 }, '2 SMS basarisiz, 1 Email basarisiz', false],
  [undefined, 'Kampanya bildirimi gonderildi!', true],
])('the answer %o is told as "%s"', (answer, text, isSuccess) => {
  expect(describeCampaignResult(answer)).toEqual({ text, isSuccess })
})

test.each([
  [0, 0],
  [153, 1],
  [154, 2],
  [918, 6],
])('%i characters go out as %i messages', (length, segments) => {
  expect(smsSegments('x'.repeat(length))).toBe(segments)
})

test.each([
  [true, '00', 'sent'],
  [true, 'PENDING', 'pending'],
  [true, 'SEND_UNKNOWN', 'unknown'],
  [false, 'PENDING', 'failed'],
])('success %s with code %s means %s', (isSuccess, responseCode, state) => {
  expect(smsLogDeliveryState({ isSuccess, responseCode }).state).toBe(state)
})
