/*
 * Shows the settings as a searchable page of cards and opens the panel behind a card over it. The
 * typed text is split into words, which narrow the groups from `useSettingsGroups`, decide whether
 * the separate deletion card stays and lead to the count in the status text. A card that names a
 * panel puts this name in the state of `useLinkedPanel`, and `PANELS` turns the name into a
 * component that is mounted while it is open. A link in the address sets the same state, so a link
 * and a card can't open two of these panels at once.
 */
import { Search, SearchX, Trash2, X } from 'lucide-react'
import { type ComponentType, type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { useSearchParams } from 'react-router'
import { LoyaltySettingsModal } from '@/features/loyalty/LoyaltySettingsModal'
import { CheckoutSettingsDialog } from '@/features/store/CheckoutSettingsDialog'
import { PayoutDialog } from '@/features/store/PayoutDialog'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { Button, IconButton } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { TextInput } from '@/ui/TextInput'
import { LOYALTY_SETTINGS_PANEL, SETTINGS_PANEL_PARAM } from '@/utils/paths'
import { AccountDeletionDialog } from './account/AccountDeletionDialog'
import { AppInfoPanel } from './account/AppInfoPanel'
import { PasswordChangeDialog } from './account/PasswordChangeDialog'
import type { SettingsGroup, SettingsPanel } from './cards/card'
import { ActiveModulesDialog } from './modules/ActiveModulesDialog'
import { DemoDataModal } from './panels/DemoDataModal'
import { DigitalMenuModal } from './panels/DigitalMenuModal'
import { OnlineBookingSettingsModal } from './panels/OnlineBookingSettingsModal'
import { OnlineSalesSettingsModal } from './panels/OnlineSalesSettingsModal'
import { OrderAutomationModal } from './panels/OrderAutomationModal'
import { OrderSoundModal } from './panels/OrderSoundModal'
import { RestoPrintSettingsModal } from './panels/RestoPrintSettingsModal'
import { DangerCard, SettingsHeading, SettingsLinkCard, SettingsSection } from './SettingsCards'
import { filterSettings, matchesSettingsSearch, searchWords, settingsSearchStatusText } from './settingsSearch'
import { useSettingsGroups } from './useSettingsGroups'

/**
 * The `Record` makes a panel name without a component a type error. Mounted means open here, and
 * `onClose` leads to the unmounting. The table stands outside the page component for a reason:
 * functions created during a render would be new component types each time, and React would
 * remount an open panel and lose its input.
 */
const PANELS: Record<SettingsPanel, ComponentType<{ onClose: () => void }>> = {
  password: PasswordChangeDialog,
  modules: ActiveModulesDialog,
  // This modal also wants `isOpen`. It is constantly true, because the page mounts the modal only
  // while it should be open.
  loyalty: ({ onClose }) => <LoyaltySettingsModal isOpen onClose={onClose} />,
  onlineBooking: OnlineBookingSettingsModal,
  onlineSales: OnlineSalesSettingsModal,
  digitalMenu: DigitalMenuModal,
  checkout: CheckoutSettingsDialog,
  payout: PayoutDialog,
  orderAutomation: OrderAutomationModal,
  orderSound: OrderSoundModal,
  restoPrint: RestoPrintSettingsModal,
  demoData: DemoDataModal,
}

const ACCOUNT_TITLE = 'Hesap Yönetimi'
/**
 * The search gets the same object that the card shows, so their texts can't drift apart. `as
 * const` keeps `tone` as the literal 'red', which a plain object would widen to `string`.
 */
const DELETION_CARD = {
  icon: Trash2,
  tone: 'red',
  label: 'Hesap Silme Talebi',
  description: 'Hesabınızın ve tüm verilerinizin silinmesi için talep oluşturun (7 iş günü içinde işleme alınır)',
} as const

export default function SettingsPage() {
  const groups = useSettingsGroups()
  const [search, setSearch] = useState('')
  const [panel, setPanel] = useLinkedPanel(isOffered(groups, 'loyalty'))
  const [isDeletingAccount, setDeletingAccount] = useState(false)
  const searchField = useRef<HTMLInputElement>(null)
  const words = searchWords(search)
  const found = filterSettings(groups, words)
  const showsDeletion = matchesSettingsSearch(words, DELETION_CARD, ACCOUNT_TITLE)
  // The deletion card belongs to no group and is added as 1 or 0: groups with 3 and 2 remaining
  // cards and a matching deletion card give 6. The application info isn't counted, so 0 means that
  // the page has no card left to show.
  const count = found.flatMap(({ cards }) => cards).length + Number(showsDeletion)
  const clearSearch = () => {
    setSearch('')
    // The clear buttons vanish once the text is empty, and the keyboard focus would vanish with
    // them.
    searchField.current?.focus()
  }
  // Looks in `groups`, not in `found`: a search that hides the card mustn't close its panel. If
  // the card itself goes, the panel is unmounted although `panel` still holds its name.
  const Panel = panel && isOffered(groups, panel) ? PANELS[panel] : null
  return (
    <>
      <PageHeader title="Sistem Ayarları" subtitle="Uygulama ve işletme ayarlarını yönetin" />
      <search className="relative mb-6 block max-w-120">
        <Search size={18} aria-hidden className="absolute inset-y-0 left-3 my-auto text-faint" />
        <TextInput
          ref={searchField}
          aria-label="Ayarlarda ara"
          placeholder="Ayarlarda ara… (ör. sanal pos, whatsapp, şifre)"
          className="px-10"
          maxLength={100}
          autoComplete="off"
          spellCheck={false}
          value={search}
          onChange={event => setSearch(event.target.value)}
          onKeyDown={event => search && clearOnEscape(event, clearSearch)}
        />
        {search && (
          <IconButton
            icon={X}
            label="Aramayı temizle"
            className="absolute inset-y-0 right-1 my-auto"
            onClick={clearSearch}
          />
        )}
        <p role="status" className="sr-only">
          {settingsSearchStatusText(words, count)}
        </p>
      </search>
      <div className="space-y-8">
        {count === 0 && <NothingFound search={search.trim()} onClear={clearSearch} />}
        {found.map(({ title, cards }) => (
          <SettingsSection key={title} title={title}>
            {cards.map(card => (
              <SettingsLinkCard key={card.label} card={card} onOpen={setPanel} />
            ))}
          </SettingsSection>
        ))}
        {showsDeletion && (
          <section>
            <SettingsHeading title={ACCOUNT_TITLE} className="text-red-ink" />
            <DangerCard {...DELETION_CARD} onOpen={() => setDeletingAccount(true)} />
          </section>
        )}
        {words.length === 0 && (
          <section>
            <SettingsHeading title="Uygulama Bilgileri" />
            <AppInfoPanel />
          </section>
        )}
      </div>
      {Panel && <Panel onClose={() => setPanel(null)} />}
      {isDeletingAccount && <AccountDeletionDialog onClose={() => setDeletingAccount(false)} />}
    </>
  )
}

/** A panel opens only while its card is there: the module behind it may be switched off meanwhile. */
const isOffered = (groups: readonly SettingsGroup[], panel: SettingsPanel) =>
  groups.some(({ cards }) => cards.some(({ opens }) => 'panel' in opens && opens.panel === panel))

/** Keeps the key from elements around the field, such as a list that Escape would close. */
function clearOnEscape(event: KeyboardEvent, clear: () => void) {
  // The field calls this only while it holds text. Escape in an empty field therefore still
  // reaches the surrounding elements, as do all other keys.
  if (event.key !== 'Escape') return
  event.preventDefault()
  event.stopPropagation()
  clear()
}

/**
 * Gets the search already trimmed. The text may be one long word of up to 100 characters, hence
 * the wrapping at any place.
 */
const NothingFound = ({ search, onClear }: { search: string; onClear: () => void }) => (
  <div className="flex flex-col items-center rounded-lg border border-line bg-surface px-4 py-12 text-center">
    <SearchX size={40} aria-hidden className="text-faint" />
    <p className="my-4 max-w-full wrap-anywhere">“{search}” için sonuç bulunamadı</p>
    <Button look="secondary" onClick={onClear}>
      Aramayı temizle
    </Button>
  </div>
)

/** Other screens open the loyalty programme by the address, which then loses it: a reload mustn't open it again. */
function useLinkedPanel(hasLoyalty: boolean) {
  const { settings: modules } = useModuleViewer()
  const [params, setParams] = useSearchParams()
  // Null while no panel is open. Cards set it through the returned setter, the address through the
  // effect below.
  const [panel, setPanel] = useState<SettingsPanel | null>(null)
  // Input in another panel stays: the programme opens once that panel is closed.
  const isWanted = params.get(SETTINGS_PANEL_PARAM) === LOYALTY_SETTINGS_PANEL && !modules.isPending && !panel
  // Waits until the modules are no longer pending, since the loyalty card depends on them: a
  // decision before that could drop the parameter while the card is merely not there yet. Removing
  // the parameter makes `isWanted` false, so the next run ends at once.
  useEffect(() => {
    if (!isWanted) return
    // The parameter goes even if the programme isn't offered. Otherwise it would stay in the
    // address and open the programme unasked as soon as the module is switched on.
    if (hasLoyalty) setPanel('loyalty')
    // Replaces the history entry instead of adding one: going back would otherwise lead to the
    // address with the parameter and open the programme again.
    setParams(
      others => {
        // Only this parameter is removed, the rest of the query stays.
        others.delete(SETTINGS_PANEL_PARAM)
        return others
      },
      { replace: true },
    )
  }, [isWanted, hasLoyalty, setParams])
  // `as const` makes this a tuple, so the caller gets the value and the setter with their own
  // types, not an array of either.
  return [panel, setPanel] as const
}
