/*
 * Takes payments for part of what a restaurant table owes, through two routes: one splits the
 * whole table's bill, the other settles one guest's lines on one check. Both first turn the
 * request into shares, which are line ids with a quantity and an amount, and then pass them to
 * collect, which records the money and may close the check. For a table, the shares come from
 * chosen items, from a fixed amount or from a percentage. The open state of a check is read again
 * after collect, so the answers tell what the payment has changed.
 */
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, post } from '../../feature'
import type { Fields } from '../../fields'
import { conflict, Refusal } from '../../refusal'
import { type Check, dueOf, isOpen, openChecksOf } from '../restaurant/checks'
import { restoTables, tableCustomers } from '../restaurant/restoTables'
import { amountOfShares, collect, payableCheck, shareOf, sharesFor, unpaidShares } from './tillPayments'

/** Pays a part of a table's bill. The oldest checks are paid and closed first. */
function splitPayment({ tenant, user, body }: Call, tableId: string) {
  if (!restoTables(tenant).find(tableId)) throw new Refusal(404, 'Masa bulunamadı.', 'TABLE_NOT_FOUND')
  const open = openChecksOf(tenant, tableId)
  if (open.length === 0) throw conflict('Masada açık adisyon yok.', 'NO_OPEN_DOCUMENTS')
  // A splitMode other than 'items' goes to spreadShares, where wantedAmount tells 'amount' apart
  // and reads the rest as a percentage.
  const shares = body.text('splitMode') === 'items' ? chosenShares(open, body) : spreadShares(open, body)
  const payerName = body.text('payerName', '')
  // The shares of all checks are worked out before the first collect, because collect adds
  // payments and so changes what is due. The map keeps the order of the open checks, so they are
  // also paid in that order.
  const docs = [...shares]
    .filter(([, { amount }]) => amount > 0)
    .map(([check, { amount, lines }]) => {
      collect(tenant, check, { till: body, amount, lines, payerName, staffId: user.staffId })
      return { orderId: check.id, paidAmount: amount, isPaid: !isOpen(check) }
    })
  if (docs.length === 0) throw conflict('Ödenecek kalem yok.', 'NOTHING_TO_SETTLE')
  return { docs, fullyPaid: openChecksOf(tenant, tableId).length === 0 }
}

type Shares = Map<Check, { amount: number; lines: ReturnType<typeof unpaidShares> }>

function chosenShares(open: Check[], body: Fields): Shares {
  // If a line id is sent twice, the later quantity replaces the earlier one.
  const wanted = new Map(
    body.items('items').map(item => [item.text('stockDocumentLineId'), item.number('quantity')] as const),
  )
  const known = new Set(open.flatMap(({ lines }) => lines.map(({ id }) => id)))
  // One foreign id refuses the whole request. A line that is already paid still counts as known
  // and simply yields no share below.
  if ([...wanted.keys()].some(id => !known.has(id))) throw conflict('Ürün bu masaya ait değil.', 'LINE_NOT_ON_TABLE')
  return new Map(
    open.map(check => {
      const lines = unpaidShares(check).flatMap(({ stockDocumentLineId, quantity }) => {
        const line = check.lines.find(({ id }) => id === stockDocumentLineId)
        // With 3 unpaid pieces and 5 wanted, 3 are paid. A line that was not sent counts as 0 and
        // is dropped.
        const paid = Math.min(quantity, wanted.get(stockDocumentLineId) ?? 0)
        return line && paid > 0 ? shareOf(line, paid) : []
      })
      return [check, { lines, amount: lines.length > 0 ? amountOfShares(check, lines) : 0 }]
    }),
  )
}

function spreadShares(open: Check[], body: Fields): Shares {
  const remaining = sumMoney(open.map(dueOf))
  let left = wantedAmount(body, remaining)
  return new Map(
    open.map(check => {
      // With dues of 100 and 50 and 120 to pay, the first check takes 100 and the second 20. Once
      // nothing is left, later checks get 0 and splitPayment filters them out.
      const amount = Math.min(left, dueOf(check))
      left = sumMoney([left, -amount])
      return [check, { amount, lines: sharesFor(check, amount) }]
    }),
  )
}

function wantedAmount(body: Fields, remaining: number) {
  if (body.text('splitMode') === 'amount') {
    const amount = body.number('amount')
    // Written as a negation so that NaN is refused too.
    if (!(amount > 0)) throw conflict('Geçersiz tutar.', 'INVALID_AMOUNT')
    // A surplus within 0.01 is tolerated but not collected: 33.335 against 33.33 passes and is cut
    // to 33.33 by the next line.
    if (amount > remaining + 0.01) throw conflict('Tutar kalandan fazla.', 'AMOUNT_EXCEEDS_REMAINING')
    return Math.min(amount, remaining)
  }
  const percentage = body.number('percentage')
  if (!(percentage > 0 && percentage <= 100)) throw conflict('Geçersiz yüzde.', 'INVALID_PERCENTAGE')
  return sumMoney([(remaining * percentage) / 100])
}

/** Pays the items of one guest at the table, partly on the guest's account if wanted. */
function payForCustomer(call: Call, id: string) {
  const { tenant, user, body } = call
  const check = payableCheck(tenant, id)
  const guest = tableCustomers(tenant).find(body.text('restoTableCustomerId'))
  // The guest must sit at the table of this check; a guest of another table is treated as not
  // found.
  if (!guest || guest.restoTableId !== check.restoTableId)
    throw conflict('Katılımcı bulunamadı.', 'PARTICIPANT_NOT_FOUND')
  const [cash, onAccount] = [body.number('cashAmount'), body.number('onAccountAmount')]
  if (onAccount > 0 && !guest.customerId) throw conflict('Misafirin cari hesabı yok.', 'GUEST_NO_ACCOUNT')
  const lines = body.items('lines').flatMap(sent => {
    const line = check.lines.find(row => row.id === sent.text('stockDocumentLineId'))
    // This also catches an unknown line id, because undefined differs from the guest's id, and
    // lines that belong to no guest.
    if (line?.restoTableCustomerId !== guest.id)
      throw conflict('Kalem başka bir katılımcıya ait.', 'LINE_OTHER_PARTICIPANT')
    const unpaid = unpaidShares(check).find(share => share.stockDocumentLineId === line.id)
    const quantity = Math.min(unpaid?.quantity ?? 0, sent.number('quantity'))
    return quantity > 0 ? shareOf(line, quantity) : []
  })
  if (lines.length === 0) throw conflict('Ödenecek kalem yok.', 'NOTHING_TO_SETTLE')
  // Both ways of paying together must match the price exactly: for lines worth 100, 60 in cash
  // needs 40 on the account.
  if (sumMoney([cash, onAccount]) !== amountOfShares(check, lines))
    throw conflict('Tutarlar uyuşmuyor.', 'AMOUNT_MISMATCH')
  // An account amount of 0 may be passed along, since collect skips it.
  collect(tenant, check, {
    till: body,
    amount: cash,
    onAccount: guest.customerId ? { customerId: guest.customerId, amount: onAccount } : undefined,
    lines,
    payerName: guest.name,
    staffId: user.staffId,
  })
  return { orderPaid: !isOpen(check) }
}

feature({
  routes: [post('/pos/orders/:id/pay-customer', payForCustomer), post('/pos/tables/:id/split-pay', splitPayment)],
})
