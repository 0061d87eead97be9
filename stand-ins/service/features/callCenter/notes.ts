/*
 * Lets agents and admins read and write notes about a business, and lets admins delete and resolve
 * them. The routes find a row of the shared notes table and change it in place, and the answers
 * that carry notes go through viewNote. An agent may edit only their own note and only for an
 * hour, while an admin skips those checks. Complaints and requests are the open items: only they
 * can be resolved, and countOpen counts those that still wait.
 */
import { CallNoteType } from '@/services/enums/calls'
import { del, feature, get, post, put } from '../../feature'
import { pageOf } from '../../lists'
import { fullName, tenants, type User } from '../../people'
import type { Service } from '../../service'
import { findTenant, forbidden, isAdmin, type Note, newestFirst, notes, refusal } from './records'

const EDITABLE_MS = 60 * 60_000

const isOpenItem = ({ type }: Note) => type === CallNoteType.Complaint || type === CallNoteType.Request

export const countOpen = (rows: readonly Note[], type: CallNoteType) =>
  rows.filter(note => note.type === type && !note.isResolved).length

/**
 * The window runs from creation, so an edit doesn't extend it: a note of 10:00 is closed at 11:00
 * sharp. An unreadable date gives NaN, which compares as false and counts as expired.
 */
const isFresh = (note: Note) => Date.now() - Date.parse(note.createdAt) < EDITABLE_MS

/**
 * canEdit holds for the moment of the answer. The edit route checks the same conditions again,
 * since the hour may run out while a form is open.
 */
export const viewNote = (service: Service, note: Note, user: User) => ({
  ...note,
  tenantName: tenants(service).find(note.tenantId)?.name ?? null,
  canEdit: isAdmin(user) || (note.agentUserId === user.id && isFresh(note)),
})

export function writeNote(
  service: Service,
  user: User,
  written: Pick<Note, 'tenantId' | 'type' | 'subject' | 'body'>,
  createdAt = new Date().toISOString(),
) {
  if (!(written.type in CallNoteType)) throw refusal(400, 'VALIDATION_ERROR', 'Not türü geçersiz.')
  return notes(service).add({ ...written, agentUserId: user.id, agentName: fullName(user), createdAt })
}

function findNote(service: Service, id: string) {
  const note = notes(service).find(id)
  if (!note) throw refusal(404, 'NOTE_NOT_FOUND')
  return note
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: [
    get('/call-center/tenants/:id/notes', ({ service, user, query }, id) => {
      // A missing type becomes 0 and a text that isn't a number becomes NaN. Both are falsy, so
      // the list then holds notes of every type.
      const type = Number(query.get('type'))
      const found = notes(service).all.filter(note => note.tenantId === id && (!type || note.type === type))
      const page = pageOf(newestFirst(found), query)
      return { ...page, items: page.items.map(note => viewNote(service, note, user)) }
    }),
    post('/call-center/notes', ({ service, user, body }) => {
      // An unknown business is refused here, before a note can be stored for it.
      const { id: tenantId } = findTenant(service, body.text('tenantId'))
      const written = { type: body.number('type'), subject: body.textOrNull('subject'), body: body.text('body') }
      return viewNote(service, writeNote(service, user, { tenantId, ...written }), user)
    }),
    put('/call-center/notes/:id', ({ service, user, body }, id) => {
      const note = findNote(service, id)
      const type: CallNoteType = body.number('type')
      if (!isAdmin(user)) {
        if (note.agentUserId !== user.id) throw forbidden()
        if (!isFresh(note)) throw refusal(409, 'NOTE_EDIT_WINDOW_EXPIRED')
        // An agent can turn a plain note into a complaint but can't turn a complaint into anything
        // else. isResolved matters by itself when an admin has given a resolved complaint another
        // type.
        if (type !== note.type && (note.isResolved || isOpenItem(note)))
          throw refusal(
            409,
            'NOTE_TYPE_LOCKED',
            'Şikayet/talep notlarının türü ve çözülmüş notlar temsilci tarafından değiştirilemez.',
          )
      }
      const updatedAt = new Date().toISOString()
      // The new values are read before anything is assigned, so a read that throws leaves the note
      // unchanged. createdAt stays, and with it the end of the editing window.
      Object.assign(note, { type, subject: body.textOrNull('subject'), body: body.text('body'), updatedAt })
      return viewNote(service, note, user)
    }),
    del('/call-center/notes/:id', ({ service, user }, id) => {
      if (!isAdmin(user)) throw forbidden()
      notes(service).remove(findNote(service, id).id)
    }),
    put('/call-center/notes/:id/resolve', ({ service, user, body }, id) => {
      const note = findNote(service, id)
      if (!isAdmin(user)) throw forbidden()
      if (!isOpenItem(note)) throw refusal(409, 'NOTE_NOT_RESOLVABLE')
      note.isResolved = body.flag('isResolved')
      // Reopening a note keeps its last solution; only the next solution replaces it.
      if (note.isResolved)
        Object.assign(note, {
          resolvedByName: fullName(user),
          resolvedAt: new Date().toISOString(),
          resolutionNote: body.textOrNull('resolutionNote'),
        })
    }),
  ],
})
