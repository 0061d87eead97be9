/*
 * Turns the session, the mode store and several queries into what the menu needs: a viewer that
 * describes the user's access, and the counts of waiting messages. The role decides which queries
 * run, and the ticket count also waits for the module settings. An effect keeps an employee's
 * rights up to date, while for other roles it just loads the branches.
 */
import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { asAlertGate } from '@/services/alertQueries'
import { moduleSettingsQuery } from '@/services/api/modules'
import { outreachChatSummaryQuery } from '@/services/api/outreachChat'
import { resellerPanelQuery } from '@/services/api/resellerPanel'
import { supportTicketsApi } from '@/services/api/supportTickets'
import { useAuthStore, useOnlineSalesEnabled } from '@/services/session'
import { sidebarRole } from '@/shell/app/menuEntries'
import type { MenuViewer } from '@/shell/app/menuVisibility'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { useMayCustomizeModes } from '@/shell/modes/useModeMenu'
import { pollUntilLoadedInterval } from '@/utils/polling'
import { followRights } from './followRights'
import type { WaitingCounts } from './MenuCounts'

const SUPPORT_UNREAD_COUNT_QUERY_KEY = ['supportUnreadCount'] as const

const MINUTE_MS = 60_000

const unreadTicketsQuery = queryOptions({
  queryKey: SUPPORT_UNREAD_COUNT_QUERY_KEY,
  // An answer without a count becomes 0, since a query function must not return undefined.
  queryFn: async () => (await supportTicketsApi.getUnreadCount()).count ?? 0,
  meta: { shows: ['messages'] },
  refetchInterval: MINUTE_MS,
  staleTime: MINUTE_MS / 2,
})

/** Data that the layout keeps loaded for signed-in users: branches, modules, a reseller's profile, the menu counts. */
export function useLayoutData() {
  // Without a selector, any change of the session renders again, so hasModuleAccess is asked anew
  // after followRights has loaded other rights.
  const { user, hasModuleAccess, loadMyBranches } = useAuthStore()
  const role = sidebarRole(user?.role)
  const isBusinessUser = role === 'owner' || role === 'staff'
  const modules = useQuery({
    ...asAlertGate(moduleSettingsQuery()),
    enabled: isBusinessUser,
    refetchInterval: pollUntilLoadedInterval(),
    refetchIntervalInBackground: true,
  })
  const reseller = useQuery({ ...resellerPanelQuery(), enabled: role === 'reseller' })
  const readsTickets = isBusinessUser && modules.isSuccess && hasModuleAccess('support_tickets')
  const tickets = useQuery({ ...unreadTicketsQuery, enabled: readsTickets })
  const chats = useQuery({ ...outreachChatSummaryQuery, enabled: role === 'admin' })

  const queryClient = useQueryClient()
  // For staff, the returned stop function is the effect's cleanup and ends the timer when the role
  // changes or the layout goes. followRights loads the branches itself, so staff need no call
  // here.
  useEffect(() => {
    if (role === 'staff') return followRights(queryClient)
    loadMyBranches()
  }, [role, queryClient, loadMyBranches])

  const onlineSales = useOnlineSalesEnabled()
  const mayCustomizeModes = useMayCustomizeModes()
  const { mode, modeView, activeModuleKeys } = useDashboardModeStore()
  const isPanelView = isBusinessUser && mode !== null && modeView === 'panel'
  // In the panel view the mode's modules go along as panelMode, and modes can't be edited even by
  // someone who may customize them.
  const viewer: MenuViewer = {
    role,
    moduleSettings: modules.data ?? [],
    hasModuleAccess,
    panelMode: isPanelView ? { moduleKeys: activeModuleKeys, onlineSales } : undefined,
    mayEditModes: mayCustomizeModes && !isPanelView,
    hasCourierFleet: reseller.data?.reseller?.isCourierFleet === true,
  }
  // Queries that are disabled or still loading have no data and count as 0; an owner, for example,
  // has no unread chats.
  const counts: WaitingCounts = {
    unreadTickets: tickets.data ?? 0,
    unreadChats: chats.data?.unreadSessionCount ?? 0,
    waitingChats: chats.data?.waitingCount ?? 0,
  }
  return { viewer, isBusinessUser, counts }
}
