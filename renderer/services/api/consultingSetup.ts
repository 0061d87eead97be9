import { queryOptions } from '@tanstack/react-query'
import type { CaseFieldType } from '../enums/consulting'
import { getList, once, path, post, put, remove } from '../http/calls'

/** A kind of case, with the way that its cases go and what they hold. */
export interface CaseType {
  id: string
  name: string
  code?: string | null
  category?: string | null
  description?: string | null
  /** Of a new case that names no fee. */
  defaultFee?: number | null
  currency?: string | null
  defaultDurationDays?: number | null
  color?: string | null
  sortOrder: number
  isActive?: boolean
  stageCount?: number
  fieldDefinitionCount?: number
  documentTypeCount?: number
  caseCount?: number
}

/** A new record leaves out what is null; a changed one sends it, to clear it. */
export type CaseTypeInput = Omit<
  CaseType,
  'id' | 'stageCount' | 'fieldDefinitionCount' | 'documentTypeCount' | 'caseCount'
> & { icon?: null }

export interface CaseStage {
  id: string
  name: string
  sortOrder: number
  color?: string | null
  /** Where new cases begin. */
  isInitial?: boolean
  isFinal?: boolean
  /** Counts as a success in reports. */
  isSuccessStage?: boolean
  /** The longest that a case should stay; empty or 0 for no limit. */
  slaDays?: number | null
  caseCount?: number
}

export type CaseStageInput = Omit<CaseStage, 'id' | 'caseCount'>

export interface CaseFieldDefinition {
  id: string
  fieldKey: string
  label: string
  fieldType: CaseFieldType
  fieldTypeName?: string
  options?: string[] | null
  isRequired?: boolean
  helpText?: string | null
  sortOrder: number
  isActive?: boolean
}

export type CaseFieldDefinitionInput = Omit<CaseFieldDefinition, 'id' | 'fieldTypeName'>

/** A paper that every new case of a type begins to wait for. */
export interface ConsultingDocumentType {
  id: string
  name: string
  description?: string | null
  isRequired?: boolean
  hasExpiry?: boolean
  sortOrder: number
  isActive?: boolean
}

export type ConsultingDocumentTypeInput = Omit<ConsultingDocumentType, 'id'>

/** What a form leaves empty isn't sent with a new record. */
export const withoutNulls = (data: object) =>
  Object.fromEntries(Object.entries(data).filter(([, value]) => value !== null))

const SETTINGS = '/consulting/settings'

/** What belongs to one type of case. */
const partsOfType = <Row, Input extends object>(name: string, filter = {}) => {
  const family = `${SETTINGS}/${name}`
  return {
    getAll: (caseTypeId: string) => getList<Row>(family, { caseTypeId, ...filter }),
    create: (caseTypeId: string, data: Input, idempotencyKey?: string) =>
      post(family, withoutNulls({ caseTypeId, ...data }), once(idempotencyKey)),
    update: (id: string, data: Input) => put(`${family}${path`/${id}`}`, data),
    delete: (id: string) => remove(`${family}${path`/${id}`}`),
  }
}

export const caseTypesApi = {
  getAll: (filter: { search?: string; includeInactive: boolean }) =>
    getList<CaseType>(`${SETTINGS}/case-types`, filter),
  create: (data: CaseTypeInput, idempotencyKey?: string) =>
    post(`${SETTINGS}/case-types`, withoutNulls(data), once(idempotencyKey)),
  update: (id: string, data: CaseTypeInput) => put(`${SETTINGS}${path`/case-types/${id}`}`, data),
  delete: (id: string) => remove(`${SETTINGS}${path`/case-types/${id}`}`),
}

export const caseStagesApi = {
  ...partsOfType<CaseStage, CaseStageInput>('stages'),
  reorder: (caseTypeId: string, stageIds: readonly string[]) =>
    put(`${SETTINGS}/stages/reorder`, { caseTypeId, stageIds }),
}

export const caseFieldDefinitionsApi = partsOfType<CaseFieldDefinition, CaseFieldDefinitionInput>('field-definitions', {
  includeInactive: true,
})

export const consultingDocumentTypesApi = partsOfType<ConsultingDocumentType, ConsultingDocumentTypeInput>(
  'document-types',
  { includeInactive: true },
)

const meta = { shows: ['cases'] } as const

/** The types of which cases can be opened. */
export const caseTypesQuery = () =>
  queryOptions({
    queryKey: ['consulting-case-types'],
    queryFn: () => caseTypesApi.getAll({ includeInactive: false }),
    meta,
  })

export const caseStagesQuery = (caseTypeId: string) =>
  queryOptions({
    queryKey: ['consulting-stages', caseTypeId],
    queryFn: () => caseStagesApi.getAll(caseTypeId),
    meta,
  })

export const editedCaseTypesQuery = (filter: Parameters<typeof caseTypesApi.getAll>[0]) =>
  queryOptions({ queryKey: ['consulting-case-types', filter], queryFn: () => caseTypesApi.getAll(filter), meta })

export const fieldDefinitionsQuery = (caseTypeId: string) =>
  queryOptions({
    queryKey: ['consulting-field-definitions', caseTypeId],
    queryFn: () => caseFieldDefinitionsApi.getAll(caseTypeId),
    meta,
  })

export const documentTypesQuery = (caseTypeId: string) =>
  queryOptions({
    queryKey: ['consulting-document-types', caseTypeId],
    queryFn: () => consultingDocumentTypesApi.getAll(caseTypeId),
    meta,
  })
