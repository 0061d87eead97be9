import { expect, test } from 'vitest'
import { ROUTE_TABLE } from '@/shell/app/routeTable'
import { turkishLowerCase } from '@/utils/text'
import type { GuideSection } from './content/types'
import { USER_GUIDE_SECTIONS } from './content/userGuide'
import { findGuideTopics, isGuideTopicAvailable } from './guideSearch'

const topic = (id: string, title: string, keywords: string[] = []) => ({
  id,
  title,
  intent: 'Ne işe yarar',
  steps: ['Önce açın', 'Sonra kaydedin'],
  keywords,
})
const section = (id: string, title: string, ...topics: GuideSection['topics']): GuideSection => ({
  id,
  title,
  icon: 'rocket-outline',
  summary: 'Özet',
  topics,
})
const SECTIONS = [
  section('a', 'Otel', topic('oda', 'IŞIKLI ODA'), topic('folyo', 'Folyo')),
  section('b', 'Kafe', topic('masa', 'İki masa', ['adisyon'])),
]

test.each([
  ['', ['oda', 'folyo', 'masa']],
  ['OTEL', ['oda', 'folyo']],
  ['ışık', ['oda']],
  ['işık', []],
  ['İKİ', ['masa']],
  ['adisyon', ['masa']],
  ['masa iki', []],
  ['masa ne işe', ['masa']],
  ['özet', []],
])('"%s" finds %j', (query, ids) => {
  const found = findGuideTopics(SECTIONS, turkishLowerCase(query), () => true)
  expect(found.flatMap(({ topics }) => topics.map(({ id }) => id))).toEqual(ids)
})

test.each([
  ['a topic without modules', undefined, 'staff', true],
  ['one of several modules', ['closed', 'open'], 'owner', true],
  ['a module that is switched off', ['closed'], 'owner', false],
  ['a module that the employee holds', ['held'], 'staff', true],
  ['a module that the employee lacks', ['open'], 'staff', false],
] as const)('%s', (_, modules, role, isAvailable) => {
  const moduleSettings = ['open', 'held', 'closed'].map(key => ({
    id: key,
    moduleKey: key,
    moduleName: key,
    isEnabled: key !== 'closed',
  }))
  const hasModuleAccess = (key: string) => role === 'owner' || key !== 'open'
  const viewer = { role, moduleSettings, hasModuleAccess }
  expect(isGuideTopicAvailable({ ...topic('x', 'x'), modules }, viewer)).toBe(isAvailable)
  expect(isGuideTopicAvailable({ ...topic('x', 'x'), modules }, { ...viewer, moduleSettings: [] })).toBe(true)
})

test('the guide leads only to pages that exist, and no two topics open together', () => {
  const topics = USER_GUIDE_SECTIONS.flatMap(section => section.topics)
  const paths = new Set<string | undefined>(ROUTE_TABLE.map(({ path }) => `/${path}`))
  const links = topics.flatMap(({ links = [], prerequisites = [] }) => [...links, ...prerequisites])
  expect(links.filter(({ route }) => !paths.has(route))).toEqual([])
  for (const entries of [USER_GUIDE_SECTIONS, topics]) {
    const ids = entries.map(({ id }) => id)
    expect(ids).toEqual([...new Set(ids)])
  }
})
