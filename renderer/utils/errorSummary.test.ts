/*
 * Checks that the log summary keeps a failed request's message but none of its headers or body,
 * directly or through `cause`.
 */
import { inspect } from 'node:util'
import { AxiosError, AxiosHeaders } from 'axios'
import { expect, test } from 'vitest'
import { errorSummary } from './errorSummary'

test('neither a failed request nor an error caused by it brings a token into the log', () => {
  const headers = new AxiosHeaders({ Authorization: 'Bearer secret' })
  const failed = new AxiosError('Network Error', 'ERR_NETWORK', { headers, data: '{"password":"secret"}' })
  const caused = new Error('Ödeme alınamadı', { cause: failed })
  // The raw error does print the secret at this depth, so the negative check below proves
  // something.
  expect(inspect(caused, { depth: 9 })).toContain('secret')
  for (const error of [failed, caused]) {
    const logged = inspect(errorSummary(error), { depth: 9 })
    expect(logged).toContain('Network Error')
    expect(logged).not.toContain('secret')
  }
})
