import type { FiscalReceiptRequest, FiscalRegisterSetting } from '@bridge/fiscal'
import { queryOptions } from '@tanstack/react-query'
import { getList, once, path, post, put, remove } from '../http/calls'

/** A fiscal register of the business. `brand` is a key of the host's registry or, in old records, a display name. */
export interface FiscalRegister extends Omit<FiscalRegisterSetting, 'appNo' | 'useSimulator'> {
  id: string
  name: string
  model?: string | null
  isEnabled: boolean
  isDefault: boolean
  /** Set by the server alone; screens go by `isEnabled`. */
  isActive?: boolean
}

export type FiscalRegisterInput = Omit<FiscalRegister, 'id'>

export const fiscalRegisterApi = {
  getAll: () => getList<FiscalRegister>('/fiscal-register'),
  create: (data: FiscalRegisterInput, idempotencyKey: string) =>
    post<FiscalRegister>('/fiscal-register', data, once(idempotencyKey)),
  update: (id: string, data: FiscalRegisterInput) => put(path`/fiscal-register/${id}`, data),
  delete: (id: string) => remove(path`/fiscal-register/${id}`),
  // No screen uses the two requests below: only the host process can reach a fiscal register, the server can't.
  testConnection: (id: string) => post(path`/fiscal-register/${id}/test-connection`),
  issueReceipt: (id: string, data: FiscalReceiptRequest) => post(path`/fiscal-register/${id}/issue-receipt`, data),
}

export const fiscalRegistersQuery = () =>
  queryOptions({
    queryKey: ['fiscalRegisterSettings'],
    queryFn: () => fiscalRegisterApi.getAll(),
    meta: { shows: ['settings'] },
  })
