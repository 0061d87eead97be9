/*
 * Edits all hotspots of a bazaar as one list and saves them together. HotspotManager loads the
 * list and freezes it, and HotspotEditor copies it into rows that the cards change. On save the
 * rows are checked, the server's latest list is fetched, and hotspotsToSave combines both into the
 * list that is sent. If the server answers with a conflict, the rows are replaced by the latest
 * list and the user has to repeat the edits. The store search only changes the choices in the
 * cards, not the rows.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useCallback, useMemo, useRef, useState } from 'react'
import {
  type Bazaar,
  type BazaarHotspot,
  bazaarHotspotsQuery,
  bazaarsApi,
  type TenantMapLocation,
  tenantLocationsQuery,
} from '@/services/api/bazaars'
import { Button, buttonClass } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { RecordOpening } from '@/ui/RecordOpening'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useFreshRecord } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { createErrorText, readApiError } from '@/utils/apiErrors'
import { BOOKING_SITE_URL } from '@/utils/build'
import { HotspotCard } from './HotspotCard'
import { type HotspotRow, hotspotsFault, hotspotsToSave, newHotspotRow, toHotspotRow } from './hotspotRows'

const TITLE = 'Hotspot Yönetimi'

interface HotspotManagerProps {
  bazaar: Bazaar
  onClose: () => void
}

/** Edits the hotspots as they were when the dialog opened. Only a conflict loads the latest ones. */
export function HotspotManager({ bazaar, onClose }: HotspotManagerProps) {
  const query = useFreshRecord(bazaarHotspotsQuery(bazaar.id))
  const [opened, setOpened] = useState<BazaarHotspot[]>()
  // Setting state while rendering makes React render again at once, before children see the old
  // value. The condition stops this after the first time. An empty list is truthy too, so a bazaar
  // without hotspots also counts as opened.
  if (!opened && query.data) setOpened(query.data)
  return (
    <RecordOpening
      query={{ ...query, data: opened }}
      title={TITLE}
      errorText="Hotspotlar yüklenemedi."
      onClose={onClose}
    >
      {hotspots => <HotspotEditor bazaar={bazaar} hotspots={hotspots} onClose={onClose} />}
    </RecordOpening>
  )
}

const CONFLICT_TEXT =
  'Birisi az önce değişiklik yaptı. Liste yeniden yüklendi — lütfen değişikliklerinizi tekrar uygulayın.'
/**
 * Handles the errors that isConflict does not recognize, with the caller's fallback text for codes
 * it does not know.
 */
const conflictText = createErrorText({ CONCURRENCY_CONFLICT: CONFLICT_TEXT })
/**
 * Either sign is enough: a 409 without a code, or the code with another status.
 */
const isConflict = (error: unknown) =>
  readApiError(error).status === 409 || readApiError(error).code === 'CONCURRENCY_CONFLICT'

/**
 * A hotspot without an id is dropped: ids 'a', undefined, 'b' give ['a', 'b'].
 */
const idsOf = (hotspots: readonly BazaarHotspot[]) => hotspots.flatMap(({ id }) => id ?? [])

function HotspotEditor({ bazaar, hotspots, onClose }: HotspotManagerProps & { hotspots: readonly BazaarHotspot[] }) {
  const [rows, setRows] = useState(() => hotspots.map(toHotspotRow))
  // The ids that the server's list had when the rows were last filled from it. Removing a card
  // does not change them, so hotspotsToSave learns both what was listed and what is left. They
  // must be replaced together with the rows.
  const [shownIds, setShownIds] = useState(() => idsOf(hotspots))
  // Holds the reason why the rows cannot be sent. It must be undefined when they can, because the
  // dialog shows the save error only if there is no fault.
  const [fault, setFault] = useState<string>()
  useUnsavedSinceOpening(rows)
  const stores = useStoreChoices(bazaar.id)
  // The list sent last and the key it was sent under. A ref is enough, since nothing on screen
  // depends on it, and it survives a failed save.
  const lastTry = useRef<{ idempotencyKey: string; hotspots: BazaarHotspot[] }>(undefined)

  /** Runs while the form is still locked: changes that the user reapplies before the list arrives would be lost. */
  const showLatest = async (error: unknown) => {
    if (isConflict(error)) {
      // If this fetch fails too, its error takes the place of the conflict and the user's rows
      // stay untouched.
      const latest = await bazaarsApi.adminGetHotspots(bazaar.id)
      setRows(latest.map(toHotspotRow))
      setShownIds(idsOf(latest))
    }
    // Thrown again after the reload, because a normal return would turn the rejected save into a
    // success and the dialog would close.
    throw error
  }
  const save = useWrite({
    async send(edited: readonly HotspotRow[], { idempotencyKey }) {
      // A retry sends the first list again: the server may have stored its new hotspots although the answer got lost,
      // and merging them with a newly fetched list would add them twice.
      if (lastTry.current?.idempotencyKey !== idempotencyKey) {
        const latest = await bazaarsApi.adminGetHotspots(bazaar.id)
        // The list of the previous try is passed as well, since the server may already have stored
        // it even though that save appeared to fail. On the first try it is undefined.
        const hotspots = hotspotsToSave(edited, shownIds, latest, lastTry.current?.hotspots)
        // Stored before sending, so that it is there for a retry however the request ends.
        lastTry.current = { idempotencyKey, hotspots }
      }
      return bazaarsApi.adminUpsertHotspots(bazaar.id, lastTry.current.hotspots, idempotencyKey).catch(showLatest)
    },
    changes: ['businesses'],
    done: 'Hotspotlar kaydedildi.',
    failed: 'Hotspotlar kaydedilemedi.',
    // The conflict is tested first because a bare 409 carries no code by which conflictText could
    // find the message.
    errorText: (error, fallback) => (isConflict(error) ? CONFLICT_TEXT : conflictText(error, fallback)),
    onClose,
  })
  // Must be a stable function: otherwise each typed letter renders all cards, of which there may be 200.
  const change = useCallback(
    (rowKey: string, part: Partial<HotspotRow>) =>
      setRows(before => before.map(row => (row.rowKey === rowKey ? { ...row, ...part } : row))),
    [],
  )
  // Filters the state React hands in, not the rows of this render. That is why the function needs
  // no dependencies and stays stable like the one above.
  const remove = useCallback((rowKey: string) => setRows(before => before.filter(row => row.rowKey !== rowKey)), [])
  const submit = () => {
    const reason = hotspotsFault(rows)
    // Also clears the message of an earlier submit when the rows have become valid.
    setFault(reason)
    if (!reason) save.run(rows)
  }
  return (
    <RecordDialog
      title={TITLE}
      subtitle={`${bazaar.name} • 3D mağaza işaretleri`}
      size="5xl"
      save={save}
      error={fault ?? save.failure}
      noValidate
      summary={<p className="text-muted text-sm">{rows.length} hotspot • Kaydedince eski liste değiştirilir.</p>}
      onSubmit={submit}
      onClose={onClose}
    >
      <ViewerHelp slug={bazaar.slug ?? ''} />
      <div className="my-4 flex flex-wrap gap-3">
        <TextInput
          type="search"
          aria-label="Mağaza ara"
          placeholder="Mağaza ara (isim/slug)..."
          className="w-auto! min-w-60 flex-1"
          value={stores.search}
          onChange={event => stores.setSearch(event.target.value)}
        />
        <Button look="secondary" icon={Plus} onClick={() => setRows([...rows, newHotspotRow()])}>
          Yeni Hotspot
        </Button>
      </div>
      {rows.length === 0 && (
        <p className="py-6 text-center text-faint">Henüz hotspot yok. "+ Yeni Hotspot" ile ilk işareti ekleyin.</p>
      )}
      <ol className="space-y-3">
        {rows.map((row, index) => (
          <HotspotCard
            key={row.rowKey}
            row={row}
            place={index + 1}
            stores={stores.options}
            onChange={change}
            onRemove={remove}
          />
        ))}
      </ol>
    </RecordDialog>
  )
}

/**
 * With a city the label reads "name · city"; without one it is the name alone.
 */
const toOption = ({ tenantId, name, city }: TenantMapLocation) => ({
  value: tenantId,
  label: city ? `${name} · ${city}` : name,
})

/** The bazaar's own businesses. A search also finds all others. */
function useStoreChoices(bazaarId: string) {
  const [search, setSearch] = useState('')
  // The server is asked once the text has rested for 250 ms. Trimming makes a space at the end
  // count as no change, and text of spaces only count as no search.
  const settled = useDebouncedValue(search.trim(), 250)
  // The earlier result stays in place while the next one loads, so the choices do not vanish
  // between two searches.
  const { data } = useQuery({ ...tenantLocationsQuery(settled), placeholderData: keepPreviousData })
  // With an empty search only locations of this bazaar pass; with any text the whole result does.
  // Memoized because the array is a prop of each memoized card: a new one per render would undo
  // the work of the stable callbacks.
  const options = useMemo(
    () => (data ?? []).filter(location => settled || location.bazaarId === bazaarId).map(toOption),
    [data, settled, bazaarId],
  )
  return { search, setSearch, options }
}

function ViewerHelp({ slug }: { slug: string }) {
  // The slug is encoded so that a character such as "/" or "?" stays part of the path. The placing
  // link adds its query to the same address.
  const address = `${BOOKING_SITE_URL}/carsi/${encodeURIComponent(slug)}`
  const link = (href: string, label: string) => (
    <a href={href} target="_blank" rel="noreferrer" className={buttonClass({ look: 'secondary', size: 'sm' })}>
      {label}
    </a>
  )
  return (
    <Notice tone="blue" title="Pozisyonlar nasıl bulunur?">
      <p>
        <strong>Yeni:</strong> "Sahnede Tıklayarak Yerleştir" ile 3D sahneyi aç, mağazanın önüne yürü ve "Buraya
        Yerleştir" butonuna bas — koordinat otomatik kaydedilir. Aşağıdaki manuel form alternatif/yedek yol olarak
        kalır.
      </p>
      <p className="mt-3 flex flex-wrap gap-2">
        {link(`${address}?mode=sahne&placeMode=1`, 'Sahnede Tıklayarak Yerleştir')}
        {link(address, 'Önizle')}
      </p>
    </Notice>
  )
}
