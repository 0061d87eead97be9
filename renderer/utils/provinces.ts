/*
 * Parses the table once, when the module loads, and derives alphabetical options from it, while
 * `PROVINCES` itself stays in plate order.
 */
import { PROVINCE_TABLE } from './provinceTable'
import { compareTurkish } from './text'

interface Province {
  /** The province's name, which addresses store as `city`. */
  ilAdi: string
  /** Licence plate number, 1 to 81. */
  plaka: number
  ilceler: string[]
}

/**
 * A row's position is its plate number: without `trim`, the leading line break would make an empty
 * first province and move Adana from 1 to 2.
 */
export const PROVINCES: readonly Province[] = PROVINCE_TABLE.trim()
  .split('\n')
  .map((row, index) => {
    const [ilAdi = '', districts = ''] = row.split(': ')
    return { ilAdi, plaka: index + 1, ilceler: districts.split(', ') }
  })

const toOptions = (names: readonly string[]) =>
  names.toSorted(compareTurkish).map(name => ({ value: name, label: name }))

export const PROVINCE_OPTIONS = toOptions(PROVINCES.map(({ ilAdi }) => ilAdi))

const getDistrictNames = (province: string): readonly string[] =>
  PROVINCES.find(({ ilAdi }) => ilAdi === province)?.ilceler ?? []

export const getDistrictOptions = (province: string) => toOptions(getDistrictNames(province))
