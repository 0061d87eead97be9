/*
 * Gathers all that belongs to one consulting case, and changes its notes and tasks. viewCaseFile
 * starts from the case row, collects the parts that carry its id or its type, and adds readable
 * names to them. What it includes depends on the user: payments need the owner, and documents need
 * the owner or the module right. The routes write to the same tables, so the next view of the case
 * shows their changes.
 */
import {
  CASE_FIELD_TYPE_LABELS,
  CaseTaskStatus,
  NOTE_TYPE_LABELS,
  PRIORITY_LABELS,
  TASK_STATUS_LABELS,
} from '@/services/enums/consulting'
import { mayUseModule } from '../../access'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { del, feature, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { customers } from '../customers/customers'
import { viewDocument } from './documents'
import { installmentsOf, paidForCase } from './installments'
import {
  type Case,
  caseDocuments,
  caseNotes,
  caseStages,
  caseTasks,
  fieldDefinitions,
  getCase,
  partners,
  partsOfCase,
  partsOfType,
  personName,
  requireRecord,
  stageMoves,
} from './records'

/**
 * Starts from the active field definitions of the case's type and not from the stored values. A
 * field without a value appears with null, and a value whose field was switched off stays stored
 * but isn't shown.
 */
const fieldsOf = (tenant: Tenant, { caseTypeId, values }: Case) =>
  partsOfType(fieldDefinitions(tenant).all, caseTypeId)
    .filter(({ isActive }) => isActive)
    .map(({ id: fieldDefinitionId, label, fieldType, isRequired, options, helpText }) => ({
      fieldDefinitionId,
      label,
      fieldType,
      fieldTypeName: CASE_FIELD_TYPE_LABELS[fieldType],
      isRequired,
      options,
      helpText,
      value: values[fieldDefinitionId] ?? null,
    }))

/**
 * The details that only the page of one case shows. Only the owner gets the payments. Employees get the documents if
 * they may use the module of the documents.
 */
export function viewCaseFile({ service, tenant, user }: Call, row: Case) {
  const name = (id: string | null) => personName(service, tenant, id)
  const isOwner = user.role === 'SalonOwner'
  const seesDocuments = isOwner || mayUseModule(user.moduleKeys, 'consulting_documents', false)
  // Everything that isn't taken out here goes to the client through own, so a new internal field
  // of a case has to be added to this list.
  const { stageId, values: _, openedAt: _openedAt, saleId: _saleId, stageSince: _since, ...own } = row
  // The two restricted flags let the client tell an empty list from a withheld one. Notes and
  // stage moves are reversed to show the last added first; map has made a new array by then, so
  // the table keeps its order. A task is compared by day only: one due on the 10th becomes overdue
  // on the 11th, and only while its status is below Completed.
  return {
    ...own,
    currentStageId: stageId,
    customerPhone: customers(tenant).find(row.customerId)?.phone,
    partnerName: partners(tenant).find(row.partnerId ?? '')?.name,
    paidAmount: paidForCase(tenant, row),
    stages: partsOfType(caseStages(tenant).all, row.caseTypeId),
    fieldValues: fieldsOf(tenant, row),
    documents: seesDocuments ? partsOfCase(caseDocuments(tenant).all, row.id).map(viewDocument) : [],
    documentsRestricted: !seesDocuments,
    payments: isOwner ? installmentsOf(tenant, row.id) : [],
    paymentsRestricted: !isOwner,
    notes: partsOfCase(caseNotes(tenant).all, row.id)
      .map(note => ({
        ...note,
        interactionTypeName: NOTE_TYPE_LABELS[note.interactionType],
        staffName: name(note.staffId),
      }))
      .reverse(),
    tasks: partsOfCase(caseTasks(tenant).all, row.id).map(task => ({
      ...task,
      statusName: TASK_STATUS_LABELS[task.status],
      priorityName: PRIORITY_LABELS[task.priority],
      assignedStaffName: name(task.assignedStaffId),
      isOverdue:
        task.dueDate !== null && task.dueDate.slice(0, 10) < dayIn(0) && task.status < CaseTaskStatus.Completed,
    })),
    stageHistory: partsOfCase(stageMoves(tenant).all, row.id)
      .map(({ changedBy: changedByName, ...move }) => ({ ...move, changedByName }))
      .reverse(),
  }
}

/**
 * Serves creating and changing alike, so a change replaces all of these fields, and a description
 * that isn't sent becomes empty. The status isn't read here because only a change takes one from
 * the request.
 */
const readTask = ({ body }: Call) => ({
  title: body.text('title'),
  description: body.text('description', ''),
  priority: body.number('priority'),
  assignedStaffId: body.textOrNull('assignedStaffId'),
  dueDate: body.textOrNull('dueDate'),
})

feature({
  module: 'consulting_cases',
  routes: [
    post('/consulting/cases/:id/notes', ({ tenant, user, body }, id) => {
      // The case is looked up before the note is added. A duration of 0 is stored as null. The
      // note belongs to the chosen employee, otherwise to the user's own staff record, and to the
      // user's account if there is none.
      caseNotes(tenant).add({
        caseId: getCase(tenant, id).id,
        interactionType: body.number('interactionType'),
        interactionDate: new Date().toISOString(),
        content: body.text('content'),
        durationMinutes: body.number('durationMinutes', 0) || null,
        staffId: body.text('staffId', '') || (user.staffId ?? user.id),
      })
    }),
    del('/consulting/cases/notes/:id', ({ tenant }, id) => {
      // Looks the note up first, so an unknown id is refused with its own code.
      caseNotes(tenant).remove(requireRecord(caseNotes(tenant).find(id), 'NOTE_NOT_FOUND').id)
    }),
    post('/consulting/cases/:id/tasks', (call, id) => {
      caseTasks(call.tenant).add({ ...readTask(call), caseId: getCase(call.tenant, id).id })
    }),
    put('/consulting/tasks/:id', (call, id) => {
      const task = requireRecord(caseTasks(call.tenant).find(id), 'TASK_NOT_FOUND')
      const status = call.body.number('status')
      // Saving a completed task again keeps its first time: completed at 9:00 and renamed at
      // 11:00, it still says 9:00. Any other status clears the time, so completing the task anew
      // sets a new one.
      const completedAt = status === CaseTaskStatus.Completed ? (task.completedAt ?? new Date().toISOString()) : null
      // readTask gives no caseId, so a task can't move to another case. All values are read before
      // the assignment, and a read that throws leaves the task as it was.
      Object.assign(task, { ...readTask(call), status, completedAt })
    }),
    del('/consulting/tasks/:id', ({ tenant }, id) => {
      caseTasks(tenant).remove(requireRecord(caseTasks(tenant).find(id), 'TASK_NOT_FOUND').id)
    }),
  ],
})
