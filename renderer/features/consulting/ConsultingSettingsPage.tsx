/*
 * Lets the office manage its case types: a searchable list of cards stands beside the setup of the
 * chosen type. The search text and the checkbox for passive types form the list query, and its
 * first row is chosen whenever nothing else is. The chosen id and the last listed copy of that
 * type are separate states, because the setup must outlive a search that hides the type. Creating,
 * editing and deleting go through the dialogs of useRecordDialogs, and deletion also edits the
 * cached list so that the next choice is a type that still exists.
 */
import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query'
import { FileCheck2, ListChecks, Milestone, Plus, Settings } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type CaseType, caseTypesApi, editedCaseTypesQuery } from '@/services/api/consultingSetup'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { ColorDot } from './badges'
import { consultingDeletion } from './ConfirmDeletion'
import { CaseFieldDefinitionList } from './settings/CaseFieldDefinitionList'
import { CaseStageList } from './settings/CaseStageList'
import { CaseTypeModal } from './settings/CaseTypeModal'
import { ConsultingDocumentTypeList } from './settings/ConsultingDocumentTypeList'

const TABS = [
  { key: 'stages', label: 'Aşamalar', icon: Milestone, Content: CaseStageList },
  { key: 'fields', label: 'Dinamik Alanlar', icon: ListChecks, Content: CaseFieldDefinitionList },
  { key: 'documents', label: 'Evrak Tipleri', icon: FileCheck2, Content: ConsultingDocumentTypeList },
] as const

export default function ConsultingSettingsPage() {
  const [search, setSearch] = useState('')
  const [includeInactive, setIncludeInactive] = useState(false)
  // An empty string means that nothing is chosen yet. The next render that has rows then replaces
  // it with the first type's id.
  const [chosenId, choose] = useState('')
  const client = useQueryClient()
  // Typing changes the query only after a pause of 300 ms, while the checkbox changes it at once.
  // Text of spaces alone is trimmed to "" and passed as undefined, the same as no search. The
  // query key made here is used again below, so the dialogs and the deletion work on the list that
  // is on screen.
  const list = editedCaseTypesQuery({ search: useDebouncedValue(search, 300).trim() || undefined, includeInactive })
  // The previous rows stay in place while a new search loads. Without them the list would be empty
  // for a moment, and the chosen type would count as not listed on each new search.
  const types = useQuery({ ...list, placeholderData: keepPreviousData })
  const { create, actionsOf, dialogs } = useRecordDialogs({
    // Reads passive types too: the type may have been made passive since the list was read.
    queryOf: id => recordIn(editedCaseTypesQuery({ includeInactive: true }), id),
    listKey: list.queryKey,
    title: 'Dosya Tipini Düzenle',
    errorText: 'Dosya tipi yüklenemedi',
    form: (type, onClose) => <CaseTypeModal editing={type} onClose={onClose} />,
    deletionOf: ({ id: deletedId, name }) =>
      consultingDeletion({
        title: 'Dosya Tipini Sil',
        message: `"${name}" dosya tipini silmek istediğinize emin misiniz? Bağlı dosyası varsa silinemez — pasife alın.`,
        // The cached list is changed only after the server call has succeeded, so a refused
        // deletion leaves the row in place. If nothing is cached under the key, the updater
        // returns undefined and the cache stays as it is.
        async send() {
          await caseTypesApi.delete(deletedId)
          // The first type of the list is chosen next. If the deleted type stayed in the list, it could be chosen.
          client.setQueryData(list.queryKey, rows => rows?.filter(({ id }) => id !== deletedId))
        },
        done: 'Dosya tipi silindi',
        failed: 'Dosya tipi silinemedi',
        // Deleting another type must not disturb the current choice. Clearing the choice makes the
        // next render pick the first remaining row: with A, B and C listed and A chosen, deleting
        // A leads to B.
        onDone: () => deletedId === chosenId && choose(''),
      }),
  })
  // Undefined while the list loads or when it has no rows; in both cases nothing is chosen
  // automatically. The condition below sets state during render, which React allows only because
  // it stops being true once an id is set.
  const firstId = types.data?.[0]?.id
  // A chosen type stays chosen while the search hides it.
  if (!chosenId && firstId) choose(firstId)
  // Undefined when the search or the checkbox leaves the chosen type out of the rows, although
  // chosenId still names it.
  const listed = types.data?.find(({ id }) => id === chosenId)
  // Holds the last version of the chosen type seen in the list, so its setup can stay mounted
  // while the type is filtered out.
  const [chosen, setChosen] = useState(listed)
  // Runs when another type is chosen and also when a refetch brings a changed row, so the setup
  // shows fresh data. The comparison ends the repeated render: after the update both sides are the
  // same object.
  if (listed && listed !== chosen) setChosen(listed)
  return (
    <>
      <PageHeader
        title="Danışmanlık Ayarları"
        subtitle="Dosya tipleri, aşama hattı, dinamik alanlar ve evrak şablonları — modülü kendi danışmanlık türünüze uyarlayın"
      >
        <Button icon={Plus} onClick={create}>
          Yeni Dosya Tipi
        </Button>
      </PageHeader>
      <div className="grid items-start gap-4 cw-sm:grid-cols-[15rem_minmax(0,1fr)] cw-lg:grid-cols-[20rem_minmax(0,1fr)]">
        <div className="space-y-3">
          <TextInput
            type="search"
            aria-label="Dosya tipi ara"
            placeholder="Dosya tipi ara..."
            value={search}
            onChange={event => setSearch(event.target.value)}
          />
          <Checkbox checked={includeInactive} onChange={event => setIncludeInactive(event.target.checked)}>
            Pasifleri göster
          </Checkbox>
          <QueryView query={types} errorText="Dosya tipleri yüklenemedi" empty="Dosya tipi yok">
            {rows => (
              <ul className="space-y-2">
                {rows.map(type => (
                  <TypeCard
                    key={type.id}
                    type={type}
                    isChosen={type.id === chosenId}
                    onChoose={() => choose(type.id)}
                    actions={actionsOf(type)}
                  />
                ))}
              </ul>
            )}
          </QueryView>
        </div>
        {!listed && <EmptyState icon={Settings} title="Konfigürasyonu görmek için soldan bir dosya tipi seçin." />}
        {/* Only hidden when the type leaves the list: a dialog that is open in it must not close. */}
        {chosen?.id === chosenId && <TypeSetup type={chosen} isHidden={!listed} />}
      </div>
      {dialogs}
    </>
  )
}

interface TypeCardProps {
  type: CaseType
  isChosen: boolean
  onChoose: () => void
  actions: ReactNode
}

/**
 * The whole card is clickable because the button's after: layer is stretched over the li, which is
 * the positioned parent. The actions come later in the markup and are positioned too, so they lie
 * above that layer and keep their own clicks.
 */
function TypeCard({ type, isChosen, onChoose, actions }: TypeCardProps) {
  const { name, color, defaultFee, caseCount = 0 } = type
  // Missing counts are shown as 0, but the number of cases is left out when it is 0. A type with 5
  // stages, 2 document types and no other counts gives "5 aşama", "0 alan", "2 evrak" and false.
  const counts = [
    `${type.stageCount ?? 0} aşama`,
    `${type.fieldDefinitionCount ?? 0} alan`,
    `${type.documentTypeCount ?? 0} evrak`,
    caseCount > 0 && `${caseCount} dosya`,
  ]
  // A type counts as passive only when isActive is exactly false, so a record without the field
  // looks active. The fee is tested by type rather than truth, so a fee of 0 is still shown.
  return (
    <li
      className={`relative rounded-lg border p-3 ${isChosen ? 'border-accent outline-1 outline-accent' : 'border-line'} ${type.isActive === false ? 'bg-sunken text-muted' : 'bg-surface'}`}
    >
      <button
        type="button"
        aria-pressed={isChosen}
        className="flex w-full items-center gap-2 pr-18 text-left font-medium after:absolute after:inset-0 after:rounded-lg"
        onClick={onChoose}
      >
        {color && <ColorDot color={color} />}
        <span className="min-w-0 wrap-anywhere">{name}</span>
        {type.isActive === false && <ToneBadge tone="gray">Pasif</ToneBadge>}
      </button>
      <p className="text-muted text-sm">{joined(' • ', type.category, type.code) || 'Kategorisiz'}</p>
      <p className="text-faint text-sm">{joined(' • ', ...counts)}</p>
      {typeof defaultFee === 'number' && (
        <p className="text-sm tabular-nums">Varsayılan bedel: {formatMoney(defaultFee, { unit: type.currency })}</p>
      )}
      <span className="absolute top-1 right-1">{actions}</span>
    </li>
  )
}

function TypeSetup({ type, isHidden }: { type: CaseType; isHidden: boolean }) {
  // The open tab is kept when another type is chosen, because this component has no key of its
  // own. Content is keyed by the type's id instead, so no state of one type's list is carried over
  // to the next.
  const [tabKey, setTabKey] = useState<(typeof TABS)[number]['key']>('stages')
  const { Content } = TABS.find(({ key }) => key === tabKey) ?? TABS[0]
  return (
    <section hidden={isHidden} className="min-w-0 space-y-4">
      <div>
        <h2 className="font-semibold text-xl wrap-anywhere">{type.name}</h2>
        {type.description && <p className="text-muted wrap-anywhere">{type.description}</p>}
      </div>
      <TabBar ariaLabel={type.name} tabs={TABS} activeTab={tabKey} onSelect={setTabKey} />
      <Content key={type.id} caseTypeId={type.id} />
    </section>
  )
}
