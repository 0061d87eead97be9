/*
 * Describes promissory notes to the common papers screen, with the same members that cheques fill
 * in but other fields, statuses and calls. Rows from the API become `Paper` objects with drawer
 * and beneficiary as their names, and the values of the forms are cut down to what a note has.
 * Notes are loaded in one go, so this kind turns the pager off and sends no page numbers.
 */
import { promissoryNotesApi } from '@/services/api/papers'
import { PaperDirection, PROMISSORY_NOTE_STATUS_LABELS, PromissoryNoteStatus } from '@/services/enums/finance'
import { toSelectOptions } from '@/services/enums/options'
import { commonFields, endorsementOf, mapItems, moneyOf, NO_NAME, newPaper, noteOf, type PaperKind } from './paperKind'

const { Received, Given } = PaperDirection

export const PROMISSORY_NOTES: PaperKind = {
  key: 'promissoryNotes',
  texts: {
    title: 'Senet Yönetimi',
    subtitle: 'Alınan ve verilen senetleri yönetin',
    take: 'Senet Al',
    give: 'Senet Ver',
    totalAmount: 'Toplam Senet Tutarı',
    totalCount: 'Toplam Senet Sayısı',
    unit: 'Senet',
    number: 'Senet No',
    names: 'Borçlu / Alacaklı',
    search: 'Senet no, borçlu ara...',
    empty: 'Henüz senet kaydı bulunmuyor',
    actions: 'Senet İşlemleri',
    noAction: 'Bu senet için işlem yapılamaz.',
  },
  statusOptions: toSelectOptions(PROMISSORY_NOTE_STATUS_LABELS),
  statuses: {
    [PromissoryNoteStatus.Portfolio]: ['blue', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Portfolio]],
    [PromissoryNoteStatus.Collected]: ['green', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Collected]],
    [PromissoryNoteStatus.Endorsed]: ['orange', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Endorsed]],
    [PromissoryNoteStatus.Protested]: ['red', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Protested]],
    [PromissoryNoteStatus.Paid]: ['teal', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Paid]],
    [PromissoryNoteStatus.Cancelled]: ['gray', PROMISSORY_NOTE_STATUS_LABELS[PromissoryNoteStatus.Cancelled]],
  },
  isPaged: false,
  files: { folder: 'promissory-notes', stopsAtFailure: true },
  nameFields: [
    { name: 'drawerName', label: 'Borçlu (Keşideci)' },
    { name: 'beneficiaryName', label: 'Alacaklı (Lehtar)' },
  ],
  actions: {
    collect: ['Tahsil Et', 'Senet Tahsil Et'],
    endorse: ['Ciro Et', 'Senet Ciro Et'],
    protest: ['Protesto Et', 'Senet Protesto Et'],
    cancel: ['İptal Et', 'Senet İptal'],
    markPaid: ['Ödenmiş Olarak İşaretle', 'Senedi Ödenmiş Olarak İşaretle'],
  },
  // Takes the page and page size out, so that only the search term, direction and status reach the
  // API. This goes with `isPaged: false`: paging would need both changed.
  load: async ({ page: _page, pageSize: _size, ...find }) =>
    mapItems(await promissoryNotesApi.getAll(find), note => ({
      ...commonFields(note),
      number: note.noteNo,
      names: [note.drawerName || NO_NAME, note.beneficiaryName || NO_NAME],
    })),
  loadMaturing: promissoryNotesApi.getMaturing,
  // A note can be acted on only in the portfolio. From there a received one has four actions and a
  // given one two; a collected note, for example, gets an empty list in either direction.
  actionsFor({ direction, status }) {
    if (status !== PromissoryNoteStatus.Portfolio) return []
    return direction === Given ? ['markPaid', 'cancel'] : ['collect', 'endorse', 'protest', 'cancel']
  },
  tellsNoAction: () => true,
  // Uses just the first name, the drawer. `load` has already replaced an empty one, so the text is
  // then "Borçlu: -".
  describe: ({ names: [drawer] }) => `Borçlu: ${drawer}`,
  // Bank and branch are in the form values but aren't passed on, as a note has neither. The
  // beneficiary is added here because `newPaper` leaves it out.
  create(direction, values, attachments, key) {
    const { number: noteNo, beneficiaryName } = values
    const note = { ...newPaper(direction, values, attachments), noteNo, beneficiaryName }
    return direction === Received ? promissoryNotesApi.receive(note, key) : promissoryNotesApi.give(note, key)
  },
  // Collecting and paying send a date with the chosen cash register or bank account, where an
  // empty choice goes out as undefined. Cancelling and protesting send only the notes.
  act(action, id, values, key) {
    const { collectionDate, paymentDate } = values
    switch (action) {
      case 'collect':
        return promissoryNotesApi.collect(id, { collectionDate, ...moneyOf(values) }, key)
      case 'markPaid':
        return promissoryNotesApi.markPaid(id, { paymentDate, ...moneyOf(values) }, key)
      case 'endorse':
        return promissoryNotesApi.endorse(id, endorsementOf(values), key)
      case 'cancel':
        return promissoryNotesApi.cancel(id, noteOf(values), key)
      default:
        // Meant for `protest`. `deposit` and `return` would end here as well, but `actionsFor`
        // offers neither for a note.
        return promissoryNotesApi.protest(id, noteOf(values), key)
    }
  },
}
