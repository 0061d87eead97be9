import { isModuleEnabled, type ModuleViewer } from '@/shell/app/menuVisibility'
import { turkishLowerCase } from '@/utils/text'
import type { GuideSection, GuideTopic } from './content/types'

/** All texts that a search looks at, including the keywords, which are never shown. */
const guideTopicSearchText = ({ title, intent, keywords, prerequisites = [], steps, tips = [] }: GuideTopic): string =>
  turkishLowerCase(
    [title, intent, ...keywords, ...prerequisites.map(({ label }) => label), ...steps, ...tips].join(' '),
  )

/** Whether the business uses one of the topic's modules, and an employee was granted it. */
export const isGuideTopicAvailable = (
  { modules = [] }: GuideTopic,
  { role, moduleSettings, hasModuleAccess }: ModuleViewer,
): boolean =>
  modules.length === 0 ||
  moduleSettings.length === 0 ||
  modules.some(key => isModuleEnabled(moduleSettings, key) && (role !== 'staff' || hasModuleAccess(key)))

/**
 * The sections with only those topics that a search finds, without empty sections. `searchTerm` must be in lower case.
 * If a section's title contains it, all topics of the section are kept.
 */
export const findGuideTopics = (
  sections: readonly GuideSection[],
  searchTerm: string,
  isWanted: (topic: GuideTopic) => boolean,
): GuideSection[] =>
  sections
    .map(section => {
      const isWholeSectionFound = turkishLowerCase(section.title).includes(searchTerm)
      const isFound = (topic: GuideTopic) => isWholeSectionFound || guideTopicSearchText(topic).includes(searchTerm)
      return { ...section, topics: section.topics.filter(topic => isWanted(topic) && isFound(topic)) }
    })
    .filter(({ topics }) => topics.length > 0)
