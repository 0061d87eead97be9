import { plainLowerCase } from '@/utils/text'

const MOST_KEYWORDS = 30

/** The list with the typed word at its end, or why it can't be there. */
export function addKeyword(keywords: readonly string[], typed: string): { keywords: string[] } | { refusal: string } {
  const keyword = plainLowerCase(typed.trim())
  if (keywords.includes(keyword)) return { refusal: 'Bu tetikleyici kelime zaten ekli' }
  if (keywords.length >= MOST_KEYWORDS) return { refusal: 'En fazla 30 tetikleyici kelime ekleyebilirsiniz' }
  return { keywords: [...keywords, keyword] }
}
