/*
 * Manages what a case is built from: types, stages, fields and document types. Users of the
 * consulting modules can read types and stages, while the changes are for the owner. Hooks on the
 * resources keep the tables consistent: they refuse to remove what a case still uses, keep one
 * start stage per type and field keys unique, and number the stages without gaps.
 */
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import { includeInactive, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { resource } from '../../resources'
import {
  CONSULTING_MODULES,
  caseStages,
  cases,
  caseTypes,
  documentTypes,
  fieldDefinitions,
  partsOfType,
  refused,
  requireRecord,
} from './records'

function listTypes({ tenant, query }: Call) {
  const rules = { search: ['name', 'code', 'category'], filters: { includeInactive } } as const
  // One counter serves four tables, since their rows all carry a caseTypeId.
  const count = (rows: { caseTypeId: string }[], id: string) => rows.filter(row => row.caseTypeId === id).length
  return selectRows(caseTypes(tenant).all, query, rules)
    .sort((a, b) => a.sortOrder - b.sortOrder)
    .map(type => ({
      ...type,
      stageCount: count(caseStages(tenant).all, type.id),
      fieldDefinitionCount: count(fieldDefinitions(tenant).all, type.id),
      documentTypeCount: count(documentTypes(tenant).all, type.id),
      caseCount: count(cases(tenant).all, type.id),
    }))
}

/**
 * Returns a new array that can be sorted or filtered freely, but holding the row objects
 * themselves, so a change to a stage in it isn't confined to the array.
 */
const stagesInOrder = (tenant: Tenant, caseTypeId: string) => partsOfType(caseStages(tenant).all, caseTypeId)

function numberStages(stages: { sortOrder: number }[]) {
  // Writes the position into each stage, so callers must pass the whole set of one type in its
  // final order.
  for (const [index, stage] of stages.entries()) stage.sortOrder = index
}

const typeIn = ({ query }: Call) => query.get('caseTypeId') ?? ''

feature({
  module: CONSULTING_MODULES,
  routes: [
    get('/consulting/settings/case-types', listTypes),
    get('/consulting/settings/stages', call =>
      stagesInOrder(call.tenant, typeIn(call)).map(stage => ({
        ...stage,
        caseCount: cases(call.tenant).all.filter(({ stageId }) => stageId === stage.id).length,
      })),
    ),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: [
    resource('/consulting/settings/case-types', caseTypes, {
      only: ['create', 'update', 'remove'],
      beforeRemove({ id }, { tenant }) {
        if (cases(tenant).all.some(({ caseTypeId }) => caseTypeId === id)) throw refused('CASE_TYPE_IN_USE')
      },
    }),
    put('/consulting/settings/stages/reorder', ({ tenant, body }) => {
      const order = body.texts('stageIds')
      const stages = stagesInOrder(tenant, body.text('caseTypeId'))
      // The position in the list sent by the client decides: for "b, a", b gets 0 and a gets 1.
      // Taking the stages from the type, not from the list, keeps ids of other types out.
      numberStages(stages.sort((a, b) => order.indexOf(a.id) - order.indexOf(b.id)))
    }),
    resource('/consulting/settings/stages', caseStages, {
      only: ['create', 'update', 'remove'],
      // The own id is passed over, or the stage being saved could lose the mark that it has just
      // received.
      check({ id, caseTypeId, isInitial }, { tenant }) {
        requireRecord(caseTypes(tenant).find(caseTypeId), 'CASE_TYPE_NOT_FOUND')
        // A type has one start stage, so the mark is taken from the others.
        if (isInitial)
          for (const other of stagesInOrder(tenant, caseTypeId)) if (other.id !== id) other.isInitial = false
      },
      beforeRemove({ id, caseTypeId }, { tenant }) {
        if (cases(tenant).all.some(({ stageId }) => stageId === id)) throw refused('STAGE_IN_USE')
        // Closes the gap before the stage goes: removing the middle one of 0, 1 and 2 leaves 0 and
        // 1. It comes after the refusal, so a stage in use changes nothing.
        numberStages(stagesInOrder(tenant, caseTypeId).filter(stage => stage.id !== id))
      },
    }),
    get('/consulting/settings/field-definitions', call => partsOfType(fieldDefinitions(call.tenant).all, typeIn(call))),
    resource('/consulting/settings/field-definitions', fieldDefinitions, {
      only: ['create', 'update', 'remove'],
      check({ id, caseTypeId, fieldKey }, { tenant }) {
        // Leaves out the definition being saved, so that it can keep its key in an update.
        // Different types may use the same key.
        const others = partsOfType(fieldDefinitions(tenant).all, caseTypeId).filter(other => other.id !== id)
        if (others.some(other => other.fieldKey === fieldKey)) throw refused('DUPLICATE_FIELD_KEY')
      },
    }),
    get('/consulting/settings/document-types', call => partsOfType(documentTypes(call.tenant).all, typeIn(call))),
    resource('/consulting/settings/document-types', documentTypes, { only: ['create', 'update', 'remove'] }),
  ],
})
