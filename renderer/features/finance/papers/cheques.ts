/*
 * Describes cheques to the common papers screen: texts, statuses, form fields, allowed actions and
 * the calls behind them. Loaded rows are turned into the common `Paper` form, and form values go
 * the other way, into the fields that the cheque API takes. `actionsFor` decides what a user may
 * do with a cheque, and `act` then sends the chosen action.
 */
import { chequesApi } from '@/services/api/papers'
import { CHEQUE_STATUS_LABELS, ChequeStatus, PaperDirection } from '@/services/enums/finance'
import { toSelectOptions } from '@/services/enums/options'
import { commonFields, endorsementOf, mapItems, moneyOf, NO_NAME, newPaper, noteOf, type PaperKind } from './paperKind'

const { Received, Given } = PaperDirection

export const CHEQUES: PaperKind = {
  key: 'checks',
  texts: {
    title: 'Çek Yönetimi',
    subtitle: 'Alınan ve verilen çekleri yönetin',
    take: 'Çek Al',
    give: 'Çek Ver',
    totalAmount: 'Toplam Çek Tutarı',
    totalCount: 'Toplam Çek Sayısı',
    unit: 'Çek',
    number: 'Çek No',
    names: 'Banka / Keşideci',
    search: 'Çek no, keşideci ara...',
    empty: 'Henüz çek kaydı bulunmuyor',
    actions: 'Çek İşlemleri',
    noAction: 'Bu çek için işlem yapılamaz.',
  },
  statusOptions: toSelectOptions(CHEQUE_STATUS_LABELS),
  statuses: {
    [ChequeStatus.Portfolio]: ['blue', CHEQUE_STATUS_LABELS[ChequeStatus.Portfolio]],
    [ChequeStatus.InBank]: ['purple', CHEQUE_STATUS_LABELS[ChequeStatus.InBank]],
    [ChequeStatus.Collected]: ['green', CHEQUE_STATUS_LABELS[ChequeStatus.Collected]],
    [ChequeStatus.Endorsed]: ['orange', CHEQUE_STATUS_LABELS[ChequeStatus.Endorsed]],
    [ChequeStatus.Returned]: ['red', CHEQUE_STATUS_LABELS[ChequeStatus.Returned]],
    [ChequeStatus.Paid]: ['teal', CHEQUE_STATUS_LABELS[ChequeStatus.Paid]],
    [ChequeStatus.Cancelled]: ['gray', CHEQUE_STATUS_LABELS[ChequeStatus.Cancelled]],
  },
  isPaged: true,
  files: { folder: 'checks' },
  nameFields: [
    { name: 'bankName', label: 'Banka' },
    { name: 'branchName', label: 'Şube' },
    { name: 'drawerName', label: 'Keşideci' },
  ],
  actions: {
    collect: ['Tahsil Et', 'Çek Tahsil Et'],
    deposit: ['Bankaya Yatır', 'Bankaya Yatır'],
    endorse: ['Ciro Et', 'Çek Ciro Et'],
    return: ['Karşılıksız', 'Karşılıksız Çek'],
    cancel: ['İptal Et', 'Çek İptal'],
    markPaid: ['Ödenmiş Olarak İşaretle', 'Çeki Ödenmiş Olarak İşaretle'],
  },
  // The search goes to the API whole, page and page size included, as cheques are paged. An empty
  // bank or drawer becomes a dash, so `names` has two texts to show.
  load: async find =>
    mapItems(await chequesApi.getAll(find), cheque => ({
      ...commonFields(cheque),
      number: cheque.checkNo,
      names: [cheque.bankName || NO_NAME, cheque.drawerName || NO_NAME],
    })),
  loadMaturing: chequesApi.getMaturing,
  // Depends on direction first, then status. A received cheque in the portfolio has five actions;
  // once it is in the bank, only `collect` and `return` are left. A given cheque can be acted on
  // only in the portfolio.
  actionsFor({ direction, status }) {
    if (direction === Given) return status === ChequeStatus.Portfolio ? ['markPaid', 'cancel'] : []
    if (status === ChequeStatus.Portfolio) return ['collect', 'deposit', 'endorse', 'return', 'cancel']
    return status === ChequeStatus.InBank ? ['collect', 'return'] : []
  },
  // Matters only for a given cheque in the bank, which has no actions and gets no message. A
  // received one there still has actions.
  tellsNoAction: ({ status }) => status !== ChequeStatus.InBank,
  describe: ({ names }) => names.join(' - '),
  // `newPaper` has already put the party under `customerId` or `supplierId` by direction; the same
  // direction must pick the call here.
  create(direction, values, attachments, key) {
    const { number: checkNo, bankName, branchName } = values
    const cheque = { ...newPaper(direction, values, attachments), checkNo, bankName, branchName }
    return direction === Received ? chequesApi.receive(cheque, key) : chequesApi.give(cheque, key)
  },
  // Each case sends just the values that its action needs from the shared form.
  act(action, id, values, key) {
    const { collectionDate, paymentDate, bankAccountId } = values
    switch (action) {
      case 'collect':
        return chequesApi.collect(id, { collectionDate, ...moneyOf(values) }, key)
      case 'markPaid':
        return chequesApi.markPaid(id, { paymentDate, ...moneyOf(values) }, key)
      case 'deposit':
        return chequesApi.depositToBank(id, { bankAccountId }, key)
      case 'endorse':
        return chequesApi.endorse(id, endorsementOf(values), key)
      case 'cancel':
        return chequesApi.cancel(id, noteOf(values), key)
      default:
        // Meant for `return`. Any action without a case above ends here too, so a new cheque
        // action needs its own case.
        return chequesApi.return(id, noteOf(values), key)
    }
  },
}
