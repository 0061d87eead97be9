/*
 * Keeps the papers that a case needs: lists them over all cases, adds and edits them, and records
 * whether they arrived and were accepted. Expiry isn't a stored status but follows from the expiry
 * date whenever a document is shown. The view, the filters and the status route all rest on that
 * split.
 */
import { DOCUMENT_STATUS_LABELS, ConsultingDocumentStatus as Status } from '@/services/enums/consulting'
import { daysBetween } from '@/utils/days'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { del, feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import {
  type CaseDocument,
  caseDocuments,
  cases,
  customerName,
  getCase,
  isExpired,
  partsOfCase,
  refused,
  requireRecord,
} from './records'

/**
 * `daysToExpiry` is 0 on the last day and negative after it. Without an expiry date it stays
 * empty, as there is nothing to count.
 */
export const viewDocument = (document: CaseDocument) => ({
  ...document,
  statusName: DOCUMENT_STATUS_LABELS[document.status],
  isExpired: isExpired(document),
  daysToExpiry: document.expiryDate && daysBetween(dayIn(0), document.expiryDate),
})

function list({ tenant, query }: Call) {
  const rows = caseDocuments(tenant).all.flatMap(document => {
    const owner = cases(tenant).get(document.caseId)
    const { caseNo, title: caseTitle, customerId } = owner
    return { ...viewDocument(document), caseNo, caseTitle, customerName: customerName(tenant, customerId) ?? '' }
  })
  const found = selectRows(rows.reverse(), query, {
    search: ['name', 'caseNo', 'caseTitle', 'customerName'],
    filters: {
      // An approved document that has expired is found under Expired and no longer under Approved,
      // so each document matches one status only.
      status: (row, wanted) =>
        Number(wanted) === Status.Expired ? row.isExpired : !row.isExpired && row.status === Number(wanted),
      // With 30, documents that expire from today up to 30 days ahead match. Those already past
      // and those without a date are left out.
      expiringInDays: ({ daysToExpiry }, days) =>
        typeof daysToExpiry === 'number' && daysToExpiry >= 0 && daysToExpiry <= Number(days),
      missingOnly: ({ status }) => status === Status.Missing,
    },
  })
  return pageOf(found, query)
}

const getDocument = (tenant: Tenant, id: string) => requireRecord(caseDocuments(tenant).find(id), 'DOCUMENT_NOT_FOUND')

const described = ({ body }: Call) => ({
  name: body.text('name'),
  isRequired: body.flag('isRequired', false),
  expiryDate: body.textOrNull('expiryDate'),
  notes: body.text('notes', ''),
})

feature({
  module: 'consulting_documents',
  routes: [
    get('/consulting/documents', list),
    post('/consulting/documents', call => {
      const { tenant, body } = call
      // The lookup refuses an unknown case before anything is added.
      const { id: caseId } = getCase(tenant, body.text('caseId'))
      const sortOrder = partsOfCase(caseDocuments(tenant).all, caseId).length
      caseDocuments(tenant).add({ ...described(call), caseId, sortOrder })
    }),
    put('/consulting/documents/:id', (call, id) => {
      const { tenant, body } = call
      // An edit writes all of these fields, not just those sent: notes left out become empty, and
      // `isRequired` becomes false. A file size of 0 is stored as null.
      Object.assign(getDocument(tenant, id), {
        ...described(call),
        fileUrl: body.textOrNull('fileUrl'),
        objectName: body.textOrNull('objectName'),
        fileName: body.textOrNull('fileName'),
        contentType: body.textOrNull('contentType'),
        fileSize: body.number('fileSize', 0) || null,
        sortOrder: body.number('sortOrder'),
      })
    }),
    put('/consulting/documents/:id/status', ({ tenant, body }, id) => {
      const document = getDocument(tenant, id)
      const status = body.number('status')
      const rejectionReason = body.text('rejectionReason', '')
      // Expired can't be set by hand, since the date decides it. A rejection needs a reason.
      if (status === Status.Expired || (status === Status.Rejected && !rejectionReason))
        throw refused('VALIDATION_ERROR')
      // The first status other than Missing sets the time of receipt, and later changes keep it.
      // Going back to Missing clears it, so a new arrival gets a new time.
      const receivedAt = status === Status.Missing ? null : (document.receivedAt ?? new Date().toISOString())
      Object.assign(document, { status, receivedAt, rejectionReason })
    }),
    del('/consulting/documents/:id', ({ tenant }, id) => {
      caseDocuments(tenant).remove(getDocument(tenant, id).id)
    }),
  ],
})
