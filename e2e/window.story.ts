/*
 * Drives the started program from outside and checks how its main window treats addresses, ports,
 * pop-ups, closing and crashes. The tests start their own program, act through the page or through
 * `screen`, and then look at the page, at what `recorded` reports or at the exit code from
 * `ended`. Effects outside the page arrive with a delay, so they are polled rather than read once.
 */
import { createServer } from 'node:http'
import { expect, onTestFinished, test } from 'vitest'
import { startProgram } from './program'

test('the window opens, reloads, refuses to leave and closes', async () => {
  const { page, screen, ended, recorded } = await startProgram()
  expect(page.url()).toMatch(/^http:\/\/127\.0\.0\.1:47831\/index\.html/)
  expect(await page.evaluate(() => window.desktopBridge?.getAppVersion?.())).toBe('1.0.0')

  await page.reload()
  expect(await page.evaluate(() => window.desktopBridge?.isPackaged?.())).toBe(true)

  // Another port is another origin: the address must reach `openExternal` while the window stays
  // on its own page.
  await page.evaluate(() => location.assign('http://127.0.0.1:5080/health'))
  await expect.poll(recorded).toContainEqual({ what: 'openExternal', detail: 'http://127.0.0.1:5080/health' })
  expect(page.url()).toMatch(/^http:\/\/127\.0\.0\.1:47831/)

  await screen?.closeWindow('Korvanta')
  expect(await ended).toBe(0)
})

test('a program that holds the port of the page is a stranger', async () => {
  // The port has to be taken before the program starts, or the program would get it and the page
  // would not come from `file:`.
  const stranger = createServer((_, response) => response.end('<title>Yabancı')).listen(47831, '127.0.0.1')
  onTestFinished(() => void stranger.close())
  const { page, recorded } = await startProgram()
  await page.getByLabel('Email Adresi').waitFor()
  await page.evaluate(() => location.assign('http://127.0.0.1:47831/'))
  await expect.poll(recorded).toContainEqual({ what: 'openExternal', detail: 'http://127.0.0.1:47831/' })
  expect(page.url()).toMatch(/^file:/)
})

test('a date field has the day first on an English computer too', async () => {
  const { page } = await startProgram()
  await page.evaluate(() => {
    const field = Object.assign(document.createElement('input'), { type: 'date' })
    document.body.append(field)
    field.focus()
  })
  // Typed in the order day, month, year: 12, 01, 2026 gives 2026-01-12. With the month first, the
  // same keys would give 2026-12-01.
  await page.keyboard.type('12012026')
  await expect.poll(() => page.locator('input[type=date]').inputValue()).toBe('2026-01-12')
})

test('a pop-up holds what the page writes, without the bridge', async () => {
  const { page, context } = await startProgram()
  // The wait for the new page begins before `window.open` runs, so its event can't be missed.
  const [popup] = await Promise.all([
    context.waitForEvent('page'),
    page.evaluate(() => {
      const label = new Blob(['<title>Etiket</title><p>Şeftali'], { type: 'text/html;charset=utf-8' })
      window.open(URL.createObjectURL(label))
    }),
  ])
  await popup.getByText('Şeftali').waitFor()
  expect(await popup.evaluate(() => typeof window.desktopBridge)).toBe('undefined')
})

test('leaving with unsaved changes is asked about', async () => {
  const { page, screen, messageBox, ended } = await startProgram()
  // Chromium heeds `beforeunload` only on a page that the user has already touched, hence this
  // click.
  await page.getByLabel('Email Adresi').click()
  await page.evaluate(() => window.addEventListener('beforeunload', event => event.preventDefault()))

  await screen?.closeWindow('Korvanta')
  await (await messageBox()).getByRole('button', { name: 'Kal' }).click()
  await expect.poll(() => page.title()).toBe('Korvanta')

  // The listener is still in the page after 'Kal', so a second close asks again.
  await screen?.closeWindow('Korvanta')
  await (await messageBox()).getByRole('button', { name: 'Ayrıl' }).click()
  expect(await ended).toBe(0)
})

test('a page that crashes comes back', async () => {
  const { page, joinPage, log } = await startProgram()
  // Loading this address can't succeed, so its rejection is swallowed; the `crash` event is what
  // counts.
  await Promise.all([page.waitForEvent('crash'), page.goto('chrome://crash').catch(() => {})])
  await expect.poll(log).toContain('Sayfa süreci sona erdi')
  const revived = await joinPage()
  await revived.getByLabel('Email Adresi').waitFor()
})
