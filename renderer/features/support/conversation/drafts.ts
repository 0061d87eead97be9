import { createStore, type StoreApi } from 'zustand'
import type { StagedSupportAttachment } from '@/services/api/supportTickets'
import { keptForSession } from '@/services/keptForSession'
import { onUserLeft } from '@/services/session'
import { forgetTriesWhen, type Tried } from '@/ui/tries'

interface Draft extends Tried {
  text: string
  isNote: boolean
  files: readonly StagedSupportAttachment[]
  /** Whether a file is being uploaded. It belongs to the message, whichever view sends it. */
  isUploading: boolean
}

const NOTHING: Draft = { text: '', isNote: false, files: [], isUploading: false }

/** A user's unsent reply to a ticket. The quick view and the ticket's page share it. */
export const replyDraft = keptForSession(
  () =>
    forgetTriesWhen(
      ({ text }) => text.trim() === '',
      createStore<Draft>(() => NOTHING),
    ),
  (draft, name) => {
    const { text, files, isUploading } = draft.getState()
    if (!text.trim() && files.length === 0 && !isUploading) return false
    return name.startsWith('team')
      ? { title: 'Destek Talepleri', page: '/admin/support-tickets' }
      : { title: 'Destek Taleplerim', page: '/support-tickets' }
  },
)

/**
 * Uploads one choice of files at a time, for `SupportAttachmentPicker`. Only signing out aborts the upload, not leaving
 * the page, because the draft is kept.
 */
export const uploadingOf = (draft: StoreApi<Draft>) => ({
  busy: draft.getState().isUploading,
  async run(upload: (signal: AbortSignal) => Promise<unknown>) {
    if (draft.getState().isUploading) return
    draft.setState({ isUploading: true })
    const controller = new AbortController()
    const stopListening = onUserLeft(() => controller.abort())
    try {
      await upload(controller.signal)
    } catch (error) {
      if (!controller.signal.aborted) throw error
    } finally {
      stopListening()
      draft.setState({ isUploading: false })
    }
  },
})
