import { queryOptions } from '@tanstack/react-query'
import { isRecord } from '@/utils/foreignData'
import { get, post } from '../http/calls'

/** What the platform takes of card payments. A business reads and accepts it before it takes any. */
export interface FeeDisclosure {
  version: string
  paragraphs: string[]
  rateText?: string
  accepted: boolean
  acceptedAt?: string
}

const filled = (value: unknown) => (typeof value === 'string' && value.trim()) || undefined

/** A document without a version or a text can't be accepted. */
export function readFeeDisclosure(answer: unknown): FeeDisclosure {
  const { version, paragraphs, rateText, accepted, acceptedAt } = isRecord(answer) ? answer : {}
  const texts = Array.isArray(paragraphs) ? paragraphs.flatMap(text => filled(text) ?? []) : []
  const number = filled(version)
  if (!number || texts.length === 0) throw new Error('The fee disclosure has no text')
  return {
    version: number,
    paragraphs: texts,
    rateText: filled(rateText),
    accepted: accepted === true,
    acceptedAt: filled(acceptedAt),
  }
}

export const feeDisclosureApi = {
  get: async () => readFeeDisclosure(await get('/marketplace-payout/fee-disclosure')),
  accept: (version: string) => post('/marketplace-payout/fee-disclosure/accept', { version }),
}

export const feeDisclosureQuery = () =>
  queryOptions({
    queryKey: ['fee-disclosure'],
    queryFn: () => feeDisclosureApi.get(),
    meta: { shows: ['settings'] },
    staleTime: 60_000,
  })
