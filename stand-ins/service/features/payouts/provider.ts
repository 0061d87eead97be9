import { hearFromProvider } from './transfers'

/** The payment service, which moves the money. It lies outside the platform and does what a test tells it. */
type Answer = 'accepts' | 'refuses' | 'isSilent'

const answers = new WeakMap<object, Answer[]>()

/** What the payment service says to the next instruction. */
export const providerAnswers = (service: object): Answer => answers.get(service)?.shift() ?? 'accepts'

export const provider = (service: object) => ({
  /** To the next transfer or refund. */
  next: (answer: Answer) => void answers.set(service, [...(answers.get(service) ?? []), answer]),
  /** What became of a transfer that it had taken on. */
  reports: (transId: string, result: 'paid' | 'returned') => hearFromProvider(service, transId, result),
})
