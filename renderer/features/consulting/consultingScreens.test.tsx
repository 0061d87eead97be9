/*
 * Operates the consulting screens like a user, against a local service with demo records, and
 * checks above all what happens when data changes between reading and writing. Many tests play a
 * colleague by editing a record object directly after the screen has loaded it, and then press the
 * button that writes. The same objects hold what the service stores, so the saved result is read
 * from them as well. The helpers on service.next hold back, drop or replace the answer to a coming
 * request, which fixes the order of events that would otherwise be a race.
 */
import { screen, waitFor, within } from '@testing-library/react'
import type { UserEvent } from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { consultingCasesApi } from '@/services/api/consulting'
import { CaseTaskStatus, ConsultingAppointmentStatus } from '@/services/enums/consulting'
import { createQueryClient } from '@/services/queryCache'
import { LOST_ANSWER, openScreen, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { wait } from '@/utils/wait'
import {
  caseDocuments,
  caseStages,
  cases,
  caseTasks,
  caseTypes,
  fieldDefinitions,
  leads,
  meetings,
} from '../../../stand-ins/service/features/consulting/records'
import { createService } from '../../../stand-ins/service/service'

/**
 * Waits for the button to appear, so it can follow a step that opens a dialog. It fails when
 * several buttons match, which is why repeated ones are looked up inside their entry or by
 * position.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name })

/**
 * For fields whose control is a button that opens a list. The pattern is matched against the
 * button's whole name, which can include the current choice, as in "Tip seçin" for a field that is
 * still empty.
 */
async function choose(user: UserEvent, field: RegExp, option: RegExp) {
  await user.click(await screen.findByRole('button', { name: field }))
  await user.click(await screen.findByRole('option', { name: option }))
}

/**
 * Creates a new service on each call, so changes to records don't leak into other tests. The
 * returned row is the stored object itself: assigning to it changes the data behind the back of an
 * open screen.
 */
function openCase() {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const row = cases(restaurant).all.at(-1)
  if (!row) throw new Error('The demo has no cases')
  return { service, restaurant, row, path: `/consulting/cases/${row.id}` }
}

test('changes by a colleague stay although they were made while the form was open', async () => {
  const { service, row, path } = openCase()
  const { user } = await openScreen(path, { service })
  // An upload that ends while the form is open makes the page fetch its case again.
  await user.click(await screen.findByRole('tab', { name: 'Evrak' }))
  // The upload stays unfinished until uploaded() is called, which puts its end after the opening
  // of the form.
  const uploaded = service.next.hold('/files/upload')
  await user.upload(await screen.findByLabelText('Evlilik cüzdanı: dosya'), new File(['%PDF'], 'cuzdan.pdf'))
  await user.click(screen.getByRole('tab', { name: 'Özet' }))
  await user.click(await button('Düzenle'))
  const title = await screen.findByRole('textbox', { name: /^Başlık/ })
  // Changed after the form has taken its initial values. A save that sent the old fee along with
  // the new title would overwrite it.
  row.agreedFee = 20_000
  uploaded()
  // The new fee on the page proves that the case was fetched again while the form was open. The
  // typing below then shows that the form has survived this.
  await screen.findAllByText('20.000,00 ₺')
  await user.clear(title)
  await user.type(title, 'Balayı vizesi')
  await user.click(await button('Kaydet'))
  await screen.findByText('Dosya güncellendi')
  expect(row).toMatchObject({ title: 'Balayı vizesi', agreedFee: 20_000 })
})

test('a field that a colleague corrects after it was saved here stays corrected', async () => {
  const { service, row, path } = openCase()
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Dinamik Alanlar' }))
  const passport = await screen.findByLabelText(/^Pasaport No/)
  // A save puts a new object in row.values, so waiting for a different identity tells when the
  // write has been stored. The next step may change the values only after that.
  const saveWith = async (field: HTMLElement, text: string) => {
    await user.clear(field)
    await user.type(field, text)
    const before = row.values
    await user.click(await button('Kaydet'))
    await waitFor(() => expect(row.values).not.toBe(before))
  }
  await saveWith(passport, 'U 123')
  // The values are keyed by field id, so the key is found through the text that was just saved.
  const [field = ''] = Object.entries(row.values).find(([, value]) => value === 'U 123') ?? []
  // The colleague's correction comes after the first save. The second save concerns only the
  // number of days, and must not send "U 123" again just because it was once typed in this form.
  row.values[field] = 'U 124'
  await saveWith(await screen.findByLabelText(/^Kalınacak gün/), '9')
  expect(Object.values(row.values)).toEqual(expect.arrayContaining(['U 124', '9']))
  await screen.findByDisplayValue('U 124')
})

test('a language that a colleague ticks meanwhile stays ticked', async () => {
  const { service, restaurant, row, path } = openCase()
  const idOf = (name: string) => fieldDefinitions(restaurant).getBy({ label: name }).id
  const languages = idOf('Diller')
  row.values[idOf('Pasaport No')] = 'U 123'
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Dinamik Alanlar' }))
  await user.click(await screen.findByRole('checkbox', { name: 'Türkçe' }))
  // Replaces the stored list after the tick was made on the page. The save has to add the tick to
  // this newer text, which gives "Almanca, Türkçe"; sending the list as the page knew it would
  // lose Almanca.
  row.values[languages] = 'Almanca'
  await user.click(await button('Kaydet'))
  await waitFor(() => expect(row.values[languages]).toBe('Almanca, Türkçe'))
})

test('a case that a colleague has moved on isn’t moved back unseen', async () => {
  const { service, restaurant, row, path } = openCase()
  const stages = caseStages(restaurant).all.filter(({ caseTypeId }) => caseTypeId === row.caseTypeId)
  // The user picks the second stage and the colleague the third, so the result tells whose move
  // was stored.
  const [, second, third] = stages.map(({ id }) => id)
  await signInToDemo({ service })
  // The test creates the query client itself in order to trigger the refetch at a chosen moment
  // below.
  const queryClient = createQueryClient()
  const user = showScreen(path, queryClient)
  await user.selectOptions(await screen.findByRole('combobox', { name: /^Aşamaya Al/ }), second ?? '')
  row.stageId = third ?? ''
  // The page fetches its case again by itself while somebody types the note.
  await queryClient.refetchQueries()
  await user.click(await button('İlerlet'))
  await seeChangedFigures()
  // The first press was meant for the earlier stage and writes nothing. Once the user has seen the
  // change, a second press is a decision about the current stage and goes through.
  expect(row.stageId).toBe(third)
  await user.click(await button('İlerlet'))
  await waitFor(() => expect(row.stageId).toBe(second))
})

test('a moved case shows its new stage at once: a second press would move it back from there', async () => {
  const { service, restaurant, row, path } = openCase()
  const { user, settled } = await openScreen(path, { service })
  const field = await screen.findByRole('combobox', { name: /^Aşamaya Al/ })
  const next = caseStages(restaurant).all.find(
    ({ id, caseTypeId }) => caseTypeId === row.caseTypeId && id !== row.stageId,
  )
  await user.selectOptions(field, next?.id ?? '')
  await settled()
  // The case is read and moved, and then fetched again.
  for (const _ of ['read', 'move']) service.next.hold(path)()
  // The two holds before are released at once and only use up their turns, so this one catches the
  // fetch after the move. It is never released: the new stage in the field can't come from that
  // fetch.
  service.next.hold(path)
  await user.click(await button('İlerlet'))
  await screen.findByText('Aşama güncellendi')
  expect(field).toHaveProperty('value', next?.id)
})

test('neither a colleague’s file nor their step is lost by a press that was meant for the state before', async () => {
  const { service, restaurant, row, path } = openCase()
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Görev' }))
  const task = caseTasks(restaurant).getBy({ caseId: row.id })
  const status = await screen.findByRole('combobox', { name: `${task.title}: durum` })
  // The field still shows the old status at this point. The choice below therefore rests on a
  // state that is gone, and writing it would reopen a task the colleague has completed.
  task.status = CaseTaskStatus.Completed
  await user.selectOptions(status, 'Devam Ediyor')
  await seeChangedFigures()
  expect(task.status).toBe(CaseTaskStatus.Completed)

  await user.click(screen.getByRole('tab', { name: 'Evrak' }))
  const entry = (await screen.findByText('Evlilik cüzdanı')).closest('li') ?? document.body
  await user.click(within(entry).getByRole('button', { name: 'Sil' }))
  const documents = caseDocuments(restaurant)
  const paper = documents.getBy({ name: 'Evlilik cüzdanı' })
  // The file arrives while the question about deleting is open. The user agreed to delete an entry
  // without a file, so the confirmation no longer covers what would be lost.
  Object.assign(paper, { objectName: 'scan', fileName: 'cuzdan.pdf' })
  await user.click(await button('Evet, Sil'))
  await seeChangedFigures()
  expect(documents.find(paper.id)).toBeDefined()
  // Closes the question, which stays open after the refusal, before the same is tried with the
  // whole case.
  await user.click(await button('Vazgeç'))

  await user.click(screen.getByRole('tab', { name: 'Özet' }))
  await user.click((await screen.findAllByRole('button', { name: 'Sil' }))[0] ?? document.body)
  // The document had a file before and has another one now. Deleting the case would take that file
  // along, so even a replaced file has to stop the deletion.
  paper.objectName = 'scan 2'
  await user.click(await button('Evet, Sil'))
  await seeChangedFigures()
  expect(cases(restaurant).find(row.id)).toBeDefined()
})

test('status changes of two tasks are both sent, even at the same time', async () => {
  const { service, restaurant, row, path } = openCase()
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Görev' }))
  const tasks = caseTasks(restaurant).all.filter(({ caseId }) => caseId === row.id)
  // The loop doesn't wait for the first write before it makes the second choice. If one write
  // replaced or blocked the other, one of the tasks would keep its old status. The expected list
  // also relies on the demo case having two tasks.
  for (const { title } of tasks)
    await user.selectOptions(await screen.findByRole('combobox', { name: `${title}: durum` }), 'Devam Ediyor')
  await waitFor(() => expect(tasks.map(({ status }) => status)).toEqual([2, 2]))
})

test('a document keeps both its file and the name that was corrected during the upload', async () => {
  const { service, restaurant, row, path } = openCase()
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Evrak' }))
  const entry = (await screen.findByText('Evlilik cüzdanı')).closest('li')
  if (!entry) throw new Error('No entry')
  const document = caseDocuments(restaurant).getBy({ name: 'Evlilik cüzdanı' })
  const file = new File(['%PDF'], 'cuzdan.pdf', { type: 'application/pdf' })
  await user.click(within(entry).getByRole('button', { name: 'Düzenle' }))
  // The edit form is already open when the upload starts, so it began with a document without a
  // file. Its save must carry the new name without resetting what the upload has stored.
  await user.upload(within(entry).getByLabelText('Evlilik cüzdanı: dosya'), file)
  await screen.findByText('Dosya yüklendi')
  await user.type(await screen.findByRole('textbox', { name: /^Evrak Adı/ }), ' (aslı)')
  await user.click(await button('Kaydet'))
  await screen.findByText('Evrak güncellendi')
  expect(document).toMatchObject({ name: 'Evlilik cüzdanı (aslı)', fileName: 'cuzdan.pdf', status: 2 })
  // The document was looked up by name alone, so this confirms that it belongs to the opened case.
  expect(row.id).toBe(document.caseId)
})

/** Opens the documents of a case, one of which waits for its file. */
async function openDocuments() {
  const { service, restaurant, path } = openCase()
  const { user, settled } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Evrak' }))
  // Once the chooser is there, the page has read the document in its state without a file. What a
  // test changes afterwards is unknown to the page.
  const chooser = await screen.findByLabelText('Evlilik cüzdanı: dosya')
  const document = caseDocuments(restaurant).getBy({ name: 'Evlilik cüzdanı' })
  return { service, user, settled, path, chooser, document }
}

test("a colleague's note about a document and their file for it stay", async () => {
  const { user, settled, chooser, document } = await openDocuments()
  // The page still believes that the file is missing. The upload has to be refused, or
  // "cuzdan.pdf" would take the place of the colleague's file.
  Object.assign(document, { notes: 'Apostil gerekli.', objectName: 'scan', fileName: 'apostil.pdf' })
  await user.upload(chooser, new File(['%PDF'], 'cuzdan.pdf'))
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(document).toHaveProperty('fileName', 'apostil.pdf')

  // The failed upload makes the page fetch its case again.
  await settled()
  // Changed after the page has fetched the case and before the form opens. The typed text is
  // appended to what the form shows, so the expected note can only result if the form starts from
  // the current record.
  document.notes = 'Apostil geldi.'
  await user.click(within(chooser.closest('li') as HTMLElement).getByRole('button', { name: 'Düzenle' }))
  await user.type(await screen.findByLabelText('Not'), ' Aslı eksik.')
  await user.click(await button('Kaydet'))
  await screen.findByText('Evrak güncellendi')
  expect(document).toMatchObject({ notes: 'Apostil geldi. Aslı eksik.', fileName: 'apostil.pdf' })
})

test('a file that a colleague adds during an upload stays', async () => {
  const { service, user, chooser, document } = await openDocuments()
  const { handle } = service
  // Changes the document at the moment the upload request comes in, which is later than a check
  // made before sending could notice. So the document has to be compared again before the file is
  // attached to it. The original handler is called with the service as its this, because it was
  // taken off its object.
  service.handle = request => {
    if (request.url.includes('/files/upload')) Object.assign(document, { objectName: 'scan', fileName: 'apostil.pdf' })
    return handle.call(service, request)
  }
  await user.upload(chooser, new File(['%PDF'], 'cuzdan.pdf'))
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(document).toHaveProperty('fileName', 'apostil.pdf')
})

test('a note that is saved at the moment when the file arrives stays, and so does the file', async () => {
  const { service, user, settled, path, chooser, document } = await openDocuments()
  const uploaded = service.next.hold('/files/upload')
  await user.upload(chooser, new File(['%PDF'], 'cuzdan.pdf'))
  await user.click(within(chooser.closest('li') as HTMLElement).getByRole('button', { name: 'Düzenle' }))
  await user.type(await screen.findByLabelText('Not'), 'Apostil geldi.')
  await settled()
  // The spy still calls the real method and only tells when the case is read after the upload.
  const read = vi.spyOn(consultingCasesApi, 'getById')
  // Holds the answer to that read, so the note is saved between the reading of the case and the
  // attaching of the file.
  const answer = service.next.hold(path)
  uploaded()
  await waitFor(() => expect(read).toHaveBeenCalled())
  read.mockRestore()
  // Both writes now concern the same document. Whichever comes second must not put back the values
  // from before the first, or either the note or the file would vanish.
  await user.click(await button('Kaydet'))
  answer()
  await screen.findByText('Evrak güncellendi')
  expect(document).toMatchObject({ notes: 'Apostil geldi.', fileName: 'cuzdan.pdf' })
})

test('the forms of a case type and of its stages open with the current server data', async () => {
  const { service, restaurant } = openCase()
  const { user } = await openScreen('/consulting/settings', { service })
  const stage = caseStages(restaurant).all[0]
  const type = caseTypes(restaurant).find(stage?.caseTypeId ?? '')
  if (!stage || !type) throw new Error('The demo has no stages')
  // The text can occur in several places on the page, so the first occurrence inside a list item
  // is taken as the entry to edit.
  const edit = async (text: string) => {
    const entry = (await screen.findAllByText(text)).map(found => found.closest('li')).find(Boolean)
    if (!entry) throw new Error('No entry')
    await user.click(within(entry).getByRole('button', { name: 'Düzenle' }))
  }
  await screen.findByText(stage.name)
  // Changed after the list is on screen, so a form filled from the list would show the old number
  // of days. The position must also still be 3 after the save: sending the one from the list would
  // move the stage back.
  Object.assign(stage, { slaDays: 77, sortOrder: 3 })
  await edit(stage.name)
  expect(await screen.findByLabelText('SLA (gün)')).toHaveProperty('value', '77')
  await user.click(await button('Kaydet'))
  await screen.findByText('Aşama güncellendi')
  expect(stage.sortOrder).toBe(3)
  type.code = 'YENİ-KOD'
  await edit(type.name)
  expect(await screen.findByLabelText('Kod')).toHaveProperty('value', 'YENİ-KOD')
})

test('another type of case is chosen once the first one is deleted', async () => {
  const { service, restaurant } = openCase()
  // Determined before the extra type is added, so it is the type that comes first once that one is
  // gone.
  const [next] = caseTypes(restaurant).all.toSorted((a, b) => a.sortOrder - b.sortOrder)
  // The position -1 sorts it before the demo's types, so the page opens with it chosen.
  caseTypes(restaurant).add({ name: 'Deneme', sortOrder: -1 })
  const { user } = await openScreen('/consulting/settings', { service })
  await screen.findByRole('heading', { name: 'Deneme' })
  await user.click(screen.getAllByRole('button', { name: 'Sil' })[0] ?? document.body)
  // The type is read and deleted, and then the list is fetched. That is held back until the toast is shown.
  const types = '/consulting/settings/case-types'
  for (const _ of ['read', 'delete']) service.next.hold(types)()
  const listed = service.next.hold(types)
  await user.click(await button('Evet, Sil'))
  await screen.findByText('Dosya tipi silindi')
  listed()
  await screen.findByRole('heading', { name: next?.name })
})

/**
 * Opens the settings with the type that has the lowest position. stageNames reads the order from
 * the stored records rather than the screen, so a test compares what was really saved. addStage
 * only fills in the dialog and leaves the saving to the test, which can arrange the fate of the
 * request first.
 */
async function openStages() {
  const { service, restaurant } = openCase()
  const [type] = caseTypes(restaurant).all.toSorted((a, b) => a.sortOrder - b.sortOrder)
  const stageNames = () =>
    caseStages(restaurant)
      .all.filter(({ caseTypeId }) => caseTypeId === type?.id)
      .toSorted((a, b) => a.sortOrder - b.sortOrder)
      .map(({ name }) => name)
  const { user } = await openScreen('/consulting/settings', { service })
  await screen.findByText(stageNames()[0] ?? '')
  const addStage = async (name: string) => {
    await user.click(await button('Aşama Ekle'))
    await user.type(await screen.findByLabelText(/^Aşama Adı/), name)
  }
  return { service, user, type, stageNames, addStage }
}

test('a stage whose answer got lost is added once', async () => {
  const { service, user, stageNames, addStage } = await openStages()
  const before = stageNames()
  await addStage('Arşiv')
  // The service stores the stage, but its answer doesn't arrive. The dialog can't know this and
  // stays open for another attempt.
  service.next.drop('/consulting/settings/stages')
  await user.click(await button('Kaydet'))
  await screen.findByText(LOST_ANSWER)
  // The list behind the dialog is longer by now, but the stage that is sent again must be the same.
  await screen.findByText('Arşiv')
  await user.click(await button('Kaydet'))
  // The repeated request has to count as a success and close the dialog, though it adds nothing to
  // the stored stages.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(stageNames()).toEqual([...before, 'Arşiv'])
})

test('a stage that is moved before the list is fetched again leaves the earlier move', async () => {
  const { service, user, stageNames } = await openStages()
  // Relies on five stages in the demo type, so that the two moves concern different neighbours.
  const [first = '', second, third, fourth, last = ''] = stageNames()
  const move = async (name: string, direction: string) =>
    user.click(within(screen.getByText(name).closest('li') as HTMLElement).getByRole('button', { name: direction }))
  // The first request moves the stage. The second one fetches the list.
  const stages = '/consulting/settings/stages'
  service.next.hold(stages)()
  const listed = service.next.hold(stages)
  await move(first, 'Aşağı')
  await screen.findByText('Aşama sırası güncellendi')
  // The stored order is now second, first, third, fourth, last, but the list hasn't been fetched
  // again. Moving the last stage up swaps it with the fourth only. If the order were sent as it
  // was read before the first move, the first stage would jump back to the front.
  await move(last, 'Yukarı')
  await waitFor(() => expect(stageNames()).toEqual([second, first, third, last, fourth]))
  listed()
})

test('a stage that is being typed stays when its case type leaves the list', async () => {
  const { service, user, type, addStage } = await openStages()
  await user.click((await screen.findAllByRole('button', { name: 'Düzenle' }))[0] ?? document.body)
  // Unticks the type, which then drops out of the choice when the list arrives.
  await user.click(await screen.findByRole('checkbox', { name: 'Aktif' }))
  // The type is read and saved, and then the list is fetched.
  const types = '/consulting/settings/case-types'
  for (const _ of ['read', 'save']) service.next.hold(types)()
  const listed = service.next.hold(types)
  await user.click(await button('Kaydet'))
  await screen.findByText('Dosya tipi güncellendi')
  await addStage('Arşiv')
  // Only now does the page learn that the type is inactive, and the settings behind the dialog
  // give way to a hint. The dialog must keep both its text and the type it was opened for, so that
  // the save below still works.
  listed()
  await screen.findByText(/^Konfigürasyonu görmek için/)
  expect(type?.isActive).toBe(false)
  await user.click(await button('Kaydet'))
  await screen.findByText('Aşama eklendi')
})

test('a case that was closed after midnight was closed that day', async () => {
  const { service, row, path } = openCase()
  // At UTC+3, as in Turkey, 22:30 UTC on 4 March is 01:30 on 5 March. Cutting the date off the
  // stored text without converting it would show the wrong day.
  Object.assign(row, { status: 3, closedAt: '2026-03-04T22:30:00Z' })
  await openScreen(path, { service })
  await screen.findByText('05.03.2026')
})

test('a case that fails to load is not reported as missing', async () => {
  const { service, path } = openCase()
  // A failing answer says nothing about whether the case exists, so the page must not claim that
  // it doesn't.
  service.next.answer(500, {}, '/consulting/cases')
  await openScreen(path, { service })
  await screen.findByText('Dosya yüklenemedi')
  expect(screen.queryByText('Dosya bulunamadı')).toBeNull()
})

test('an amount in lira is emptied for a case type in euro, and comes back with a type in lira', async () => {
  const { service, restaurant } = openCase()
  // The currency is given as a sign here and not as a code. It still has to count as lira, for
  // which the label of the amount names no currency.
  caseTypes(restaurant).getBy({ name: 'Tapu Danışmanlığı' }).currency = '₺'
  const { user } = await openScreen('/consulting/leads', { service })
  const row = within(await screen.findByRole('row', { name: /^Lara Nalbant.*12\.500/ }))
  // A colleague has just corrected the estimate.
  Object.assign(leads(restaurant).getBy({ fullName: 'Lara Nalbant' }), {
    estimatedValue: 13_000,
  })
  await user.click(row.getByRole('button', { name: 'Dosyaya Dönüştür' }))
  // The row on the page showed 12.500, so the dialog must have read the lead again when it opened.
  expect(await screen.findByLabelText('Anlaşma Bedeli')).toHaveProperty('value', '13.000')
  await choose(user, /^Dosya Tipi/, /^Yurt Dışı Dil Okulu/)
  expect(await screen.findByLabelText('Anlaşma Bedeli (EUR)')).toHaveProperty('value', '')
  await choose(user, /^Dosya Tipi/, /^Tapu Danışmanlığı/)
  expect(await screen.findByLabelText('Anlaşma Bedeli')).toHaveProperty('value', '13.000')
  await choose(user, /^Dosya Tipi/, /^Yurt Dışı Dil Okulu/)
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Dosyaya Dönüştür' }))
  await screen.findByText(/^Dosya açıldı/)
  // The amount was empty when the form was sent, so 850 doesn't come from the lead. An estimate of
  // 13,000 lira must not turn into a fee of 13,000 euro.
  expect(cases(restaurant).all.at(-1)).toMatchObject({ agreedFee: 850, currency: 'EUR' })
})

test('a fee that was typed before the case type stays when a type in euro is chosen', async () => {
  const { service, restaurant } = openCase()
  const { user } = await openScreen('/consulting/cases', { service })
  await user.click(await button('Yeni Dosya'))
  await choose(user, /^Müşteri/, /^Arda Bilgin/)
  await user.type(screen.getByLabelText(/^Dosya Başlığı/), 'Malta')
  await user.type(screen.getByLabelText('Anlaşma Bedeli'), '1500')
  // The 1500 was typed before any type was chosen, so unlike an estimate in lira it isn't tied to
  // a currency. Choosing a type in euro must leave it alone.
  await choose(user, /^Dosya Tipi.*Tip seçin/, /^Yurt Dışı Dil Okulu/)
  await user.click(await button('Dosyayı Aç'))
  await screen.findByText('Dosya oluşturuldu')
  expect(cases(restaurant).all.at(-1)).toMatchObject({ agreedFee: 1500, currency: 'EUR' })
})

test.each([
  [15_000, '13.500,00 ₺', ''],
  [16_000, '14.500,00 ₺', '1.000'],
])('a second payment plan covers the part that the first one leaves of a fee of %i', async (agreedFee, net, asked) => {
  const { service, row, path } = openCase()
  // The demo case has a discount of 1,500 and installments of 13,500. A fee of 15,000 leaves
  // 13,500 net, which the first plan covers, so no amount is proposed. A fee of 16,000 leaves
  // 14,500 net, and 14,500 - 13,500 = 1,000 is proposed.
  row.agreedFee = agreedFee
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Ödeme' }))
  await user.click(await button('Ödeme Planı Oluştur'))
  await screen.findByText(`Net bedel ${net}, taksitlerde 13.500,00 ₺`)
  expect(screen.getByLabelText(/^Toplam Tutar/)).toHaveProperty('value', asked)
})

test('a discount after the payment plan counts when an installment is collected', async () => {
  const { service, row, path } = openCase()
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Ödeme' }))
  const [collect] = await screen.findAllByRole('button', { name: 'Tahsilat' })
  expect(screen.queryByText(/^Taksitler net bedeli/)).toBeNull()
  // The installments add up to 13,500, so an excess of 9,250 means that the net fee has dropped to
  // 4,250. The page doesn't know of the discount yet and learns of it when the collection is
  // opened.
  row.discountAmount = 10_750
  await user.click(collect ?? document.body)
  await screen.findByText('Taksitler net bedeli 9.250,00 ₺ aşıyor.')
  const amount = await screen.findByLabelText(/^Tutar/)
  // The installment itself is 1,250, but only 1,000 of the case remains to be paid, so the smaller
  // amount is proposed.
  expect(amount).toHaveProperty('value', '1.000')
  await user.clear(amount)
  await user.type(amount, '1250')
  // Typing the full 1,250 is possible, but the user is told first that it exceeds the remaining
  // 1,000.
  await user.click(await button('Tahsil Et'))
  await screen.findByText(/^Dosyanın kalanı 1\.000,00 ₺, girilen 1\.250,00 ₺\./)
})

test('without a fee, an installment is collected in full and unasked', async () => {
  const { service, row, path } = openCase()
  // A fee of 0 means that none was agreed, not that everything is paid. There is nothing to
  // compare the installment with, so neither a warning nor a limit may appear.
  row.agreedFee = 0
  const { user } = await openScreen(path, { service })
  await user.click(await screen.findByRole('tab', { name: 'Ödeme' }))
  const [collect] = await screen.findAllByRole('button', { name: 'Tahsilat' })
  expect(screen.queryByText(/^Taksitler net bedeli/)).toBeNull()
  await user.click(collect ?? document.body)
  expect(await screen.findByLabelText(/^Tutar/)).toHaveProperty('value', '1.250')
  await user.click(await button('Tahsil Et'))
  await screen.findByText('Tahsilat kaydedildi')
})

test('a meeting that a colleague has moved isn’t marked as missed', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const meeting = meetings(restaurant).getBy({ status: ConsultingAppointmentStatus.Planned })
  const { user } = await openScreen('/consulting/appointments', { service })
  await user.click(await screen.findByRole('tab', { name: 'Liste' }))
  const status = await screen.findByRole('combobox', { name: `${meeting.title}: durum` })
  // The list still shows the earlier time, and the user's "Gelmedi" is about that one. A meeting
  // that now lies in the future can't have been missed.
  meeting.startTime = '2099-01-01T12:00:00Z'
  await user.selectOptions(status, 'Gelmedi')
  await seeChangedFigures()
  expect(meeting.status).toBe(ConsultingAppointmentStatus.Planned)
})

test('a meeting about a case is with its customer, also if the customer is found later than the case', async () => {
  const { user, service } = await openScreen('/consulting/appointments')
  await user.click(await button('Yeni Randevu'))
  // Nothing releases this request, so the customers that are asked for first stay unanswered.
  service.next.hold('/customers')
  await user.click(await button(/^Müşteri/))
  // The first Enter is pressed without waiting for the customer to be found. Tab and Enter go
  // straight on to the choice of the case, which can so be made before the customer is known.
  await user.keyboard('Arda Bilgin{Enter}{Tab}{Enter}')
  await screen.findByRole('option', { name: /Balayı vizesi/ })
  await user.keyboard('Balayı{Enter}')
  await button(/^Müşteri.*Arda Bilgin/)
  // A customer that arrives late could clear the case, as a change of customer might. The pause
  // gives such an effect time to show before the case is checked again.
  await wait(100)
  await button(/^Dosya.*Balayı vizesi/)
})

test('a meeting that a colleague has moved isn’t stretched by a new end', async () => {
  const service = createService({ log: () => {} })
  const meeting = meetings(service.demo.restaurant).getBy({ status: ConsultingAppointmentStatus.Planned })
  Object.assign(meeting, { startTime: '2026-06-01T11:00:00Z', endTime: '2026-06-01T12:00:00Z', staffId: null })
  const { user } = await openScreen('/consulting/appointments', { service })
  await user.click(await screen.findByRole('tab', { name: 'Liste' }))
  const row = within(await screen.findByRole('row', { name: new RegExp(`^${meeting.title}`) }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  // Control and A select the old text, so the new end replaces it instead of being appended.
  await user.type(await screen.findByLabelText(/^Bitiş/), '{Control>}a{/Control}01.06.2026 15:30{Tab}')
  // The colleague moves the meeting to 06:00 until 07:00 UTC. The typed end of 15:30 is 12:30 UTC
  // at UTC+3, so storing it alone would stretch the meeting to six and a half hours.
  Object.assign(meeting, { startTime: '2026-06-01T06:00:00Z', endTime: '2026-06-01T07:00:00Z' })
  await user.click(await button('Kaydet'))
  await seeChangedFigures()
  expect(meeting.endTime).toBe('2026-06-01T07:00:00Z')
})
