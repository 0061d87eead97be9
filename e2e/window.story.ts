import { expect, test } from 'vitest'
import { startProgram } from './program'

test('the window opens, reloads, refuses to leave and closes', async () => {
  const { page, screen, ended, recorded } = await startProgram()
  expect(page.url()).toMatch(/^http:\/\/127\.0\.0\.1:47831\/index\.html/)
  expect(await page.evaluate(() => window.desktopBridge?.getAppVersion?.())).toBe('1.0.0')

  await page.reload()
  expect(await page.evaluate(() => window.desktopBridge?.isPackaged?.())).toBe(true)

  await page.evaluate(() => location.assign('http://127.0.0.1:5080/health'))
  await expect.poll(recorded).toContainEqual({ what: 'openExternal', detail: 'http://127.0.0.1:5080/health' })
  expect(page.url()).toMatch(/^http:\/\/127\.0\.0\.1:47831/)

  await screen?.closeWindow(await page.title())
  expect(await ended).toBe(0)
})
