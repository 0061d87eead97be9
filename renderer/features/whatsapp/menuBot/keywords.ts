import { plainLowerCase } from '@/utils/text'

const MOST_KEYWORDS = 30

/** The list with the typed words, which commas separate, at its end, or why they can't be there. */
export function addKeywords(keywords: readonly string[], typed: string): { keywords: string[] } | { refusal: string } {
  const words = new Set(typed.split(',').map(word => plainLowerCase(word.trim())))
  const added = [...words].filter(word => word && !keywords.includes(word))
  if (added.length === 0) return { refusal: 'Bu tetikleyici kelime zaten ekli' }
  if (keywords.length + added.length > MOST_KEYWORDS)
    return { refusal: 'En fazla 30 tetikleyici kelime ekleyebilirsiniz' }
  return { keywords: [...keywords, ...added] }
}
