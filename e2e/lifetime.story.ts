/*
 * Checks how the desktop program behaves when started twice, restarted, crashed or run without a
 * display. Every test starts its own instance; where a second one follows, it gets the first as
 * `after`.
 */
import { execFileSync } from 'node:child_process'
import { expect, test } from 'vitest'
import { startProgram } from './program'

/**
 * Chromium's child processes carry `--type=`. With the g flag, `match` gives null when no line
 * fits, so null means that none is left. `ps -e` lists the whole machine, so another running
 * Chromium would count too.
 */
const chromiumProcesses = () =>
  execFileSync('ps', ['-eo', 'args'], { encoding: 'utf8' }).match(/^.*chromium.*--type=.*$/gm)

test('a second start brings the window forward, but not when the computer signs in', async () => {
  // Without a tray icon even a hidden start shows the window: nothing else would lead to it.
  const { page, screen, startAgain } = await startProgram({ args: ['--hidden'] })
  const isInSight = () => page.evaluate(() => window.desktopBridge?.getWindowVisibility?.())
  await screen?.minimizeWindow('Korvanta')
  await expect.poll(isInSight).toBe(false)

  expect(await startAgain('--hidden')).toBe(0)
  // Checked after the second start has ended, as the window was already out of sight before it.
  expect(await isInSight()).toBe(false)
  expect(await startAgain()).toBe(0)
  await expect.poll(isInSight).toBe(true)
})

test('data of the page and of the key store survives a restart', async () => {
  const first = await startProgram()
  const secret = await first.page.evaluate(async () => {
    localStorage.setItem('note', 'Şükrü')
    return window.desktopBridge?.safeStorageEncrypt?.('gizli')
  })
  expect(await first.quit()).toBe(0)

  const { page } = await startProgram({ after: first })
  expect(await page.evaluate(() => localStorage.getItem('note'))).toBe('Şükrü')
  expect(await page.evaluate(text => window.desktopBridge?.safeStorageDecrypt?.(text ?? ''), secret)).toBe('gizli')
})

test('nothing survives a host that crashes, nor keeps the next one from starting', async () => {
  const first = await startProgram()
  // Proves that the pattern finds the processes; otherwise the wait for null below would prove
  // nothing.
  expect(chromiumProcesses()).not.toBeNull()
  await first.crash()
  await expect.poll(chromiumProcesses).toBeNull()
  await startProgram({ after: first })
})

test('without a screen the program runs all the same and says so', async () => {
  const { page, log } = await startProgram({ headless: true })
  expect(log()).toContain('No display here')
  expect(await page.evaluate(() => window.desktopBridge?.getWindowVisibility?.())).toBe(true)
})
