/*
 * Runs whole screens of the tenant administration against an in-memory service and looks at both
 * sides: what the user sees and what the service has stored. Many tests follow one of two
 * patterns. In the first, an answer is dropped or fails, and a repeat must do no harm. In the
 * second, a colleague changes the same record after the screen has loaded it, and neither change
 * may vanish unseen. Each test creates its own service, so they share no data.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { TenantStatus } from '@/services/enums/users'
import { LOST_ANSWER, openScreen } from '@/testScreen'
import { tenants } from '../../../stand-ins/service/people'
import { createService, type Service } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'

/**
 * Looks at once and throws if the button is missing, so it suits buttons that are already on the
 * screen. Where something still has to load, the tests await `findByRole`.
 */
const button = (name: string | RegExp) => screen.getByRole('button', { name })
/**
 * Limits queries to the section around a panel's title button. The business page holds several
 * panels with equal button names such as "Kaydet", which would be ambiguous on the whole screen.
 */
const panel = (title: string) => {
  const section = button(title).closest('section')
  if (!section) throw new Error(`No panel "${title}"`)
  return within(section)
}

/** Records all further requests of the program, with their answers. */
function recordAnswers(service: Service) {
  // Taken before `handle` is replaced below; the wrapper would otherwise call itself without end.
  const handle = service.handle.bind(service)
  const requests: { method: string; url: URL; tenantId: string | null; status: number; answer: string }[] = []
  service.handle = async request => {
    const response = await handle(request)
    // The body is read from a clone because a response can be read just once and the program still
    // needs it. An entry appears when its answer is complete, so the list is in the order of the
    // answers, not of the requests.
    requests.push({
      method: request.method,
      url: new URL(request.url),
      tenantId: request.headers.get('x-tenant-id'),
      status: response.status,
      answer: await response.clone().text(),
    })
    return response
  }
  return requests
}

/**
 * A reviver that returns undefined removes the key. `generatedAt` is left out because two reads of
 * the same report may differ in it.
 */
const figuresOf = (answer: string) => JSON.parse(answer, (name, value) => (name === 'generatedAt' ? undefined : value))

const quietService = () => createService({ log: () => {} })

test('a business whose opening got no answer is opened once', async () => {
  const service = quietService()
  const { user } = await openScreen('/tenants', { service, person: 'admin' })
  await user.click(await screen.findByRole('button', { name: 'Yeni İşletme' }))
  const dialog = within(screen.getByRole('dialog'))
  // The form asks for a phone and an email twice, for the business first and for its owner second,
  // so position tells them apart.
  const [phone, ownerPhone] = dialog.getAllByLabelText(/^Telefon/)
  const [email, ownerEmail] = dialog.getAllByLabelText(/^Email/)
  // Elements taken from an array by position may be undefined for the type checker, hence the
  // union here and the `if` in the loop. A field skipped that way would stay empty.
  const fields: [HTMLElement | undefined, string][] = [
    [dialog.getByLabelText(/^İşletme Adi/), 'Kiraz Pastanesi'],
    [dialog.getByLabelText(/^Adres/), 'Bağdat Caddesi 4'],
    [dialog.getByLabelText(/^Sehir/), 'İstanbul'],
    [dialog.getByLabelText(/^Ilce/), 'Maltepe'],
    [phone, '0216 000 4'],
    [email, 'bilgi@kiraz.test'],
    [dialog.getByLabelText(/^Ad\b(?!res)/), 'Kiraz'],
    [dialog.getByLabelText(/^Soyad/), 'Uçar'],
    [ownerPhone, '0532 000 41 41'],
    [ownerEmail, 'kiraz@kiraz.test'],
    [dialog.getByLabelText(/^Sifre/), 'pastane1'],
  ]
  for (const [field, text] of fields) if (field) await user.type(field, text)
  await user.keyboard('{Escape}')
  await user.click(button('Olustur'))
  await dialog.findByText('Gecerli bir telefon numarasi giriniz')
  // Typing appends to what is there: the refused "0216 000 4" becomes "0216 000 4141".
  if (phone) await user.type(phone, '141')

  // Loses the answer to the next matching request, after the service has already stored the
  // business. The user sees a failure and presses the button again.
  service.next.drop('/tenants')
  await user.click(button('Olustur'))
  await dialog.findByRole('alert')
  await user.click(button('Olustur'))
  await user.click(await screen.findByRole('button', { name: 'Kurulumu Başlat' }))
  await screen.findByRole('heading', { name: 'Kiraz Pastanesi' })
  // Counted in the store of the service, since a duplicate might not show on the screen that
  // follows.
  expect(tenants(service).all.filter(({ name }) => name === 'Kiraz Pastanesi')).toHaveLength(1)
})

test('a business that a colleague has suspended isn’t activated unseen', async () => {
  const service = quietService()
  const { salon } = service.demo
  // Set before the screen opens, so that the page offers activation.
  salon.status = TenantStatus.PendingApproval
  const { user } = await openScreen(`/tenants/${salon.id}`, { service, person: 'admin' })
  const activate = await screen.findByRole('button', { name: 'Aktif Et' })
  // Changed directly in the store: the open page doesn't hear of it and still shows the business
  // as pending.
  salon.status = TenantStatus.Suspended
  await user.click(activate)
  await screen.findByText('Askıda')
  // The first click carried the outdated status and must change nothing but the display. Now that
  // the suspension is visible, the second click is a deliberate decision and goes through.
  expect(salon.status).toBe(TenantStatus.Suspended)
  await user.click(activate)
  await waitFor(() => expect(salon.status).toBe(TenantStatus.Active))
})

test('a confirmation mail whose answer got lost is sent once', async () => {
  // The service logs each mail it sends as a line that starts with "E-posta"; the last line of the
  // test counts these.
  const log: string[] = []
  const service = createService({ log: line => log.push(line) })
  const { user } = await openScreen('/admin/account-deletion-requests', { service, person: 'admin' })
  const resend = await screen.findByRole('button', { name: 'Onay Bağlantısını Yeniden Gönder' })
  // The mail goes out but the answer is lost, so the second click repeats a request that has
  // already taken effect.
  service.next.drop('/admin/account-deletion-requests')
  await user.click(resend)
  await screen.findByText(LOST_ANSWER)
  await user.click(resend)
  await screen.findByText('Onay bağlantısı yeniden gönderildi.')
  expect(log.filter(line => line.startsWith('E-posta'))).toHaveLength(1)
})

test('saving one switch keeps the switch that a colleague changed meanwhile', async () => {
  const service = quietService()
  const { salon } = service.demo
  const { user } = await openScreen(`/tenants/${salon.id}`, { service, person: 'admin' })
  await user.click(await screen.findByRole('switch', { name: 'İşletme modları özelleştirebilir' }))
  // Happens after the page has loaded the old value. A save that sent all switches as displayed
  // would turn the web login on again.
  salon.webLoginEnabled = false
  await user.click(button('Erişim İzinlerini Kaydet'))
  await screen.findByText('Erişim izinleri kaydedildi')
  expect(salon).toMatchObject({ canCustomizeBusinessModes: false, webLoginEnabled: false })
  // The page must also take over the colleague's value, or the next save would start from an
  // outdated display.
  await screen.findByRole('switch', { name: "Web'den login olabilir", checked: false })
})

test('two people can switch global modules at once', async () => {
  const service = quietService()
  const { user } = await openScreen('/admin/module-settings', { service, person: 'admin' })
  await user.click(await screen.findByRole('switch', { name: 'Personel Cari' }))
  const colleague = clientOf(service, service.demo.people.admin)
  // The colleague saves while the switch on the screen is turned but not yet saved.
  await colleague.put('/admin/config/modules', [{ moduleKey: 'pos', isVisible: false }])
  await user.click(button('Kaydet'))
  await screen.findByText('Modul ayarlari kaydedildi')
  const { data } = await colleague.get<{ isVisible: boolean }[]>('/admin/config/modules')
  // One module hidden here and one by the colleague. Had the screen sent its whole list as loaded,
  // "pos" would be visible again and the count would be 1.
  expect(data.filter(({ isVisible }) => !isVisible)).toHaveLength(2)
})

test('a place never gets its latitude from one person and its longitude from another', async () => {
  const service = quietService()
  const { restaurant } = service.demo
  const { user } = await openScreen('/admin/tenant-locations', { service, person: 'admin' })
  await user.click(
    within(await screen.findByRole('row', { name: new RegExp(restaurant.name) })).getByRole('button', {
      name: 'Düzenle',
    }),
  )
  // Changes the latitude alone; the longitude in the form stays as it was loaded.
  await user.type(await screen.findByLabelText('Latitude'), '1')
  const moved = { latitude: 36.88, longitude: 30.7 }
  const colleague = clientOf(service, service.demo.people.admin)
  // Moves the same place in both coordinates before the form is saved.
  await colleague.put(`/admin/bazaars/tenants/${restaurant.id}/location`, moved)
  await user.click(button('Kaydet'))
  await screen.findByText(/^Kayıt bu arada değişti/)
  const { data } = await colleague.get('/admin/bazaars/tenants/locations')
  // Both of the colleague's numbers must survive together. Merging field by field would pair the
  // typed latitude with the new longitude, a point that nobody chose, so the save is refused as a
  // whole.
  expect(data).toContainEqual(expect.objectContaining(moved))
})

test('a logo that was stored although the answer got lost is shown', async () => {
  const service = quietService()
  const { user } = await openScreen(`/tenants/${service.demo.salon.id}`, { service, person: 'admin' })
  // This label means that no logo is set yet. It also shows that the panel has finished loading
  // before the answer is set to be dropped.
  await screen.findByRole('button', { name: 'Görsel Yükle' })
  service.next.drop(`/tenants/${service.demo.salon.id}/logo`)
  await user.upload(screen.getByLabelText('İşletme Logosu'), new File(['x'], 'logo.png', { type: 'image/png' }))
  // The label changes once a logo is known. After a lost answer that can come just from the
  // refresh that `TenantLogoPanel` runs in `finally`.
  await screen.findByRole('button', { name: 'Görseli Değiştir' })
})

test('a panel whose data failed to load while it was closed offers a retry', async () => {
  const service = quietService()
  const { salon } = service.demo
  // Queued before the screen opens, because this panel loads its data while still folded.
  service.next.answer(503, {}, `/tenants/${salon.id}/modules`)
  const { user } = await openScreen(`/tenants/${salon.id}`, { service, person: 'admin' })
  // The failure is reported before anyone opens the panel. Opening it afterwards must offer the
  // retry, not an empty list.
  await screen.findByText('İşlem sırasında bir hata oluştu.')
  await user.click(button('Modul Kisitlamalari'))
  await user.click(await screen.findByRole('button', { name: 'Tekrar Dene' }))
  await screen.findByRole('switch', { name: 'Personel Cari' })
})

test("a business's own SMS account outlives a failed load, and typed fields outlive a test", async () => {
  const service = quietService()
  const { salon, people } = service.demo
  const config = `/tenants/${salon.id}/sms-config`
  const admin = clientOf(service, people.admin)
  // Stores an account first, so that the failed load below has something to lose: a form shown
  // with empty fields could be saved over it.
  await admin.put(config, { useCustomSmsProvider: true, userCode: '8500', password: 'gizli', msgHeader: 'DEFNE' })
  const { user } = await openScreen(`/tenants/${salon.id}`, { service, person: 'admin' })
  await screen.findByRole('button', { name: 'Ozel SMS API Ayarlari' })
  // Queued just before the click, as this panel requests its data when it is opened.
  service.next.answer(503, {}, config)
  await user.click(button('Ozel SMS API Ayarlari'))
  const provider = panel('Ozel SMS API Ayarlari')
  await user.click(await provider.findByRole('button', { name: 'Tekrar Dene' }))

  const timeout = await provider.findByLabelText('Timeout (saniye)')
  await user.clear(timeout)
  await user.type(timeout, '45')
  await user.type(provider.getByLabelText('Test telefonu'), '0532 000 14 52')
  await user.click(provider.getByRole('button', { name: 'Test Et' }))
  await provider.findByText(/^Son Test: Basarili/)
  // The test of the connection stores its result on the same record. The reload after it must not
  // reset what has been typed.
  expect(timeout).toHaveProperty('value', '45')
  // A colleague changes the user code while the form is open, so the first save is refused. The
  // form then shows 8600 and the second save is accepted.
  await admin.put(config, { useCustomSmsProvider: true, userCode: '8600', password: 'gizli', msgHeader: 'DEFNE' })
  await user.click(provider.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(provider.getByLabelText(/^Kullanici Kodu/)).toHaveProperty('value', '8600')
  await user.click(provider.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Ozel SMS ayarlari kaydedildi')
  await user.click(provider.getByRole('button', { name: 'Test Et' }))
  // The stored result joins both people's work: the colleague's user code and the 45 seconds typed
  // before the refused save. The password comes back masked.
  expect((await admin.get(config)).data.value).toMatchObject({
    userCode: '8600',
    password: '********',
    timeoutSeconds: 45,
    lastTestSuccess: true,
  })
})

test('a mode that was saved in one place is not taken back by the other', async () => {
  const service = quietService()
  const { salon, people } = service.demo
  const { user } = await openScreen(`/tenants/${salon.id}`, { service, person: 'admin' })
  await user.click(await screen.findByRole('button', { name: 'İşletme Uygulaması (Windows)' }))
  const program = panel('İşletme Uygulaması (Windows)')
  // Choosing the mode here shows its modules, ten of them selected. The same list can be edited in
  // the panel opened next.
  await user.click(await program.findByLabelText('Perakende'))
  await program.findByText(/\(10 seçili\)/)

  await user.click(button('Modları Özelleştir'))
  const modes = panel('Modları Özelleştir')
  const retail = (await modes.findByText('Perakende')).closest('li')
  if (!retail) throw new Error('No such mode')
  await user.click(within(retail).getByRole('button', { name: 'Modülleri Düzenle' }))
  await user.click(within(retail).getByRole('button', { name: 'Kargo' }))
  await user.click(within(retail).getByRole('button', { name: 'Kaydet (11)' }))
  // The first panel must follow the save made in the second. If it still held its ten modules, the
  // save below would drop "Kargo".
  await program.findByText(/\(11 seçili\)/)

  await user.click(program.getByRole('button', { name: 'Raporlar' }))
  await user.click(program.getByRole('button', { name: 'Mod Modüllerini Kaydet' }))
  await screen.findByText(/^12 modül kaydedildi/)
  const { data } = await clientOf(service, people.admin).get(`/tenants/${salon.id}/business-modes`)
  const saved = data.find(({ themeKey }: { themeKey: string }) => themeKey === 'retail')
  // The two additions, one from each panel, stand at the end in the order they were made: 10 + 1 +
  // 1 = 12.
  expect(saved.moduleKeys.slice(-2)).toEqual(['cargo', 'reports'])
})

test("a reseller reads a business's books as its owner does, and changes nothing", async () => {
  const service = quietService()
  const { restaurant, people } = service.demo
  const { user } = await openScreen(`/tenants/${restaurant.id}/accounting`, { service, person: 'reseller' })
  // Starts after the screen has opened, so it covers the tabs and the invoice opened below.
  const requests = recordAnswers(service)
  for (const tab of await screen.findAllByRole('tab')) {
    await user.click(tab)
    // Waits for each tab to finish loading; moving on earlier could leave its requests out of the
    // record.
    await waitFor(() => expect(screen.queryByText('Yükleniyor...')).toBeNull())
  }
  await user.click(await screen.findByRole('button', { name: /^FTR/ }))
  await screen.findByText('Genel Toplam')

  expect(requests.filter(({ method }) => method !== 'GET')).toEqual([])
  const read = requests.filter(({ tenantId }) => tenantId !== null)
  // Guards the loop below, which would pass without checking anything if the list were empty.
  expect(read.length).toBeGreaterThan(10)
  const owner = clientOf(service, people.owner)
  // Repeats each read as the owner and compares the figures. The owner's data is turned into JSON
  // again so that both sides pass through the same reviver.
  for (const { url, tenantId, answer } of read) {
    expect(tenantId).toBe(restaurant.id)
    const { data } = await owner.get(url.pathname.replace('/api', '') + url.search)
    expect(figuresOf(answer)).toEqual(figuresOf(JSON.stringify(data)))
  }

  await user.keyboard('{Escape}')
  // Empties the array in place, because the wrapped `handle` keeps pushing to this very array.
  requests.length = 0
  await user.click(button('İşletme detayına dön'))
  await screen.findByRole('heading', { name: 'İşletme Bilgileri' })
  // The tenant header belongs to the accounting screens alone. If it stayed set after leaving
  // them, later requests would still be made in the name of this business.
  expect(requests.filter(({ tenantId }) => tenantId !== null)).toEqual([])
})

test('no screen of a reseller requests data that only administrators may see', async () => {
  const service = quietService()
  // Installed before the screen opens, so that the very first requests count too.
  const requests = recordAnswers(service)
  const { user } = await openScreen('/tenants', { service, person: 'reseller' })
  expect(await screen.findAllByRole('row')).toHaveLength(5)
  await user.click(button(/^Ihlamur Lokantası/))
  await screen.findByRole('heading', { name: 'İşletme Bilgileri' })
  // Unfolds each closed panel, since some request their data just when opened.
  for (const folded of screen.getAllByRole('button', { expanded: false })) await user.click(folded)
  await user.click(await screen.findByLabelText('Restoran'))
  await waitFor(() => expect(requests.some(({ url }) => url.pathname.endsWith('/modules'))).toBe(true))
  // Compares paths rather than a count, so that a failure names the requests that were refused.
  expect(requests.filter(({ status }) => status === 403).map(({ url }) => url.pathname)).toEqual([])
})
