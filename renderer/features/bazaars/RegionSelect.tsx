/*
 * Offers country, city and district as three dependent selects, filled from one query that holds
 * the whole tree of places. The component stores nothing: the three names come in as props, and
 * each choice is reported as a complete region. Choosing a level empties those below it, since
 * their old names would belong to another place. A select below the country is enabled only when
 * the name above it is found in the tree.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { locationsQuery } from '@/services/api/bazaars'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import { compareTurkish } from '@/utils/text'

interface Region {
  country: string
  city: string
  district: string
}

interface RegionSelectProps extends Region {
  /**
   * Gets all three names each time, with empty strings for the levels still to be chosen.
   */
  onChange: (region: Region) => void
}

/**
 * The default lets the lists be built before the places have loaded, when the names are still
 * undefined.
 */
const options = (names: readonly string[] = []) => names.map(name => ({ value: name, label: name }))

/** The stored name stays among the options, even if the list of places no longer has it. */
const sorted = (names: readonly string[] | undefined, current: string) =>
  withSelectedOption(options(names), current).toSorted((a, b) => compareTurkish(a.label, b.label))

export function RegionSelect({ country, city, district, onChange }: RegionSelectProps) {
  const { data: countries, isError, isPending } = useQuery(locationsQuery())
  // Matched by the exact name. A stored country missing from the tree leaves the city select
  // disabled, though it still shows the stored city.
  const ownCountry = countries?.find(entry => entry.country === country)
  const ownProvince = ownCountry?.provinces.find(({ name }) => name === city)
  const first = countries?.[0]?.country
  // An effect event calls the latest onChange without being a dependency. The parent passes a new
  // function in each render, so listing it would run the effect each time.
  const takeFirst = useEffectEvent((name: string) => onChange({ country: name, city: '', district: '' }))
  useEffect(() => {
    // Preselects the first country once the list has arrived, but only if the form has none; a
    // stored country is left alone. The call fills in the country, so the condition no longer
    // holds afterwards.
    if (first && !country) takeFirst(first)
  }, [first, country])
  // The stored country is kept as an option even if the list lacks it. If there is no option at
  // all, the select offers Türkiye, so it is not empty while loading or after an error.
  const countryOptions = withSelectedOption(options(countries?.map(entry => entry.country)), country.trim())
  return (
    <>
      <div className="grid gap-4 cw-sm:grid-cols-3">
        <FormField label="Ülke" required>
          <SelectInput
            disabled={isPending}
            options={countryOptions.length > 0 ? countryOptions : options(['Türkiye'])}
            value={country}
            onChange={({ target }) => onChange({ country: target.value, city: '', district: '' })}
          />
        </FormField>
        <FormField label="Şehir" required>
          <SelectInput
            disabled={!ownCountry}
            placeholder="Şehir seçin…"
            options={sorted(
              ownCountry?.provinces.map(({ name }) => name),
              city,
            )}
            value={city}
            onChange={({ target }) => onChange({ country, city: target.value, district: '' })}
          />
        </FormField>
        <FormField label="İlçe">
          <SelectInput
            disabled={!ownProvince}
            placeholder="İlçe seçin…"
            options={sorted(ownProvince?.districts, district)}
            value={district}
            onChange={({ target }) => onChange({ country, city, district: target.value })}
          />
        </FormField>
      </div>
      {isError && (
        <p role="alert" className="text-red-ink text-sm">
          Konum verisi yüklenemedi. Sayfayı yenileyip tekrar deneyin.
        </p>
      )}
    </>
  )
}
