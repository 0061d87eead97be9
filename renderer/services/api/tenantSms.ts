/*
 * Reads and writes two separate things for one business: its SMS limits and its SMS provider
 * settings. Both sets of calls take the business's id in the address, and the two query factories
 * put the same id in their keys, so businesses never share a cache entry.
 */
import { queryOptions } from '@tanstack/react-query'
import { get, path, post, put, unwrapped } from '../http/calls'
import { getAccount, NEW_SMS_ACCOUNT, type ProviderTestResult, type SmsProviderSettings } from './providers'

/** How many SMS a business may send: per day, per week in campaigns, and per campaign. */
export type SmsLimits = Record<'dailySmsLimit' | 'campaignWeeklyLimit' | 'campaignMaxPerSend', number>

export interface TenantSmsLimits extends SmsLimits {
  /** True if the business has its own limits instead of the platform's. */
  isOverride: boolean
}

export interface TenantSmsSettings extends SmsProviderSettings {
  useCustomSmsProvider: boolean
}

/**
 * The order counts: the fields after the spread win over the same fields in `NEW_SMS_ACCOUNT`. The
 * result starts out enabled but without a provider of the business's own.
 */
export const NEW_TENANT_SMS: TenantSmsSettings = { ...NEW_SMS_ACCOUNT, isEnabled: true, useCustomSmsProvider: false }

export const tenantSmsLimitsApi = {
  getTenantSmsLimits: (tenantId: string) => unwrapped(get<TenantSmsLimits>(path`/tenants/${tenantId}/sms-limits`)),
  // `isOverride` isn't part of the input type, since it describes an answer. A whole
  // `TenantSmsLimits` variable would still be accepted here and would carry the flag along, so
  // pick out the three limits first.
  updateTenantSmsLimits: (tenantId: string, data: SmsLimits) => put(path`/tenants/${tenantId}/sms-limits`, data),
}

export const tenantSmsConfigApi = {
  // `NEW_TENANT_SMS` goes along as the template for this kind of account, which is why it must
  // have every field of `TenantSmsSettings`.
  getTenantSmsConfig: (tenantId: string) => getAccount(path`/tenants/${tenantId}/sms-config`, NEW_TENANT_SMS),
  updateTenantSmsConfig: (tenantId: string, data: TenantSmsSettings) =>
    put(path`/tenants/${tenantId}/sms-config`, data),
  /** Uses the stored settings. */
  testTenantSmsConfig: (tenantId: string, testPhone: string) =>
    unwrapped(post<ProviderTestResult>(path`/tenants/${tenantId}/sms-config/test`, { testPhone })),
}

export const tenantSmsLimitsQuery = (tenantId: string) =>
  queryOptions({
    queryKey: ['tenant-sms-limits', tenantId],
    queryFn: () => tenantSmsLimitsApi.getTenantSmsLimits(tenantId),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

/**
 * The limits have a different first key part, so invalidating these settings doesn't refetch them.
 */
export const tenantSmsConfigQuery = (tenantId: string) =>
  queryOptions({
    queryKey: ['tenant-sms-config', tenantId],
    queryFn: () => tenantSmsConfigApi.getTenantSmsConfig(tenantId),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })
