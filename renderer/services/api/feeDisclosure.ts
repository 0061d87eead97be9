import { queryOptions } from '@tanstack/react-query'
import { fieldsOf, filledText } from '@/utils/foreignData'
import { get, post } from '../http/calls'

/** The platform's fees for card payments. A business must read and accept them before it can take card payments. */
export interface FeeDisclosure {
  version: string
  paragraphs: string[]
  rateText?: string
  accepted: boolean
  acceptedAt?: string
}

/** A document without a version or a text can't be accepted. */
export function readFeeDisclosure(answer: unknown): FeeDisclosure {
  const { version, paragraphs, rateText, accepted, acceptedAt } = fieldsOf(answer)
  const texts = Array.isArray(paragraphs) ? paragraphs.flatMap(text => filledText(text) ?? []) : []
  const number = filledText(version)
  if (!number || texts.length === 0) throw new Error('The fee disclosure has no text')
  return {
    version: number,
    paragraphs: texts,
    rateText: filledText(rateText),
    accepted: accepted === true,
    acceptedAt: filledText(acceptedAt),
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
