import { queryOptions } from '@tanstack/react-query'
import type { CaseFieldType } from '../enums/consulting'
import { getList, once, path, post, put, remove } from '../http/calls'

/** A kind of case. Defines the stages, fields and documents of its cases. */
export interface CaseType {
  id: string
  name: string
  code?: string | null
  category?: string | null
  description?: string | null
  /** Fee of a new case for which none is entered. */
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

/** Null fields are omitted from a new record. In an update they are sent, to clear the stored values. */
export type CaseTypeInput = Omit<
  CaseType,
  'id' | 'stageCount' | 'fieldDefinitionCount' | 'documentTypeCount' | 'caseCount'
> & { icon?: null }

export interface CaseStage {
  id: string
  name: string
  sortOrder: number
  color?: string | null
  /** New cases start in this stage. */
  isInitial?: boolean
  isFinal?: boolean
  /** Counts as a success in reports. */
  isSuccessStage?: boolean
  /** Days that a case may stay in the stage. Null or 0 for no limit. */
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

/** A document that every new case of the type needs. */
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

/** For new records: fields that were left empty in the form aren't sent. */
export const withoutNulls = (data: object) =>
  Object.fromEntries(Object.entries(data).filter(([, value]) => value !== null))

const SETTINGS = '/consulting/settings'

/** Requests for records that belong to one case type, such as its stages. */
const partsOfType = <Row, Input extends object>(name: string, filter = {}) => {
  const family = `${SETTINGS}/${name}`
  return {
    getAll: (caseTypeId: string) => getList<Row>(family, { caseTypeId, ...filter }),
    create: (caseTypeId: string, data: Input, idempotencyKey: string) =>
      post(family, withoutNulls({ caseTypeId, ...data }), once(idempotencyKey)),
    update: (id: string, data: Input) => put(`${family}${path`/${id}`}`, data),
    delete: (id: string) => remove(`${family}${path`/${id}`}`),
  }
}

export const caseTypesApi = {
  getAll: (filter: { search?: string; includeInactive: boolean }) =>
    getList<CaseType>(`${SETTINGS}/case-types`, filter),
  create: (data: CaseTypeInput, idempotencyKey: string) =>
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

/** Only active types, for which cases can be opened. */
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
