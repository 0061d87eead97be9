/*
 * Seeds the money side of the demo: credit cards, cheques and promissory notes, transfers between
 * cash registers and bank accounts, and expense receipts with staff account entries. Cards, papers
 * and transfers belong to the restaurant, while receipts and staff entries are made for the salon
 * too. Records are mostly entered through the features' own functions and then moved on to a later
 * state, so that a step has an existing record to work on. Banks, accounts, registers, customers
 * and staff must already exist, since they are picked by their position in the tables.
 */
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { PaperDirection, StaffAccountTransactionType as StaffType } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { dayIn, daysAgo } from '../days'
import { feature } from '../feature'
import { postEntry } from '../features/customers/customerAccounts'
import { customers } from '../features/customers/customers'
import { creditCards, spend } from '../features/finance/creditCards'
import { approve, expenseReceipts } from '../features/finance/expenseReceipts'
import { bankAccounts, banks, cashRegisters, openWith, readHolder } from '../features/finance/moneyHolders'
import { enterPaper, papers, takeStep } from '../features/finance/papers'
import { postStaffEntry } from '../features/finance/staffAccounts'
import { transfer } from '../features/finance/transfers'
import { addDrawing, addFile } from '../features/shell/files'
import { staff } from '../features/staff/staff'
import { DEMO_SUPPLIER_IDS } from '../features/suppliers/suppliers'
import { Fields } from '../fields'
import { pdfBytes } from '../officeFiles'
import { fullName, type Tenant } from '../people'
import type { Demo } from './businesses'
// Imported first: seeds the purchases and sales that are paid here.
import './trade'

/** Three cards, used to 40, 75 and 95 percent of their limits, and a cancelled one. */
function seedCards(tenant: Tenant) {
  // With fewer than two banks, the cards concerned are simply added without a bankId.
  const [first, second] = banks(tenant).all
  // The debt is entered as an opening balance dated 60 days ago, before the purchases made below.
  const card = (name: string, limit: number, debt: number, details = {}) => {
    const { id } = creditCards(tenant).add({ name, creditLimit: limit, cardHolder: 'Selin Aydın', ...details })
    openWith(tenant, id, debt, daysAgo(60))
    return id
  }
  const days = { cutOffDay: 5, dueDay: 15 }
  // Opens with 18,000 of 60,000, which is 30 percent. The two purchases below add 1,500 and 4,500,
  // and 24,000 of 60,000 gives the 40 percent.
  const main = card('İşletme Kartı', 60_000, 18_000, { ...days, bankId: first?.id, lastFourDigits: '4417' })
  card('Tedarik Kartı', 40_000, 30_000, { cutOffDay: 12, dueDay: 22, bankId: second?.id, lastFourDigits: '0936' })
  // The due day is lower than the cut-off day, so payment falls in the month after the cut-off.
  card('Yakıt Kartı', 10_000, 9_500, { cutOffDay: 28, dueDay: 8 })
  card('Eski Kart', 15_000, 0, { ...days, isActive: false })
  spend(tenant, main, { amount: 1_500, transactionDate: dayIn(-9), merchantName: 'Kadıköy Hırdavat' })
  const oven = { description: 'Mikrodalga fırın', merchantName: 'Beyaz Eşya Dünyası', installmentCount: 3 }
  spend(tenant, main, { amount: 4_500, transactionDate: dayIn(-4), ...oven })
}

/** Cheques and promissory notes in every state, with every kind of due date that the list marks. */
function seedPapers({ service, restaurant }: Demo) {
  const { Received, Given } = PaperDirection
  // At most three customers take turns as drawers. If the list is shorter than 26, the remainder
  // below is NaN, no customer is found, and papers are entered without one and without a charge.
  const buyers = customers(restaurant).all.slice(25, 28)
  // One counter runs through cheques and notes, so no two papers share a number.
  let number = 40_117
  const issued = { issueDate: dayIn(-20) }
  // Gives each step a collection and a payment date of two days ago. The body is spread last, so
  // it can add fields or replace these dates.
  const step = (...[paper, name, body]: [ReturnType<typeof enterPaper>, Parameters<typeof takeStep>[2], object?]) =>
    takeStep(restaurant, paper, name, new Fields({ collectionDate: dayIn(-2), paymentDate: dayIn(-2), ...body }))
  // Enters one paper, due the given number of days from today. The details are spread last and can
  // replace the direction, the customer or the drawer.
  const receive = (kind: 'cheque' | 'note', dueIn: number, amount: number, details = {}) => {
    // Read before the counter goes up in the next line, so 40117 % 3 = 1 picks the second customer
    // for the first paper.
    const customer = buyers[number % buyers.length]
    const no = String(number++)
    const own =
      kind === 'cheque'
        ? { checkNo: no, bankName: 'Çınar Bankası' }
        : { noteNo: `S-${no}`, beneficiaryName: 'Ihlamur Lokantası' }
    const drawerName = customer ? fullName(customer) : ''
    const party = { customerId: customer?.id, drawerName }
    // A paper from a customer settles a debt, so the same amount is charged first, dated a day
    // before the issue date. The test is for the supplierId key: papers handed to a supplier carry
    // it and must not put a debt on the customer whose turn it happens to be.
    if (customer && !('supplierId' in details))
      postEntry(restaurant, customer.id, {
        type: CustomerAccountEntryType.Charge,
        amount,
        description: 'Toplu yemek siparişi',
        transactionDate: dayIn(-21),
      })
    return enterPaper(restaurant, { ...issued, ...own, kind, ...party, amount, dueDate: dayIn(dueIn), ...details })
  }
  // Reuses the same numbering and fields for a paper that the restaurant issues itself. The null
  // customerId replaces the customer that was picked by turn.
  const give = (kind: 'cheque' | 'note', dueIn: number, amount: number) =>
    receive(kind, dueIn, amount, {
      direction: Given,
      customerId: null,
      supplierId: DEMO_SUPPLIER_IDS.wholesale,
      drawerName: 'Ihlamur Lokantası',
    })
  const [account] = bankAccounts(restaurant).all
  // Enters 11 papers of each kind. The first four stay untouched and are due in 40 days, in 5
  // days, today and 3 days ago.
  for (const kind of ['cheque', 'note'] as const) {
    for (const [dueIn, amount] of [
      [40, 8_250],
      [5, 3_400.5],
      [0, 1_975],
      [-3, 2_600],
    ] as const)
      receive(kind, dueIn, amount, { direction: Received })
    step(receive(kind, -6, 4_100), 'collect')
    // The endorsement passes the customer's paper on to a supplier, so this step needs the
    // supplier and its own date.
    step(receive(kind, 12, 1_850), 'endorse', {
      endorsedTo: 'Yayla Köy Ürünleri',
      endorsementDate: dayIn(-5),
      supplierId: DEMO_SUPPLIER_IDS.farm,
    })
    // The final step depends on the kind: an unpaid cheque is returned, while an unpaid note is
    // protested.
    step(receive(kind, -12, 950), kind === 'cheque' ? 'return' : 'protest', { notes: 'Hesapta karşılığı yok' })
    step(receive(kind, 18, 700), 'cancel', { notes: 'Nakit ödendi' })
    give(kind, 6, 2_750)
    give(kind, 21, 5_300)
    step(give(kind, -2, 1_640), 'mark-paid', { bankAccountId: account?.id })
  }
  step(receive('cheque', 9, 6_200), 'deposit-to-bank', { bankAccountId: account?.id })
  // The drawing below has the amount 8.250,00 written into it, whereas the number is read from the
  // paper. The first row must therefore be the first cheque entered above, for 8,250.
  const [photographed] = papers(restaurant).all
  if (!photographed) return
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 150"><rect width="320" height="150" fill="#eef4e8"/><text x="16" y="34" font-size="18">Çınar Bankası</text><text x="16" y="80" font-size="24">#8.250,00#</text><text x="16" y="124" font-size="14">${photographed.checkNo}</text></svg>`
  const picture = addDrawing(service, restaurant, 'checks/on-yuz', svg)
  // The full object name is built here with the tenant's schema name in front, because addFile is
  // given no tenant, unlike addDrawing.
  const slip = `${restaurant.schemaName}/checks/teslim-tutanagi.pdf`
  addFile(service, slip, 'application/pdf', pdfBytes(['Çek Teslim Tutanağı', photographed.checkNo]))
  // The attachments are kept as JSON text that holds a list of object names.
  photographed.attachments = JSON.stringify([picture, slip])
}

function seedTransfers(tenant: Tenant) {
  // Each row becomes an object with just its id under the key that tells a register from a bank
  // account, the form in which both ends of a transfer are given.
  const [till, shop] = cashRegisters(tenant).all.map(({ id }) => ({ cashRegisterId: id }))
  const [main, pos] = bankAccounts(tenant).all.map(({ id }) => ({ bankAccountId: id }))
  // The transfers need two registers and two accounts; if one is missing, none is made.
  if (!till || !shop || !main || !pos) return
  // Together the four transfers add 5,000 + 12,000 - 600 = 16,400 to the main account and take
  // 5,250 out of the till.
  transfer(tenant, { from: till, to: main, amount: 5_000, transferDate: dayIn(-8), description: 'Hafta sonu hasılatı' })
  transfer(tenant, { from: pos, to: main, amount: 12_000, transferDate: dayIn(-6) })
  transfer(tenant, { from: main, to: shop, amount: 600, transferDate: dayIn(-3), description: 'Bozuk para' })
  transfer(tenant, { from: till, to: shop, amount: 250, transferDate: dayIn(-1) })
}

interface DemoReceipt {
  daysBack: number
  expenseType: string
  title: string
  amount: number
  paymentMethod?: PaymentMethod
  /**
   * When absent, the receipt stays in the state in which it was added.
   */
  becomes?: 'approved' | 'rejected'
}

const { Cash, CreditCard, DebitCard, BankTransfer, StaffAccount } = PaymentMethod
/**
 * The same list is used for both businesses. Receipts without a payment method count as cash.
 */
const RECEIPTS: DemoReceipt[] = [
  {
    daysBack: 14,
    expenseType: 'Fatura',
    title: 'İnternet faturası',
    amount: 689.9,
    paymentMethod: BankTransfer,
    becomes: 'approved',
  },
  {
    daysBack: 11,
    expenseType: 'Malzeme',
    title: 'Paket servis kapları',
    amount: 1_240,
    paymentMethod: CreditCard,
    becomes: 'approved',
  },
  {
    daysBack: 7,
    expenseType: 'Ulaşım',
    title: 'Hal dönüşü taksi',
    amount: 420,
    paymentMethod: StaffAccount,
    becomes: 'approved',
  },
  { daysBack: 5, expenseType: 'Çiçek', title: 'Açılış çelengi', amount: 900, becomes: 'rejected' },
  { daysBack: 2, expenseType: 'Bakım', title: 'Kahve makinesi bakımı', amount: 1_750.5, paymentMethod: DebitCard },
  { daysBack: 1, expenseType: 'Ofis', title: 'Yazıcı rulosu', amount: 185 },
]

function seedReceipts({ restaurant, salon, people }: Demo) {
  for (const [tenant, owner] of [
    [restaurant, people.owner],
    [salon, people.salonOwner],
  ] as const) {
    const [member] = staff(tenant).all
    const bankAccountId = bankAccounts(tenant).all[0]?.id
    // Taking daysBack and becomes out here keeps them from being stored with the receipt, as the
    // remaining fields are spread into the row.
    for (const { daysBack, becomes, paymentMethod = Cash, ...receipt } of RECEIPTS) {
      // Card payments and transfers name a bank account, cash names none. A receipt paid through
      // the staff account names the staff member as payer and creator; the others are created by
      // the owner.
      const added = expenseReceipts(tenant).add({
        ...receipt,
        paymentMethod,
        expenseDate: dayIn(-daysBack),
        bankAccountId: paymentMethod === Cash || paymentMethod === StaffAccount ? null : bankAccountId,
        paidByStaffId: paymentMethod === StaffAccount ? member?.id : null,
        userId: member?.userId,
        createdByUserId: paymentMethod === StaffAccount ? member?.userId : owner.id,
        createdAt: daysAgo(daysBack),
      })
      // Approval goes through the feature's own function, while a rejection is written straight to
      // the row with its reason.
      if (becomes === 'approved') approve(tenant, added)
      if (becomes === 'rejected') Object.assign(added, { status: 2, rejectionReason: 'Fişi okunmuyor' })
    }
    // Without staff the receipts above remain, but there is no account to post the two entries to.
    if (!member) continue
    // Both ids are null, so the amount is read without a chosen register or bank account. Only the
    // advance carries such a part; the bonus is posted without one.
    const cash = (amount: number) => readHolder(tenant, { amount, cashRegisterId: null, bankAccountId: null })
    postStaffEntry(tenant, member.id, {
      type: StaffType.Bonus,
      amount: 1_000,
      date: dayIn(-9),
      description: 'Yoğun hafta',
    })
    postStaffEntry(tenant, member.id, { type: StaffType.Advance, amount: 2_000, date: dayIn(-4), part: cash(2_000) })
  }
}

feature({
  seed(demo) {
    seedCards(demo.restaurant)
    seedPapers(demo)
    seedTransfers(demo.restaurant)
    seedReceipts(demo)
  },
})
