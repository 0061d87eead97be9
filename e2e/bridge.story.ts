/*
 * Calls the page's desktop bridge with generated arguments, mostly of the wrong shape, and
 * compares the distinct answers of each operation with a fixed list. The generator runs inside the
 * page, so it can't use the test's variables and hands back plain data.
 */
import { expect, test } from 'vitest'
import { startProgram } from './program'

test('the host answers whatever the page sends, and opens none of it', async () => {
  const { page, recorded } = await startProgram()
  const answers = await page.evaluate(async () => {
    // A fixed sequence, so that a failure can be repeated.
    let seed = 11
    const pick = <Value>(values: Value[]) => {
      // The first step gives 11 * 48271 = 530981. Products stay below 2^53 and are therefore
      // exact, and the seed can't become 0 because the modulus is prime.
      seed = (seed * 48271) % 2147483647
      return values[seed % values.length]
    }
    const texts = [
      '',
      'true',
      'tel:1 2',
      'tel:',
      'https://netgsm.com.tr.example.com/',
      'https://a@netgsm.com.tr/',
      '\0',
    ]
    const values = [undefined, null, true, false, 0, -1.5, Number.NaN, 'x'.repeat(3000), ...texts]
    const names = ['reason', 'pageHasFocus', 'reveal', 'all', 'key', 'title', 'body']
    const malformed = (depth: number): unknown => {
      if (depth === 0 || pick([true, false])) return pick(values)
      if (pick([true, false, false])) return [malformed(depth - 1), malformed(depth - 1)]
      return Object.fromEntries(names.map(name => [name, malformed(depth - 1)]))
    }

    const operations = [
      'refocus',
      'flashAttention',
      'showOrderToast',
      'closeOrderToast',
      'setKeepAwake',
      'openTelUri',
      'openRecordingUrl',
      'logPrint',
      'safeStorageEncrypt',
      'safeStorageDecrypt',
    ] as const
    const answers: Record<string, unknown[]> = {}
    for (const name of operations) {
      // The types allow only valid arguments.
      const call = window.desktopBridge?.[name] as (argument: unknown) => Promise<unknown>
      // All 1000 arguments are made before the first answer is awaited, so the host's speed can't
      // change the sequence. One rejected call would fail the test: the host has to answer even
      // nonsense.
      const all = await Promise.all(Array.from({ length: 1000 }, () => call(malformed(2))))
      // These answers vary: the window may have the focus or not, and each encryption has another result.
      const isChance = name === 'refocus' || name === 'safeStorageEncrypt'
      // Duplicates are dropped and the rest sorted, so [false, true] means that both answers
      // occurred.
      answers[name] = [...new Set(all.map(answer => (isChance ? typeof answer : answer)))].sort()
    }
    return answers
  })
  expect(answers).toEqual({
    refocus: ['boolean'],
    flashAttention: [true],
    showOrderToast: [false],
    closeOrderToast: [false, true],
    setKeepAwake: [true],
    openTelUri: [false],
    openRecordingUrl: [false],
    logPrint: [false],
    safeStorageEncrypt: ['string'],
    safeStorageDecrypt: [null],
  })
  expect(recorded().map(({ what }) => what)).not.toContain('openExternal')
  expect(await page.evaluate(() => window.desktopBridge?.getAppVersion?.())).toBe('1.0.0')
})
