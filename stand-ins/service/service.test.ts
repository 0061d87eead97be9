import axios, { type AxiosError, type AxiosResponse } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { serviceAdapter } from './axiosAdapter'
import { branches } from './features/branches'
import type { User } from './people'
import { createService, type Service } from './service'

let service: Service
const log = vi.fn()
const client = axios.create({ baseURL: 'http://service.test/api', validateStatus: () => true })

beforeEach(() => {
  log.mockClear()
  service = createService({ log })
  client.defaults.adapter = serviceAdapter(service)
})

async function signIn({ email, password }: User) {
  const { data } = await client.post('/auth/login', { email, password })
  return { Authorization: `Bearer ${data.token}`, refreshToken: data.refreshToken }
}
const outcome = ({ status, data }: AxiosResponse) => [status, data?.errorCode]

test('an expired token is refused, refreshed and good again', async () => {
  const { refreshToken, ...headers } = await signIn(service.demo.people.owner)
  service.sessions.expireAccessTokens()
  expect((await client.get('/branches/my', { headers })).status).toBe(401)

  const { data } = await client.post('/auth/refresh-token', { refreshToken })
  const again = await client.get('/branches/my', { headers: { Authorization: `Bearer ${data.accessToken}` } })
  expect(again.data).toHaveLength(2)
})

test('a write whose answer was lost is carried out once', async () => {
  const headers = { ...(await signIn(service.demo.people.owner)), 'X-Idempotency-Key': 'k1' }
  const send = (name: string) => client.post('/branches', { name }, { headers })

  service.next.drop('/branches')
  const lost: AxiosError = await send('Fenerbahçe').catch(error => error)
  expect([lost.code, lost.response]).toEqual(['ERR_NETWORK', undefined])

  const repeated = await send('Fenerbahçe')
  const stored = branches(service.demo.restaurant).all.filter(({ name }) => name === 'Fenerbahçe')
  expect(stored.map(({ id }) => id)).toEqual([repeated.data.id])
  expect(outcome(await send('Bostancı'))).toEqual([409, 'IDEMPOTENCY_KEY_REUSED'])
})

test('an unknown route says so, with the headers that let a page read it', async () => {
  const answer = await client.get('/unheard-of')
  expect([answer.status, answer.headers['access-control-allow-origin']]).toEqual([501, '*'])
  expect(log).toHaveBeenCalledWith(expect.stringContaining('GET /api/unheard-of'))
})
