import { receiveProviderReport } from './transfers'

/** The payment service, which moves the money outside the platform. Tests choose its answers. */
type Answer = 'accepts' | 'refuses' | 'isSilent'

const answers = new WeakMap<object, Answer[]>()

/** The payment service's answer to the next instruction. */
export const providerAnswers = (service: object): Answer => answers.get(service)?.shift() ?? 'accepts'

export const provider = (service: object) => ({
  /** Sets the answer to the next transfer or refund. */
  next: (answer: Answer) => void answers.set(service, [...(answers.get(service) ?? []), answer]),
  /** Reports the result of a transfer that the service had accepted. */
  reports: (transId: string, result: 'paid' | 'returned') => receiveProviderReport(service, transId, result),
})
