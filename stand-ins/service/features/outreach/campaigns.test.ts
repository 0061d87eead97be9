/*
 * Runs two campaigns against the demo service, with a clock moved by hand, to check deduplication,
 * suppression, the limit and cancelling.
 */
import { expect, test, vi } from 'vitest'
import { createService } from '../../service'
import { clientOf } from '../../testClient'
import { campaignOutbox } from './campaigns'

test('a campaign reaches each address once, up to its limit, until an administrator ends it', async () => {
  const service = createService({ log: () => {} })
  const admin = clientOf(service, service.demo.people.admin)
  // Only Date is faked, so promises and timers still run normally while the job sees the time
  // jump.
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  const send = (maxCount?: number) =>
    admin.post('/admin/bulk-outreach/send', {
      channel: 'email',
      subject: '{Ad}',
      body: '<p>Merhaba {Ad}</p>',
      recipients: [
        { name: 'Ak & Oğlu', email: 'ak@posta.test' },
        { name: 'Yine Ak', email: ' AK@posta.test ' },
        { name: 'Eski', email: 'eski.adres@posta.test' },
        { name: 'Can', email: 'can@posta.test' },
        { name: 'Ece', email: 'ece@posta.test' },
      ],
      maxCount,
    })
  // Of five recipients, two share an address and one is on the seeded suppression list. Three
  // remain, and the limit keeps two.
  expect((await send(2)).data).toMatchObject({ recipientCount: 2, suppressedCount: 1 })
  vi.setSystemTime(Date.now() + 60_000)
  const sent = campaignOutbox(service).map(({ target, subject, text }) => [target, subject, text.split('\n')[0]])
  expect(sent).toEqual([
    ['ak@posta.test', 'Ak & Oğlu', '<p>Merhaba Ak &amp; Oğlu</p>'],
    ['can@posta.test', 'Can', '<p>Merhaba Can</p>'],
  ])

  const { data: second } = await send()
  // One message takes 400 ms, so exactly one is due after 500 ms.
  vi.setSystemTime(Date.now() + 500)
  await admin.post(`/admin/bulk-outreach/jobs/${second.jobId}/cancel`)
  vi.setSystemTime(Date.now() + 60_000)
  const { data: job } = await admin.get(`/admin/bulk-outreach/jobs/${second.jobId}`)
  // The minute after cancelling adds nothing to that one.
  expect(job).toMatchObject({ status: 'cancelled', sentCount: 1, recipientCount: 3 })
  vi.useRealTimers()
})
