// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { wait } from '@/utils/wait'
import { printers } from '../../../stand-ins/service/features/printers/printers'
import { printFromPhone, stationPrintJobs } from '../../../stand-ins/service/features/printers/stationPrintJobs'
import { startComputer } from '../testComputer'
import { parseStationPrintJob } from './job'
import { getStationDeviceId, getStationPrintStatus, recordLocalPrintSuccess } from './mode'
import { stationOperations } from './operations'
import { createStationPrintWorker, type StationOperations } from './worker'

const RECEIPT = {
  documentNo: 'F-1',
  tableNo: 'Masa 4',
  totalAmount: 95,
  items: [{ name: 'Çay', quantity: 1, unitPrice: 95, total: 95 }],
}

/**
 * Each argument makes one worker with its own device id, but all of them share one computer, so
 * `printed` holds the documents of every station. A worker has no timer for polling: jobs come by
 * push unless a test calls poll.
 */
async function startStations(...overrides: Partial<StationOperations>[]) {
  const computer = await startComputer()
  const { service, restaurant } = computer
  // Set before the workers exist, so that their claim waits, watchdog and pauses follow the test's
  // clock.
  vi.useFakeTimers()
  const stations = overrides.map((override, index) =>
    createStationPrintWorker({ ...stationOperations(`station-${index}`), ...override }),
  )
  service.onPush(({ event, payload }) => {
    if (event === 'StationPrintJobQueued') for (const station of stations) station.onJobQueued(payload)
  })
  const [printer] = printers(restaurant).all
  const printReceipt = () =>
    printFromPhone(service, restaurant, { printerSettingId: printer?.id, kind: 'receipt', payload: RECEIPT })
  const states = () => stationPrintJobs(restaurant).all.map(({ state }) => state)
  return { ...computer, stations, printReceipt, states }
}

test('of two stations that hear of a job one prints it, as the phone made it', async () => {
  const { printReceipt, printed, states } = await startStations({}, {})
  printReceipt()
  await vi.advanceTimersByTimeAsync(1000)
  expect(printed.map(({ document }) => document)).toMatchObject([{ ...RECEIPT, type: 'receipt' }])
  expect(states()).toEqual(['printed'])
})

test.each([
  ['before', 0],
  ['after', 500],
])('a job given back %s another station asks for it is printed there', async (_, triedForMs) => {
  const print = () => wait(triedForMs).then(() => 'unreachable' as const)
  const { printReceipt, printed, states } = await startStations({ print }, {})
  // Station 0 claims at once, station 1 after floor(0.9 * 250) = 225 ms. A job given back after 0
  // ms is free by then; one given back after 500 ms was still taken. A refusal blocks the same
  // attempt for at least 5 s, so within this second only a higher attempt number brings the job
  // back to station 1.
  vi.spyOn(Math, 'random').mockReturnValueOnce(0).mockReturnValue(0.9)
  printReceipt()
  await vi.advanceTimersByTimeAsync(1000)
  expect([printed.length, states()]).toEqual([1, ['printed']])
})

test.each(['claimed_by_other', 'released_by_device'])('a job refused as %s is taken a minute later', async reason => {
  const claim = vi.fn(stationOperations('station-0').claim).mockResolvedValueOnce({ granted: false, reason })
  const { stations, printReceipt, printed } = await startStations({ claim })
  printReceipt()
  // The worker remembers the refused attempt for 5 s or 60 s after the claim, which comes within
  // 250 ms of the push. At 61 s both have run out, so the poll can offer the job again.
  await vi.advanceTimersByTimeAsync(61_000)
  await stations[0]?.poll()
  await vi.advanceTimersByTimeAsync(1000)
  expect(printed).toHaveLength(1)
})

// claimJob remembers an attempt only once an answer has come, so a lost answer doesn't block the
// job.
test('a receipt is printed although the answer to its claim got lost', async () => {
  const { service, printReceipt, printed, states } = await startStations({})
  service.next.drop('/station-print-jobs')
  printReceipt()
  await vi.advanceTimersByTimeAsync(5000)
  expect([printed.length, states()]).toEqual([1, ['printed']])
})

test('a print that hangs holds up no other, and a late success is told', async () => {
  let finish = (_: 'printed') => {}
  const hanging = new Promise<'printed'>(resolve => {
    finish = resolve
  })
  const print = vi.fn<StationOperations['print']>().mockResolvedValue('printed').mockReturnValueOnce(hanging)
  const { printReceipt, states } = await startStations({ print })
  printReceipt()
  printReceipt()
  // The watchdog fires 90 s after a job starts. At 89 s the first job still blocks the queue; at
  // 91 s it is reported as uncertain, because printing had begun, and the second is printed.
  await vi.advanceTimersByTimeAsync(89_000)
  expect(states()).toEqual(['claimed', 'waiting'])
  await vi.advanceTimersByTimeAsync(2000)
  expect(states()).toEqual(['uncertain', 'printed'])
  // The abandoned job still waits for its print. Of such late results only 'printed' is reported;
  // advancing by 0 ms lets the report's first delay of 0 ms end.
  finish('printed')
  await vi.advanceTimersByTimeAsync(0)
  expect(states()).toEqual(['printed', 'printed'])
})

const failure = (status: number) => () => Promise.reject({ response: { status } })

test('a server that fails is asked less and less often', async () => {
  const listPending = vi.fn(failure(500))
  const { stations } = await startStations({ listPending })
  const askedAt: number[] = []
  for (let minute = 0; minute < 16; minute++) {
    await stations[0]?.poll()
    if (listPending.mock.calls.length > askedAt.length) askedAt.push(minute)
    await vi.advanceTimersByTimeAsync(60_000)
  }
  // The wait doubles from one minute: the failures at 0, 1, 3 and 7 cause waits of 1, 2, 4 and 8
  // minutes. The limit of 10 isn't reached.
  expect(askedAt).toEqual([0, 1, 3, 7, 15])
})

test('a station that the server refuses rests until something has changed', async () => {
  const listPending = vi.fn(failure(403))
  const { stations } = await startStations({ listPending })
  const [station] = stations
  await station?.poll()
  // The 403 pauses the station for 30 minutes, so this poll returns without asking. resume clears
  // the pause first.
  await vi.advanceTimersByTimeAsync(29 * 60_000)
  await station?.poll()
  expect(listPending).toHaveBeenCalledTimes(1)
  await station?.resume()
  expect(listPending).toHaveBeenCalledTimes(2)
})

// Only the first claim fails. A 403 pauses the station, which then ignores the second push; a 404
// costs just that job. A 401 that awaits a renewed token counts as no answer, so it causes no
// pause either.
test.each([
  ['a refusal', 'rests', { response: { status: 403 } }, 0],
  ['a job that is gone', 'goes on with the next one', { response: { status: 404 } }, 1],
  [
    'a failed renewal of the access token',
    'goes on with the next job',
    { response: { status: 401 }, config: { awaitsRenewal: true } },
    1,
  ],
])('after %s the station %s', async (_failure, _, error, printedAfterwards) => {
  const { claim } = stationOperations('station-0')
  const { printReceipt, printed } = await startStations({ claim: vi.fn(claim).mockRejectedValueOnce(error) })
  printReceipt()
  await vi.advanceTimersByTimeAsync(1000)
  printReceipt()
  await vi.advanceTimersByTimeAsync(1000)
  expect(printed).toHaveLength(printedAfterwards)
})

// Only the listed fields are compared. A negative attempt must become 0, because the worker orders
// the offers of a job by that number.
test.each([
  [
    { jobId: ' 7 ', printerSettingId: 'p', kind: 1, attempt: 2 },
    { jobId: '7', kind: 'receipt', attempt: 2 },
  ],
  [
    { jobId: '7', printerSettingId: 'p', kind: ' Kitchen', attempt: -1 },
    { kind: 'kitchen', attempt: 0 },
  ],
  [{ jobId: '7', printerSettingId: 'p', kind: 2 }, null],
  [{ jobId: '7', kind: 0 }, null],
  ['7', null],
])('the job %j is read as %j', (event, job) => {
  if (job) expect(parseStationPrintJob(event)).toMatchObject(job)
  else expect(parseStationPrintJob(event)).toBeNull()
})

const DAY_MS = 24 * 60 * 60_000

test('a computer becomes a station with its first print, for a month', async () => {
  await startComputer()
  vi.useFakeTimers()
  expect(getStationPrintStatus()).toMatchObject({ capable: true, mode: 'auto', enabled: false })
  recordLocalPrintSuccess()
  expect(getStationPrintStatus().enabled).toBe(true)
  vi.advanceTimersByTime(31 * DAY_MS)
  expect(getStationPrintStatus().enabled).toBe(false)
  // The former key counts only because no step has stored a mode yet. Reading it stores 'on' under
  // the new key and removes the old one; 'on' needs no recent print.
  localStorage.setItem('stationPrintEnabled', '1')
  expect(getStationPrintStatus()).toMatchObject({ mode: 'on', enabled: true })
  expect(localStorage.getItem('stationPrintEnabled')).toBeNull()

  // The underscore isn't allowed in a device id, so the stored one is replaced by a UUID of 36
  // characters.
  localStorage.setItem('stationPrintDeviceId', 'kasa_1')
  expect(getStationDeviceId()).toMatch(/^[\da-f-]{36}$/)
  expect(localStorage.getItem('stationPrintDeviceId')).toBe(getStationDeviceId())
})
