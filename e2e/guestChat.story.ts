/*
 * Plays a chat between a menu guest and the restaurant, with the guest's messages put into the
 * service directly. It goes through the unread count, the beep, a lost answer, a minimized window
 * and the closing of the chat.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { guestWrites, menuChats } from '../stand-ins/service/features/menu/menuChats'
import { openCounter } from './counter'
import { LOST_ANSWER } from './steps'

/**
 * Empties the list of heard tones, two to a beep, so each call counts the beeps since the previous
 * one.
 */
const beeps = (page: Page) => page.evaluate(() => window.heard.splice(0).length / 2)

test('a guest writes from the menu: it beeps, is answered once, and closing ends the talk', async () => {
  const { page, screen, service, restaurant } = await openCounter()
  // Chats that are unread from the start would add to the count of 1 expected below.
  for (const chat of menuChats(restaurant).all) chat.unreadForTenant = 0
  const launcher = (unread: string) => page.getByRole('button', { name: `Canlı destek${unread}`, exact: true })
  const panel = page.getByRole('region', { name: 'Canlı Destek' })

  const { id } = guestWrites(service, restaurant, 'Glütensiz tatlınız var mı?')
  await launcher(', 1 okunmamış sohbet').waitFor()
  expect(await beeps(page)).toBe(1)
  // The report that the message was read fails, and is repeated with the next poll of the messages.
  service.next.answer(500, {}, `/menu-chat/threads/${id}/read`)
  await page.getByText('Glütensiz tatlınız var mı?').click()
  await panel.getByRole('heading', { name: 'Deniz', exact: true }).waitFor()
  await panel.getByRole('heading', { name: 'Canlı Destek', exact: true }).waitFor()
  expect(menuChats(restaurant).get(id).unreadForTenant).toBe(0)

  const field = panel.getByRole('textbox', { name: 'Mesaj' })
  await field.fill('Evet, fırın sütlaç.')
  // The answer to the first try gets lost, so the text must stay in the field. Pressing Enter
  // again sends it once more, and the log must still show it a single time.
  service.next.drop(`/menu-chat/threads/${id}/messages`, 500)
  await field.press('Enter')
  await panel.getByText(LOST_ANSWER).waitFor()
  await expect.poll(() => field.inputValue()).toBe('Evet, fırın sütlaç.')
  await field.press('Enter')
  await expect.poll(() => field.inputValue()).toBe('')
  await expect.poll(() => panel.getByRole('log').getByText('Evet, fırın sütlaç.').count()).toBe(1)

  await screen?.minimizeWindow(await page.title())
  await expect.poll(() => page.evaluate(() => window.desktopBridge?.getWindowVisibility?.())).toBe(false)
  // The chat is open but its window is hidden, so the message must count as unread and beep.
  // Bringing the window back clears the count.
  guestWrites(service, restaurant, 'Bir tane ayırır mısınız?')
  await panel.getByRole('heading', { name: 'Canlı Destek (1)' }).waitFor()
  expect(await beeps(page)).toBe(1)
  await page.evaluate(() => window.desktopBridge?.showAndFocus?.())
  await panel.getByRole('heading', { name: 'Canlı Destek', exact: true }).waitFor()

  await panel.getByRole('button', { name: 'Sohbeti kapat' }).click()
  await panel.getByRole('button', { name: 'Evet, kapat' }).click()
  await panel.getByText('Soldaki listeden bir sohbet seçin.').waitFor()
  await panel.getByRole('tab', { name: 'Kapalı' }).click()
  await panel.getByRole('button', { name: /^Deniz .*Bir tane ayırır mısınız\?/ }).waitFor()
  // Writing after the close must start a new chat with its own id, not reopen the old one.
  expect(guestWrites(service, restaurant, 'Merhaba, yine ben').id).not.toBe(id)
  await panel.getByRole('heading', { name: 'Canlı Destek (1)' }).waitFor()
})
