import type { AxiosResponse } from 'axios'
import type { Product } from '@/services/api/products'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'

/** A client of the server that returns refusals in place of throwing them. */
export interface Api {
  get: (path: string) => Promise<AxiosResponse>
  post: (path: string, body: object) => Promise<AxiosResponse>
  put: (path: string, body: object) => Promise<AxiosResponse>
}

/** The server refused a request, which must not have changed anything. */
export class Refused extends Error {}

async function answerOf(request: Promise<AxiosResponse>) {
  const { status, data } = await request
  if (status >= 500) throw new Error(data.error)
  if (status >= 400) throw new Refused(data.error)
  return data.value ?? data
}

export const connect = (api: Api) => ({
  get: (path: string) => answerOf(api.get(path)),
  post: (path: string, body: object = {}) => answerOf(api.post(path, body)),
  put: (path: string, body: object) => answerOf(api.put(path, body)),
  async list<Row>(path: string): Promise<Row[]> {
    const answer = await answerOf(api.get(path))
    return answer.items ?? answer
  },
})
type Server = ReturnType<typeof connect>

const ACCOUNTS = {
  register: '/cash-registers',
  bank: '/bank-accounts',
  customer: '/customers',
  supplier: '/suppliers',
}

export interface Account {
  kind: keyof typeof ACCOUNTS
  id: string
  name: string
  balance: number
}

type AccountRow = Account & Partial<Record<'fullName' | 'bankName' | 'accountName', string>>

export const accountsOf = async (server: Server, kind: Account['kind']): Promise<Account[]> =>
  (await server.list<AccountRow>(ACCOUNTS[kind])).map(({ id, balance, name, fullName, bankName, accountName }) => ({
    kind,
    id,
    balance,
    name: fullName ?? name ?? `${bankName} - ${accountName}`,
  }))

/** Names of two figures: the till's takings in the day-end report, and the sum of the income list. */
export const [TAKINGS, INCOME] = ['takings', 'income']

/**
 * All figures by their names, in lira or in the unit of a product. The takings in the day-end report count from `since`
 * on.
 */
export async function readBooks(server: Server, since: Date) {
  const accounts = await Promise.all(
    (['register', 'bank', 'customer', 'supplier'] as const).map(kind => accountsOf(server, kind)),
  )
  const products = await server.list<Product>('/products')
  const days = `startDate=${toLocalIsoDate(since)}&endDate=${toLocalIsoDate(addLocalDays(since, 1))}`
  return new Map<string, number>([
    ...accounts.flat().map(({ name, balance }) => [name, balance] as const),
    ...products.map(({ name, currentStock }) => [name, currentStock] as const),
    [TAKINGS, (await server.get(`/pos/report?${days}`)).totals.netRevenue],
    [INCOME, (await server.get('/transactions/report')).netProfit],
  ])
}
