/*
 * Fills the call center with agents, 120 past calls, notes, callbacks and one business that
 * doesn't want calls. The steps of the seed depend on their order: the agents get their extensions
 * before the calls copy them, and some phone numbers are changed before the list of reachable
 * businesses is drawn up. Calls are computed from a running index, so each run produces the same
 * pattern, with times relative to the present. Notes and callbacks are written out by hand and
 * find their business by its name.
 */
import { CallbackStatus, CallNoteType, CallOutcome, CallProvider, CallStatus } from '@/services/enums/calls'
import { daysAgo, minutesAgo } from '../days'
import { feature } from '../feature'
import { setExtension } from '../features/callCenter/agents'
import { contactsOf } from '../features/callCenter/contacts'
import { writeNote } from '../features/callCenter/notes'
import { callbacks, calls, exchange, extensionOf, marks } from '../features/callCenter/records'
import { fullName, ownersOf, tenants, type User, users } from '../people'
import type { Service } from '../service'

/**
 * Spread over 30 days this makes four calls a day. The 13 ends below repeat about nine times.
 */
const CALL_COUNT = 120

/** Calls that were placed in every way and ended in every way. */
const ENDS = [
  { method: CallProvider.Netsantral, status: CallStatus.Answered, outcome: CallOutcome.Reached, seconds: 184 },
  { method: CallProvider.Netsantral, status: CallStatus.Missed, outcome: CallOutcome.NotReached },
  { method: CallProvider.Netsantral, status: CallStatus.Answered, outcome: CallOutcome.CallbackRequested, seconds: 47 },
  { method: CallProvider.TelLink, status: CallStatus.Answered, outcome: CallOutcome.Reached, seconds: 720 },
  { method: CallProvider.Netsantral, status: CallStatus.Busy, outcome: CallOutcome.NotReached },
  { method: CallProvider.Netsantral, status: CallStatus.Answered, outcome: CallOutcome.NotInterested, seconds: 62 },
  { method: CallProvider.Netsantral, status: CallStatus.Unknown, outcome: null },
  { method: CallProvider.Manual, status: CallStatus.Answered, outcome: CallOutcome.Other, seconds: 300 },
  { method: CallProvider.Netsantral, status: CallStatus.Answered, outcome: CallOutcome.Reached, seconds: 3725 },
  { method: CallProvider.Netsantral, status: CallStatus.Failed, outcome: null },
  { method: CallProvider.TelLink, status: CallStatus.Missed, outcome: CallOutcome.WrongNumber },
  { method: CallProvider.Netsantral, status: CallStatus.Cancelled, outcome: CallOutcome.NotReached },
  { method: CallProvider.Netsantral, status: CallStatus.Answered, outcome: null, seconds: 95 },
]

/**
 * Adds three colleagues and gives extensions to two of them and to the agent who already exists.
 * The colleague without an extension is left out of the loop on purpose, as the calls rely on
 * that.
 */
function addAgents(service: Service, zeynep: User) {
  // The details come last, so they can add a phone or switch the account off, as for the third
  // colleague.
  const person = (firstName: string, lastName: string, email: string, details: Partial<User> = {}) =>
    users(service).add({ firstName, lastName, email, password: 'demo1234', role: 'CallCenterAgent', ...details })
  const burcu = person('Burcu', 'Ateş', 'burcu@korvanta.test', { phone: '0546 000 72 31', lastLoginAt: daysAgo(1, 9) })
  const tolga = person('Tolga', 'Yurt', 'tolga@korvanta.test', { phone: '0546 000 72 32', lastLoginAt: daysAgo(2, 9) })
  const sevgi = person('Sevgi', 'Kurt', 'sevgi@korvanta.test', { isActive: false, lastLoginAt: daysAgo(20, 9) })
  for (const [agent, extension] of [
    [zeynep, '101'],
    [burcu, '102'],
    [sevgi, '104'],
  ] as const)
    setExtension(service, agent.id, extension)
  // Without Zeynep: she is new and hasn't called anybody yet.
  return [burcu, tolga, sevgi] as const
}

// The seed takes the stored rows from the demo, so the businesses and people must exist before it
// runs.
feature({
  seed({ service, people: { agent: zeynep, admin } }) {
    // Writes into the one settings row that the service holds, and leaves fields not named here as
    // they are.
    Object.assign(exchange(service).single, {
      isEnabled: true,
      username: 'korvanta',
      password: 'santral-demo',
      trunk: '8500009000',
    })
    const [burcu, tolga, sevgi] = addAgents(service, zeynep)
    // The name must match the stored one letter for letter, Turkish characters included. Renaming
    // a business in the demo therefore means changing it here as well.
    const business = (name: string) => tenants(service).getBy({ name })
    // Empties both the business's number and those of its owners, since one of them alone could
    // still give a contact a number. It has to happen before the filter for reachable businesses
    // below.
    for (const name of ['Safran Baharat', 'Değirmen Fırın']) {
      business(name).contactPhone = ''
      for (const owner of ownersOf(service, business(name))) owner.phone = ''
    }
    // Gives the owners a number from abroad, while the business's own contact number stays as it
    // is.
    for (const owner of ownersOf(service, business('Yakamoz Balık'))) owner.phone = '+49 30 000 14 52'

    // Only the first contact counts: a business whose second contact alone can be dialed is left
    // out. The optional chaining covers a business without any contact.
    const reachable = tenants(service).all.filter(tenant => contactsOf(service, tenant)[0]?.dialable)
    // The last few businesses were never called.
    const called = reachable.slice(0, -6)
    for (let index = 0; index < CALL_COUNT; index++) {
      // Splits the talk time from the other fields because the row stores it under another name.
      // Ends without seconds give null. The fallback only satisfies the type checker, since the
      // remainder always lies within the list.
      const { seconds = null, ...end } = ENDS[index % ENDS.length] ?? { method: CallProvider.Manual }
      // Walks through the businesses in turn and starts again at the first. With an empty list the
      // remainder is NaN, the lookup gives undefined and the check below skips the call.
      const tenant = called[index % called.length]
      // Index 0 to 3 give day 0, index 119 gives day 29. Exchange calls older than 20 days, from
      // index 84 on, go to the deactivated agent, whose last sign-in was 20 days ago. So she has
      // no call after she left.
      const days = Math.floor((index * 30) / CALL_COUNT)
      // Tolga has no extension, so he can't call through the exchange.
      const agent = end.method !== CallProvider.Netsantral ? tolga : days > 20 ? sevgi : burcu
      const [contact] = tenant ? contactsOf(service, tenant) : []
      if (!tenant || !contact) continue
      // Name and extension are copied into the call beside the agent's id. The four calls of today
      // count back from now, 40, 65, 90 and 115 minutes, while older ones get an hour from 9 to
      // 16.
      const call = calls(service).add({
        ...end,
        tenantId: tenant.id,
        agentUserId: agent.id,
        agentName: fullName(agent),
        agentExtension: extensionOf(service, agent.id),
        contactName: contact.name,
        phoneNumber: contact.phone,
        durationSeconds: seconds,
        startedAt: days === 0 ? minutesAgo(40 + index * 25) : daysAgo(days, 9 + (index % 8)),
      })
      // Set after adding because the address contains the id of the new row. Only exchange calls
      // with a talk time get a recording.
      if (end.method === CallProvider.Netsantral && seconds)
        call.recordingUrl = `https://kayit.netgsm.com.tr/santral/${call.id}.mp3`
    }

    // The parameter hour is an age in hours, not a time of day: 30 means 30 hours ago.
    const note = (name: string, type: CallNoteType, subject: string, body: string, hour: number, by = burcu) =>
      writeNote(service, by, { tenantId: business(name).id, type, subject, body }, minutesAgo(hour * 60))
    note('Kuzey Balık Evi', CallNoteType.Complaint, 'Yazıcı', 'Mutfak yazıcısı gün içinde iki kez durmuş.', 30)
    note('Mercan Kafe', CallNoteType.Complaint, 'Fatura', 'Geçen ayın faturası iki kez gelmiş.\nİade istiyor.', 54)
    note('Sümbül Kuaför', CallNoteType.Request, 'Eğitim', 'Yeni personel için uzaktan eğitim istiyor.', 78, tolga)
    note('Pınar Gıda', CallNoteType.Note, 'Tanışma', 'Stok modülünü kullanmaya başlayacak.', 102, tolga)
    note('Lale Butik', CallNoteType.Feedback, 'Mağaza', 'Yeni mağaza sayfasını beğenmiş.', 126)
    // Written 200 hours ago and resolved 150 hours ago, so the resolution follows the complaint by
    // 50 hours. The assignment relies on getting the stored note back.
    const resolved = note('Hisar Döner', CallNoteType.Complaint, 'Kurye', 'Kuryeler siparişi geç görüyor.', 200)
    Object.assign(resolved, {
      isResolved: true,
      resolvedByName: fullName(admin),
      resolvedAt: minutesAgo(150 * 60),
      resolutionNote: 'Bildirim ayarları birlikte düzeltildi.',
    })

    // Minutes count forward from now, hence the sign change: 20 is due in 20 minutes, -95 was due
    // 95 minutes ago. Without an assigned agent the id is stored as null.
    const callback = (name: string, minutes: number, reason: string | null, assigned: User | null, by = burcu) =>
      callbacks(service).add({
        tenantId: business(name).id,
        dueAt: minutesAgo(-minutes),
        reason,
        assignedAgentUserId: assigned?.id ?? null,
        requestedByUserId: by.id,
        requestedByName: fullName(by),
      })
    callback('Mercan Kafe', -95, 'İade sonucunu bildirmek için', burcu)
    callback('Kestane Pastanesi', -26 * 60, 'Sabah yoğundu, öğleden sonra aransın', null)
    callback('Zeytin Dalı Restoran', 20, 'Yeni şube için fiyat istiyor', null, admin)
    callback('Poyraz Klima Servisi', 45, null, tolga, tolga)
    callback('Reyhan Ev Yemekleri', 3 * 24 * 60, 'Bayramdan sonra aransın', burcu)
    callback('Doruk Spor Salonu', 6 * 24 * 60, 'Üyelik paketlerini anlatmak için', null, tolga)
    // Was due 50 hours ago and completed 49 hours ago, thus one hour late.
    Object.assign(callback('Pınar Gıda', -50 * 60, 'Stok sayımı', burcu), {
      status: CallbackStatus.Done,
      completedByUserId: burcu.id,
      completedAt: minutesAgo(49 * 60),
    })

    marks(service).add({
      tenantId: business('Tuğra Berber').id,
      doNotCall: true,
      reason: 'Aranmak istemediğini söyledi',
      createdAt: daysAgo(12),
      changedByName: fullName(burcu),
    })
  },
})
