/** The parts of the user guide. Its texts are beside this file, one file for each section or for a few small ones. */

export type GuideIcon =
  | 'rocket-outline'
  | 'calendar-outline'
  | 'bag-handle-outline'
  | 'cube-outline'
  | 'restaurant-outline'
  | 'construct-outline'
  | 'build-outline'
  | 'bed-outline'
  | 'car-outline'
  | 'pricetags-outline'
  | 'briefcase-outline'
  | 'bicycle-outline'
  | 'wallet-outline'
  | 'document-text-outline'
  | 'albums-outline'
  | 'chatbubbles-outline'
  | 'people-outline'
  | 'stats-chart-outline'

export interface GuideLink {
  label: string
  route?: string
}

/** One job: what must be defined first, and what to do then. Buttons and tabs are named as the screens name them. */
export interface GuideTopic {
  /** Unique in the whole guide. */
  id: string
  title: string
  /** The purpose of the job. */
  intent: string
  /** Any of these modules opens the topic. Without modules it is open to all users. */
  modules?: readonly string[]
  prerequisites?: readonly GuideLink[]
  steps: readonly string[]
  /** Hints and frequent mistakes. */
  tips?: readonly string[]
  links?: readonly GuideLink[]
  /** Words that people search for and the texts don't contain. Never shown. */
  keywords: readonly string[]
}

export interface GuideSection {
  id: string
  title: string
  icon: GuideIcon
  summary: string
  topics: readonly GuideTopic[]
}
