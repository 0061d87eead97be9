import type { Dispatch, SetStateAction } from 'react'
import type { StagedSupportAttachment, supportTicketsApi } from '@/services/api/supportTickets'

type FileCalls = Pick<typeof supportTicketsApi, 'uploadAttachment' | 'deleteAttachment'>

/** The files of a ticket or message that is being written. They are uploaded as soon as they are chosen. */
export const ticketFiles = (
  { uploadAttachment, deleteAttachment }: FileCalls,
  staged: readonly StagedSupportAttachment[],
  setStaged: Dispatch<SetStateAction<readonly StagedSupportAttachment[]>>,
) => ({
  hasFiles: staged.length > 0,
  /** For the request, which leaves out an empty list. */
  attachmentIds: staged.length > 0 ? staged.map(({ id }) => id) : undefined,
  /** For `SupportAttachmentPicker`. */
  picker: { value: staged, onChange: setStaged, upload: uploadAttachment, remove: deleteAttachment },
})
