/*
 * Answers a question in the office chat from the user guide, without a language model. The guide's
 * topics are turned into weighted word stems once, when the module loads; a question is cut into
 * stems the same way, and the topic with the highest score supplies the text, the page to open and
 * related pages. The route then sends that finished answer in small pieces, so that a client sees
 * it grow word by word.
 */
import { setTimeout as pause } from 'node:timers/promises'
import type { GuideTopic } from '@/shell/guide/content/types'
import { USER_GUIDE_SECTIONS } from '@/shell/guide/content/userGuide'
import { normalizeSearchText } from '@/utils/text'
import { feature, OFFICE_ROLES, post } from '../../feature'

const SMALL_TALK = new Set(
  `bir bu da de icin ile ilgili istiyorum lazim merhaba nasil ne neden nerede nereden nedir olur sayfa ve yapabilirim
  yapilir yapmak yapmaliyim yeni`.split(/\s+/),
)

/** Turkish words change at their end: "faturası", "faturayı" and "fatura" begin alike. */
const STEM_LENGTH = 5

/**
 * Small talk is dropped before the words are cut, since SMALL_TALK lists whole words. The set
 * makes a repeated word count once.
 */
const stemsOf = (...texts: string[]) =>
  new Set(
    normalizeSearchText(texts.join(' '))
      .split(/[^\p{L}\d-]+/u)
      .filter(word => word.length > 1 && !SMALL_TALK.has(word))
      .map(word => word.slice(0, STEM_LENGTH)),
  )

const TOPICS = USER_GUIDE_SECTIONS.flatMap(section => section.topics).map(topic => {
  const { title, keywords, intent, steps } = topic
  const fields = [
    { weight: 3, stems: stemsOf(title) },
    { weight: 2, stems: stemsOf(...keywords) },
    { weight: 1, stems: stemsOf(intent, ...steps) },
  ]
  // A stem in both the title and the steps weighs 3 + 1 = 4; one found in no field weighs 0.
  const weightOf = (stem: string) => fields.reduce((sum, { weight, stems }) => sum + (stems.has(stem) ? weight : 0), 0)
  return { topic, weightOf }
})

/** Extra points for a whole phrase, which tells more than its single words. */
const PHRASE_POINTS = 10

/** The guide's topic that shares the rarest words with the question. */
function findTopic(question: string): GuideTopic | undefined {
  const asked = normalizeSearchText(question)
  const scores = new Map<GuideTopic, number>()
  const score = (topic: GuideTopic, points: number) => scores.set(topic, (scores.get(topic) ?? 0) + points)
  for (const stem of stemsOf(question)) {
    const found = TOPICS.filter(({ weightOf }) => weightOf(stem) > 0)
    // A stem that occurs in every topic scores log 1 = 0, one in a single topic out of 50 about
    // 3.9. With no match the quotient is infinite, but then there is no topic to give it to.
    const rarity = Math.log(TOPICS.length / found.length)
    for (const { topic, weightOf } of found) score(topic, rarity * weightOf(stem))
  }
  for (const { topic } of TOPICS) {
    const phrases = topic.keywords.filter(keyword => keyword.includes(' '))
    // The points are given once per topic, however many of its phrases occur in the question.
    if (phrases.some(phrase => asked.includes(normalizeSearchText(phrase)))) score(topic, PHRASE_POINTS)
  }
  // On a tie the topic that scored first wins, because the sort is stable. Without any score the
  // result is undefined.
  return [...scores].sort(([, a], [, b]) => b - a)[0]?.[0]
}

export function answerQuestion(question: string) {
  const topic = findTopic(question)
  if (!topic) {
    const answer =
      'Bu soruya kılavuzda bir yanıt bulamadım. Başka kelimelerle sorabilir ya da kılavuza göz atabilirsiniz.'
    return { answer, navigateTo: '/user-guide', buttonText: 'Kullanım Kılavuzu' }
  }
  const { intent, steps, links = [], prerequisites = [] } = topic
  // The first link becomes the button; the others join the prerequisites as related pages. A topic
  // without links gives no route or label.
  const [page, ...otherPages] = links
  return {
    answer: [intent, ...steps.map((step, index) => `${index + 1}. ${step}`)].join('\n\n'),
    navigateTo: page?.route,
    buttonText: page?.label,
    related: [...otherPages, ...prerequisites],
  }
}

const WORD_MS = 10

/** Server-sent events: the answer word by word, then as a whole with the pages it talks about. */
async function* eventsOf({ answer, ...pages }: ReturnType<typeof answerQuestion>) {
  const encoder = new TextEncoder()
  const event = (data: object) => encoder.encode(`data: ${JSON.stringify(data)}\n\n`)
  // Each piece keeps the white space before its word, so the pieces joined together give back the
  // paragraphs of the answer.
  for (const [content] of answer.matchAll(/\s*\S+/g)) {
    yield event({ type: 'token', content })
    await pause(WORD_MS)
  }
  yield event({ type: 'done', answer, ...pages })
}

function streamOf(chunks: AsyncGenerator<Uint8Array, void>) {
  return new ReadableStream<Uint8Array>({
    async pull(controller) {
      const { done, value } = await chunks.next()
      if (done) controller.close()
      else controller.enqueue(value)
    },
    // Ends the generator when the client goes away, so that it doesn't go on producing words.
    async cancel() {
      await chunks.return()
    },
  })
}

feature({
  for: OFFICE_ROLES,
  routes: post('/ai/chat', ({ body }) => {
    const events = eventsOf(answerQuestion(body.text('query')))
    return new Response(streamOf(events), { headers: { 'Content-Type': 'text/event-stream' } })
  }),
})
