import { queryOptions } from '@tanstack/react-query'
import { type CallOptions, get, put, remove, unwrapped, upload } from '../http/calls'
import { getAccount, type LastProviderTest, type MailAccount, NEW_MAIL_ACCOUNT } from './providers'
import type { Reseller, ResellerStats } from './resellers'

/** The signed-in reseller's own data. */
export interface ResellerPanelMe {
  reseller?: Omit<Reseller, 'notes'>
  stats?: Omit<ResellerStats, 'adminUserCount'>
}

export type ResellerProfile = Record<'brandName' | 'contactEmail' | 'contactPhone', string> &
  Record<'primaryColor' | 'address', string | null>

/** The account through which the reseller's mails go out. */
export interface ResellerEmailConfig extends MailAccount, LastProviderTest {
  hasPassword?: boolean
}

export const resellerPanelApi = {
  getMe: () => unwrapped(get<ResellerPanelMe>('/reseller-panel/me')),
  updateProfile: (data: ResellerProfile) => put('/reseller-panel/profile', data),
  uploadLogo: (file: Blob, onProgress?: (percent: number) => void, signal?: CallOptions['signal']) =>
    unwrapped(upload<{ logoUrl?: string | null }>('/reseller-panel/logo', 'file', file, { onProgress, signal })),
  deleteLogo: () => remove('/reseller-panel/logo'),
  getEmailConfig: () => getAccount<ResellerEmailConfig>('/reseller-panel/email-config', NEW_MAIL_ACCOUNT),
  updateEmailConfig: (data: MailAccount) => put('/reseller-panel/email-config', data),
}

export const resellerPanelQuery = () =>
  queryOptions({
    queryKey: ['reseller-panel-me'],
    queryFn: () => resellerPanelApi.getMe(),
    meta: { shows: ['businesses'] },
    staleTime: 5 * 60_000,
  })

export const resellerEmailQuery = () =>
  queryOptions({
    queryKey: ['reseller-email-config'],
    queryFn: () => resellerPanelApi.getEmailConfig(),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })
