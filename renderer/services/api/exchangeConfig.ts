/*
 * Reads, stores and tests the platform's connection to its telephone exchange. What is read may
 * have gaps, whereas an update takes a complete `ExchangeSettings`, so a form has to fill the gaps
 * before it saves.
 */
import { queryOptions } from '@tanstack/react-query'
import type { DialOrder } from '../enums/calls'
import { get, post, put } from '../http/calls'
import type { LastProviderTest, ProviderTestResult } from './providers'

/** How the platform reaches its telephone exchange. */
export interface ExchangeSettings {
  isEnabled: boolean
  useSmsCredentials: boolean
  /** The server fetches duration, end and recording of the calls from the exchange. */
  cdrSyncEnabled: boolean
  username: string
  password: string
  trunk: string
  originateBaseUrl: string | null
  reportBaseUrl: string | null
  ringTimeoutSeconds: number
  timeoutSeconds: number
  originateOrder: DialOrder
}

/**
 * Makes each setting optional and nullable: `trunk: string` becomes `trunk?: string | null`. A
 * field added to `ExchangeSettings` appears here by itself.
 */
export type ExchangeConfig = { [Name in keyof ExchangeSettings]?: ExchangeSettings[Name] | null } & LastProviderTest & {
    hasPassword?: boolean
    smsCredentialsAvailable?: boolean
    originateUsesPlainHttp?: boolean
  }

interface ExchangeTestResult extends ProviderTestResult {
  errorCode?: string | null
  warning?: string | null
}

export const exchangeConfigApi = {
  getNetsantralConfig: () => get<ExchangeConfig>('/admin/config/netsantral'),
  updateNetsantralConfig: (data: ExchangeSettings) => put('/admin/config/netsantral', data),
  // Sends no settings along, so values that are still unsaved in a form aren't part of the
  // request.
  testNetsantral: () => post<ExchangeTestResult>('/admin/config/netsantral/test'),
}

export const exchangeConfigQuery = queryOptions({
  queryKey: ['netsantralConfig'],
  queryFn: exchangeConfigApi.getNetsantralConfig,
  meta: { shows: ['businesses'] },
  staleTime: 0,
})
