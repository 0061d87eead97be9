/*
 * Checks how toast requests are parsed, how their XML is built and how open toasts are tracked.
 * The tracking tests go through `setUp`, whose fake toasts are event emitters: a test plays the
 * part of Windows by emitting `click` or `failed`, then reads the result from the mocks.
 */
import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import { buildOrderToastXml, createOrderToasts, parseOrderToastRequest } from './orderToast'

const request = (fields: object) => ({ key: 'resto-alert-12', title: 'Yeni sipariş', body: 'Masa 4', ...fields })

// Each row holds the changed fields, then how the result differs from the request. The limit
// counts code points, not UTF-16 units: 200 pizzas stay whole, while 201 become 199 and an
// ellipsis.
test.each([
  [{}, {}],
  [{ key: 'a_B.9:-' }, {}],
  [
    { title: 42, body: undefined },
    { title: '42', body: '' },
  ],
  [{ title: ' x ', body: '  ' }, { title: 'x' }],
  [{ title: '🍕'.repeat(200) }, {}],
  [{ title: '🍕'.repeat(201) }, { title: `${'🍕'.repeat(199)}…` }],
  [{ title: 'a\u0000\u000b\uffffb\n.' }, { title: 'ab\n.' }],
])('a request with %o is shown', (fields, differences) => {
  expect(parseOrderToastRequest(request(fields))).toEqual({ ...request(fields), ...differences })
})

// A key of 121 characters is one too long. The title of blanks and a control character is empty
// once cleaned, and an object yields no text.
test.each([
  request({ key: '' }),
  request({ key: 'a b' }),
  request({ key: 'a/b' }),
  request({ key: 'x'.repeat(121) }),
  request({ key: 7 }),
  request({ title: ' \u0001 ' }),
  request({ title: {} }),
  [],
  null,
  'x',
])('%o is refused', argument => expect(parseOrderToastRequest(argument)).toBeUndefined())

test('texts reach the toast only escaped, and an empty body not at all', () => {
  expect(buildOrderToastXml(request({ title: `<a b="c">&amp;'`, body: 'x' }))).toContain(
    '<text>&lt;a b=&quot;c&quot;&gt;&amp;amp;&apos;</text><text>x</text></binding>',
  )
  expect(buildOrderToastXml(request({ body: '' }))).toContain('<text>Yeni sipariş</text></binding>')
})

class FakeToast extends EventEmitter {
  show = vi.fn()
  close = vi.fn()
}

function setUp() {
  const shown: FakeToast[] = []
  const host = {
    createToast: () => {
      const toast = new FakeToast()
      shown.push(toast)
      return toast
    },
    bringForward: vi.fn(),
    send: vi.fn(),
  }
  const toasts = createOrderToasts(host)
  const show = (key: string) => {
    toasts.show(request({ key }))
    const toast = shown.at(-1)
    if (!toast) throw new Error('no toast')
    return toast
  }
  return { ...host, ...toasts, show }
}

test('a click brings the window forward and opens the order, also long after', () => {
  const { show, bringForward, send } = setUp()
  show('a').emit('click')
  expect(bringForward).toHaveBeenCalledTimes(1)
  expect(send.mock.calls).toEqual([[{ key: 'a', action: 'open' }]])
})

test('a toast that another one replaced is closed and reports nothing', () => {
  const { show, bringForward, send } = setUp()
  const first = show('a')
  const second = show('a')
  expect(first.close).toHaveBeenCalledTimes(1)
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  // The second `show` took over the key, so events of the first toast no longer match the map. Its
  // click still raises the window, but the page hears nothing.
  first.emit('failed', {}, 'x')
  first.emit('click')
  expect(bringForward).toHaveBeenCalledTimes(1)
  expect(send).not.toHaveBeenCalled()
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  second.emit('failed', {}, 'x')
  expect(send.mock.calls).toEqual([[{ key: 'a', action: 'failed' }]])
})

test('the 21st toast closes the oldest', () => {
  const { show } = setUp()
  const toasts = Array.from({ length: 21 }, (_, index) => show(`order-${index}`))
  // With 21 keys in the map, `slice(0, -20)` picks just the first.
  expect(toasts.map(toast => toast.close.mock.calls.length)).toEqual([1, ...Array(20).fill(0)])
})

test('the page closes one toast or all of them', () => {
  const { show, closeOnRequest } = setUp()
  const [a, b, c] = [show('a'), show('b'), show('c')]
  // An error from one toast must not keep the loop from reaching the next, here `c`.
  b.close.mockImplementation(() => {
    throw new Error('gone')
  })
  expect(closeOnRequest({ key: 'a' })).toBe(true)
  expect([a, b, c].map(toast => toast.close.mock.calls.length)).toEqual([1, 0, 0])
  // The text 'true' isn't the boolean, and there is no key to fall back on.
  expect(closeOnRequest({ all: 'true' })).toBe(false)
  expect(closeOnRequest({ all: true, key: 'a' })).toBe(true)
  expect([a, b, c].map(toast => toast.close.mock.calls.length)).toEqual([1, 1, 1])
  expect(closeOnRequest({ key: 'unknown' })).toBe(true)
})
