/*
 * Checks how a running session takes over changed rights and branches, using the app's own store
 * and HTTP calls against a demo service. Each test begins with startWork, which signs an employee
 * in, moves them to the second branch and starts followRights. It then edits the service's records
 * in place, lets time go by with `pass` and looks at the session, the notices or the number of
 * requests. One reading costs two requests, for modules and for branches, and the expected counts
 * rest on that.
 */
import { render } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { createElement } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { post } from '@/services/http/calls'
import { keptForSession } from '@/services/keptForSession'
import { useOfflineStatus } from '@/services/offline/status'
import { createQueryClient, followWork } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { signInToDemo } from '@/testScreen'
import { Toasts } from '@/ui/Toasts'
import { branches } from '../../../stand-ins/service/features/branches/branches'
import { staff } from '../../../stand-ins/service/features/staff/staff'
import { followRights } from './followRights'

const session = useAuthStore.getState
/**
 * One or more lines make the cart unfinished work that holds its branch, and the waiting notice
 * names it by this title. An empty cart yields false and holds nothing.
 */
const cart = keptForSession(
  () => ({ lines: 0 }),
  ({ lines }) => lines > 0 && { title: 'Anlık Satış', page: '/pos', isOfBranch: true },
)

/** An employee at work in the second branch, and the records by which the owner changes rights and branches. */
async function startWork() {
  // setTimeout stays real, because `pass` uses it to wait while the fake clock stands still.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const service = await signInToDemo({ person: 'staff' })
  const { restaurant, people } = service.demo
  const member = staff(restaurant).get(people.staff.staffId ?? '')
  const [first = '', second = ''] = branches(restaurant).all.map(({ id }) => id)
  await vi.waitFor(() => expect(session().activeBranchId).toBe(first))
  member.branchIds = [second]
  await session().setActiveBranch(second)
  const asked = vi.spyOn(service, 'handle')
  followWork()
  // followRights returns its own stop function, so it ends with the test. Vitest runs these
  // endings in reverse order, which clears the interval while the clock is still fake.
  onTestFinished(followRights(createQueryClient()))
  const pass = async (minutes: number) => {
    await vi.advanceTimersByTimeAsync(minutes * 60_000)
    // The service answers in real time, not by the fake clock.
    await Promise.all(asked.mock.results.map(({ value }) => value))
    await new Promise(resolve => setTimeout(resolve, 10))
  }
  // Six seconds let the first reading finish, so each test starts about 0.1 minutes after it.
  await pass(0.1)
  const touch = () => window.dispatchEvent(new Event('pointermove'))
  return { service, member, first, second, grants: people.staff.moduleKeys, asked, pass, touch }
}

test('rights are read every five minutes, at work every minute, and not while the server is away', async () => {
  const { grants, asked, pass, touch } = await startWork()
  asked.mockClear()
  await pass(10.5)
  // The next two readings fall 5 and 10 minutes after the first, at two requests each.
  expect(asked).toHaveBeenCalledTimes(4)
  touch()
  await pass(0.9)
  grants.push('campaigns')
  // This touch comes 0.9 minutes after the previous one, too early for another reading; the one at
  // 1.1 minutes brings the new right.
  touch()
  await pass(0.2)
  expect(session().hasModuleAccess('campaigns')).toBe(false)
  touch()
  await pass(0)
  expect(session().hasModuleAccess('campaigns')).toBe(true)

  useOfflineStatus.setState({ online: false })
  asked.mockClear()
  await pass(6)
  expect(asked).not.toHaveBeenCalled()
  useOfflineStatus.setState({ online: true })
  // An attempt made offline doesn't count as a reading. The last one is therefore over five
  // minutes old, and the first check after the return reads at once.
  await pass(0.1)
  expect(asked).toHaveBeenCalledTimes(2)
})

test('a refusal fetches the rights again, but the next refusals of a polling screen do not', async () => {
  const { service, grants, asked, pass } = await startWork()
  // The array belongs to the service's record, so it must be changed in place; a new array
  // wouldn't reach the service.
  grants.splice(0, grants.length, 'cashier')
  asked.mockClear()
  for (let poll = 0; poll < 6; poll++) {
    service.next.answer(403, { errorCode: 'MODULE_ACCESS_DENIED' }, '/kitchen')
    await post('/kitchen').catch(() => {})
    await pass(0.2)
    expect(session().hasModuleAccess('kitchen')).toBe(false)
  }
  // The six refusals come 0.2 minutes apart, all within the two minutes that must lie between such
  // readings, so only the first adds two requests.
  expect(asked).toHaveBeenCalledTimes(6 + 2)
})

test('another branch waits for the cart and says so, unless the server refuses a sale from the former one', async () => {
  const { service, member, first, second, pass, touch } = await startWork()
  const user = userEvent.setup()
  const notices = render(createElement(Toasts))
  const notice = () => notices.queryByRole('alert')?.textContent
  member.branchIds = [first]
  cart().lines = 1
  await pass(1)
  touch()
  await pass(1)
  expect(session()).toMatchObject({ branches: [{ id: first }], activeBranchId: second })
  const text = /^Eldeki iş bitince şubeniz değişecek: .+\. Bekleyen: Anlık Satış\.$/
  await vi.waitFor(() => expect(notice()).toMatch(text))
  cart().lines = 0
  await pass(0.1)
  await vi.waitFor(() => expect([session().activeBranchId, notice()]).toEqual([first, undefined]))

  member.branchIds = [second]
  cart().lines = 1
  await pass(6)
  await user.click(await notices.findByRole('button', { name: 'Uyarıyı kapat' }))
  // A closed notice stays away until five minutes have passed since it was shown: not after one
  // minute, but after five more.
  await pass(1)
  expect([session().activeBranchId, notice()]).toEqual([first, undefined])
  await pass(5)
  await vi.waitFor(() => expect(notice()).toMatch(text))
  const refuse = async (path: string, errorCode?: string) => {
    service.next.answer(403, { errorCode }, path)
    await post(path).catch(() => {})
    await pass(0)
    return session().activeBranchId
  }
  // A waiter call is neither a payment nor an order, and a missing module concerns rights, not the
  // branch. Only the plain refusal of a sale overrides the waiting cart.
  expect(await refuse('/waiter-calls/1/acknowledge')).toBe(first)
  expect(await refuse('/pos/complete-sale', 'MODULE_ACCESS_DENIED')).toBe(first)
  expect(await refuse('/pos/complete-sale')).toBe(second)
})

test('a cart on a page that its employee may no longer open holds no branch', async () => {
  const { member, first, second, grants, pass } = await startWork()
  member.branchIds = [first]
  cart().lines = 1
  await pass(6)
  expect(session().activeBranchId).toBe(second)
  grants.splice(0, grants.length, 'cashier')
  await pass(6)
  expect(session().activeBranchId).toBe(first)
})

test('a change of branch that fails is tried again with the next reading, not every second', async () => {
  const { service, member, first, second, asked, pass } = await startWork()
  member.branchIds = [first]
  service.next.answer(500, {}, '/branches/set-active')
  // The reading at 5 minutes starts the change, which fails. The next is due at 10, so the
  // following four minutes stay quiet and the two after them bring the retry.
  await pass(5)
  asked.mockClear()
  await pass(4)
  expect([session().activeBranchId, asked.mock.calls.length]).toEqual([second, 0])
  await pass(2)
  expect(session().activeBranchId).toBe(first)
})
