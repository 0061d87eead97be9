import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { LOST_ANSWER, openScreen } from '@/testScreen'
import { menuCategories } from '../../../stand-ins/service/features/menu/menu'
import { customTemplates } from '../../../stand-ins/service/features/menu/menuTemplate'
import { createService } from '../../../stand-ins/service/service'

const saveButton = () => screen.findByRole('button', { name: 'Taslak Kaydet' })

test('a design that could not be read is never overwritten by the defaults', async () => {
  const service = createService({ log: () => {} })
  service.next.answer(500, {}, '/settings/menu-custom-template')
  const { user } = await openScreen('/menu-custom-template', { service })
  await screen.findByText('Özel şablon ayarları yüklenemedi')
  expect(screen.queryByRole('button', { name: 'Taslak Kaydet' })).toBeNull()
  await user.click(screen.getByRole('button', { name: 'Tekrar Dene' }))
  await saveButton()
})

test('saving keeps what is typed meanwhile and what a colleague has changed, and forgets the address of a former cover', async () => {
  const service = createService({ log: () => {} })
  const template = customTemplates(service.demo.restaurant).single
  const hero = { imageObjectName: 'ihlamur/eski.jpg', imageUrl: 'https://files.test/eski.jpg' }
  template.draft = { config: { hero }, updatedAt: '2026-03-01T10:00:00Z' }
  const { user } = await openScreen('/menu-custom-template', { service })
  await user.click(await screen.findByRole('button', { name: 'Görseli kaldır' }))
  await waitFor(() => expect(screen.getByRole('row', { name: /Çorbalar/ })).toBeDefined())

  const release = service.next.hold('/settings/menu-custom-template/draft')
  template.draft = { config: { hero, layout: { gridColumns: 3 } }, updatedAt: '2026-03-01T10:05:00Z' }
  await user.click(await saveButton())
  await user.type(screen.getByLabelText('Alt başlık'), 'Moda')
  release()
  await screen.findByText('Taslak kaydedildi')
  expect(screen.getByLabelText<HTMLInputElement>('Alt başlık').value).toBe('Moda')
  expect(template.draft?.config).toMatchObject({
    hero: { imageObjectName: null, imageUrl: null, subtitle: null },
    layout: { gridColumns: 3 },
    categoryOrder: menuCategories(service.demo.restaurant).all.map(({ id }) => id),
  })
})

test('a number of columns that is put back after a lost answer is stored as it was', async () => {
  const { service, user } = await openScreen('/menu-custom-template')
  const stored = () => customTemplates(service.demo.restaurant).single.draft?.config
  const columns = (name: string) => screen.getByRole('radio', { name })
  await saveButton()
  await user.click(columns('3'))
  service.next.drop('/settings/menu-custom-template/draft')
  await user.click(await saveButton())
  await screen.findByText(LOST_ANSWER)
  expect(stored()).toMatchObject({ layout: { gridColumns: 3 } })
  await user.click(columns('2'))
  await user.click(await saveButton())
  await screen.findByText('Taslak kaydedildi')
  expect(stored()).toMatchObject({ layout: { gridColumns: 2 } })
})

test('a style sheet that is saved before its rule is closed stays in the editor', async () => {
  const { user } = await openScreen('/menu-custom-template')
  const css = await screen.findByLabelText<HTMLTextAreaElement>('Gelişmiş CSS')
  const rules = '.mc-item { color: red\n.mc-cat-name { color: blue }'
  await user.click(css)
  await user.paste(rules)
  await user.click(await saveButton())
  await screen.findByText('Taslak kaydedildi')
  expect(css.value).toBe(rules)
})

test('a cover that arrives late leaves what was typed meanwhile', async () => {
  const { service, user } = await openScreen('/menu-custom-template')
  const release = service.next.hold('/files/upload')
  await user.upload(await screen.findByLabelText('Görsel yükle'), new File(['x'], 'kapak.png', { type: 'image/png' }))
  await user.type(screen.getByLabelText(/^Başlık \(/), 'Moda')
  release()
  await screen.findByRole('button', { name: 'Görseli kaldır' })
  expect(screen.getByLabelText<HTMLInputElement>(/^Başlık \(/).value).toBe('Moda')
})

test('while the menu is not known, its stored order stays', async () => {
  const service = createService({ log: () => {} })
  const template = customTemplates(service.demo.restaurant).single
  template.draft = { config: { categoryOrder: ['tatlilar'] }, updatedAt: '2026-03-01T10:00:00Z' }
  service.next.answer(500, {}, '/menu-categories')
  const { user } = await openScreen('/menu-custom-template', { service })
  await user.click(await saveButton())
  await screen.findByText('Taslak kaydedildi')
  expect(template.draft?.config).toMatchObject({ categoryOrder: ['tatlilar'] })
})

test('a template that the server refuses is not shown as chosen', async () => {
  const { service, user } = await openScreen('/qr-menu')
  await user.click(await screen.findByRole('button', { name: 'Şablonu Değiştir' }))
  const dialog = within(screen.getByRole('dialog'))
  service.next.answer(500, {}, '/settings/menu-template')
  await user.click(dialog.getByRole('button', { name: /^Rustik/ }))
  await screen.findByText(LOST_ANSWER)
  expect(dialog.getByRole('button', { pressed: true }).textContent).toMatch(/^Klasik/)
})

test('employees see only the links of the public menu, and these only once the business has a public name', async () => {
  const service = createService({ log: () => {} })
  const { people, restaurant } = service.demo
  people.staff.moduleKeys.push('qr-menu')
  restaurant.slug = ''
  const { user } = await openScreen('/qr-menu', { service, person: 'staff' })
  await screen.findByText('Menü linki henüz oluşturulmadı')
  restaurant.slug = 'ihlamur'
  await user.click(screen.getByRole('button', { name: 'Tekrar Dene' }))
  await screen.findByText('https://menu.korvanta.test/ihlamur')
  screen.getByText('Menü şablonunu yalnızca işletme sahibi değiştirebilir.')
  expect(screen.queryByRole('button', { name: /Şablon/ })).toBeNull()
})

test('settings that fail to load are not fetched again in a loop', async () => {
  const service = createService({ log: () => {} })
  let requests = 0
  const handle = service.handle.bind(service)
  service.handle = async request => {
    if (!request.url.endsWith('/settings/online-booking')) return handle(request)
    requests++
    return new Response('{}', { status: 500 })
  }
  await openScreen('/qr-menu', { service })
  await screen.findByText('Menü bilgileri yüklenemedi')
  await screen.findByText(/^Menü görselleri yüklenemedi/)
  expect(requests).toBeLessThan(4)
})
