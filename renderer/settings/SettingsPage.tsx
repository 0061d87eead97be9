/*
 * Shows the settings page, where an owner whose business has the customers module finds a card
 * that opens the loyalty settings. The module settings decide whether the card appears and whether
 * the loyalty settings are requested at all. The panel opens by a click or by a parameter in the
 * address, and both set the same state.
 */
import { useQuery } from '@tanstack/react-query'
import { Gift } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useSearchParams } from 'react-router'
import { isModuleEnabled } from '@/app/menuVisibility'
import { LoyaltySettingsModal } from '@/common/loyalty/LoyaltySettingsModal'
import { loyaltySettingsSummary } from '@/common/loyalty/ruleTexts'
import { loyaltySettingsQuery } from '@/services/api/loyalty'
import { moduleSettingsQuery } from '@/services/moduleSettings'
import { useIsOwner } from '@/services/session'
import { PageHeader } from '@/ui/PageHeader'
import { LOYALTY_SETTINGS_PANEL, SETTINGS_PANEL_PARAM } from '@/utils/paths'

export default function SettingsPage() {
  const modules = useQuery(moduleSettingsQuery())
  // `useIsOwner` stands before `&&` because a hook has to run on each render; behind it, the call
  // could be skipped.
  const isLoyaltyAvailable = useIsOwner() && isModuleEnabled(modules.data ?? [], 'customers')
  const loyalty = useQuery({ ...loyaltySettingsQuery(), enabled: isLoyaltyAvailable })
  // The link is handled once the module settings have loaded. It may set the state for a user
  // without the loyalty card too, so the modal also checks `isLoyaltyAvailable`.
  const [isLoyaltyOpen, setLoyaltyOpen] = useLinkedPanel(LOYALTY_SETTINGS_PANEL, modules.isSuccess)
  return (
    <>
      <PageHeader title="Sistem Ayarları" subtitle="Uygulama ve işletme ayarlarını yönetin" />
      {isLoyaltyAvailable && (
        <section>
          <h2 className="mb-3 font-semibold text-faint text-sm">Müşteri İlişkileri</h2>
          <button
            type="button"
            className="flex w-full items-center gap-4 rounded-lg border border-line bg-surface p-4 text-left shadow-card hover:shadow-raised cw-md:w-1/2"
            onClick={() => setLoyaltyOpen(true)}
          >
            <span aria-hidden className="rounded-md bg-amber-soft p-2 text-amber-ink">
              <Gift size={20} />
            </span>
            <span>
              <span className="block font-medium">Müşteri Sadakat Programı</span>
              <span className="block text-muted text-sm">
                {loyaltySettingsSummary(loyalty.data, loyalty.isPending)}
              </span>
            </span>
          </button>
        </section>
      )}
      <LoyaltySettingsModal isOpen={isLoyaltyAvailable && isLoyaltyOpen} onClose={() => setLoyaltyOpen(false)} />
    </>
  )
}

/** Other screens open a panel by the address; it is taken out again, so that a reload doesn't open it once more. */
function useLinkedPanel(panel: string, isReady: boolean) {
  const [params, setParams] = useSearchParams()
  const [isOpen, setOpen] = useState(false)
  const wanted = params.get(SETTINGS_PANEL_PARAM)
  useEffect(() => {
    // Until the page is ready, the parameter stays in the address, and the effect runs again when
    // `isReady` changes.
    if (!isReady || wanted === null) return
    // A parameter that names another panel opens nothing here but is still removed.
    if (wanted === panel) setOpen(true)
    // Only this parameter goes; the others in the address stay. `replace` keeps the old address
    // out of the history, so that going back doesn't open the panel again. Afterwards `wanted` is
    // null and the next run of the effect ends early.
    setParams(
      others => {
        others.delete(SETTINGS_PANEL_PARAM)
        return others
      },
      { replace: true },
    )
  }, [isReady, wanted, panel, setParams])
  return [isOpen, setOpen] as const
}
