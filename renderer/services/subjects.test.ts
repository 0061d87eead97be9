// @vitest-environment happy-dom
import { QueryObserver } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { createQueryClient } from './queryCache'
import { refreshSubjects } from './subjects'

test("a change during a screen's first request is shown, not the value from before", async () => {
  const client = createQueryClient()
  let balance = 10
  const observer = new QueryObserver(client, {
    queryKey: ['balance'],
    queryFn: async () => {
      const read = balance
      await new Promise(resolve => setTimeout(resolve, 10))
      return read
    },
    meta: { shows: ['money'] },
  })
  const leave = observer.subscribe(() => {})
  balance = 20
  await refreshSubjects(client, ['money'])
  expect(observer.getCurrentResult()).toMatchObject({ data: 20, isError: false })
  leave()
})
