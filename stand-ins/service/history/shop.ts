import type { MenuItem } from '@/services/api/menu'
import type { ServicePackage } from '@/services/api/packages'
import type { Product } from '@/services/api/products'
import type { RestoTable } from '@/services/api/restoTables'
import type { TransactionType } from '@/services/enums/salon'
import { documentAmounts } from '@/utils/lineAmounts'
import { roundMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import { type Api, accountsOf, connect, INCOME, Refused, readBooks } from './books'

/** Changes of the books: the name of each figure, with the amount to add to it. */
export type Notes = [name: string, change: number][]

export const times = (factor: number, notes: Notes): Notes => notes.map(([name, change]) => [name, change * factor])

/** The sum of a cart or document, as the program shows it. */
export const worthOf = (items: Parameters<typeof documentAmounts>[0]) => roundMoney(documentAmounts(items).total)

/** Something sold or bought, which can be returned and cancelled. */
export interface Deal {
  id: string
  /** True for a receipt. False: the amount is on the customer's or supplier's account. */
  isPaid: boolean
  /** Changes of the stock by one piece, under the name of the item. */
  goods: Map<string, Notes>
  /** Each till, bank account, customer or supplier with the amount that it received or owes. */
  paid: Notes
  /** All changes that the deal made. */
  notes: Notes
  /** Changes that each return made, under the return's number. */
  returns: Map<string, Notes>
}

/** A table's bill that isn't paid yet. */
export interface Bill {
  id: string
  tableId: string
  guest?: { id: string; name: string }
  items: { productId: string; name: string; quantity: number; unitPrice: number }[]
  paid: Notes
}

function choicesOf(seed: number) {
  let state = seed * 1_000_003
  const random = (below: number) => {
    state = (state * 48_271) % 2_147_483_647
    return Math.floor((state / 2_147_483_647) * below)
  }
  const pick = <Entry>(entries: readonly Entry[]): Entry => {
    const entry = entries[random(entries.length)]
    if (entry === undefined) throw new Refused('There is nothing to choose from')
    return entry
  }
  /** Lira, to the kuruş. */
  const money = (below: number) => (1 + random(below * 100)) / 100
  return { random, pick, money }
}

/**
 * A shop on the server, with notes of the figures that each till, account, stock and report must show by now. The same
 * seed makes the same choices.
 */
export async function openShop(api: Api, seed: number) {
  const server = connect(api)
  const choices = choicesOf(seed)
  const opened = new Date()
  const books = await readBooks(server, opened)
  const holders = [...(await accountsOf(server, 'register')), ...(await accountsOf(server, 'bank'))]
  const menu = await server.list<MenuItem>('/menu-items')
  const cards = new Set(menu.map(({ productId }) => productId))
  const products = await server.list<Product>('/products')
  const tables = await server.list<RestoTable>('/resto-tables')
  return {
    ...server,
    ...choices,
    customers: (await accountsOf(server, 'customer')).slice(0, 6),
    suppliers: await accountsOf(server, 'supplier'),
    products: products.filter(({ id, isActive }) => isActive && !cards.has(id)),
    dishes: menu.filter(({ isActive, productId, price, isCombo }) => isActive && productId && price && !isCombo),
    packages: await server.list<ServicePackage>('/packages/active'),
    tables: tables.filter(({ status, isActive }) => isActive && status === 0),
    categories: await server.list<{ id: string; type: TransactionType }>('/transactions/categories'),
    deals: [] as Deal[],
    bills: [] as Bill[],

    /** A random till or bank account, with the fields that name it in a request. */
    holder() {
      const { kind, id, name } = choices.pick(holders)
      const method = kind === 'register' ? 1 : 2 + choices.random(3)
      const place = kind === 'register' ? { cashRegisterId: id } : { bankAccountId: id }
      return { name, payment: { paymentMethod: method, method, ...place } }
    },

    /** Whether the name is that of a customer or supplier, who owes money in place of receiving it. */
    isOwing: (name: string) => !holders.some(holder => holder.name === name),

    /** Money that comes to a till or bank account is income, too. */
    moneyOn(name: string, amount: number): Notes {
      const notes: Notes = [[name, amount]]
      return this.isOwing(name) ? notes : [...notes, [INCOME, amount]]
    },

    note(notes: Notes) {
      for (const [name, change] of notes) books.set(name, (books.get(name) ?? 0) + change)
    },

    /** Figures of the server's books that differ from the notes. */
    async faults() {
      const shown = await readBooks(server, opened)
      return [...books].flatMap(([name, noted]) => {
        const [is, should] = [shown.get(name) ?? 0, roundTo(noted, 3)]
        return roundTo(is - should, 3) === 0 ? [] : `${name}: ${is} instead of ${should}`
      })
    },
  }
}
export type Shop = Awaited<ReturnType<typeof openShop>>
