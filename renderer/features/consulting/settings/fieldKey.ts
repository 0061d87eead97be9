const PLAIN_LETTERS: Partial<Record<string, string>> = { ç: 'c', ğ: 'g', ı: 'i', i̇: 'i', ö: 'o', ş: 's', ü: 'u' }
const LONGEST_KEY = 80

/** Derives a field's key from its label: "Öğrenci Numarası" becomes "ogrenci_numarasi". */
export const toFieldKey = (label: string): string =>
  label
    .replace(/[çğıöşüÇĞİÖŞÜ]/g, letter => PLAIN_LETTERS[letter.toLowerCase()] ?? letter)
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '_')
    .replace(/^_|_$/g, '')
    .slice(0, LONGEST_KEY)

/** Each line is an option. Order and repetitions stay. */
export const readOptions = (lines: readonly string[]): string[] => lines.map(line => line.trim()).filter(Boolean)
