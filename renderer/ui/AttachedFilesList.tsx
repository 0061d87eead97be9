/*
 * Shows the files of a saved record as thumbnail buttons, and opens the pressed one in a viewer.
 * The record's JSON text becomes a list of object names, `useStoredFiles` turns these into
 * viewable files, and the index in `viewed` decides which one is open.
 */
import { useState } from 'react'
import { parseJson } from '@/utils/foreignData'
import { AttachmentViewer, FileThumbnail } from './AttachmentViewer'
import { useStoredFiles } from './storedFiles'

/** The object names in a record's `attachments`, which is a string with a JSON list. */
function parseAttachments(text: string | null | undefined): string[] {
  // Whatever doesn't parse to a list counts as no files, and entries that aren't strings are
  // dropped: `["a.pdf", 3]` gives one name.
  const names = parseJson(text ?? '')
  return Array.isArray(names) ? names.filter(name => typeof name === 'string') : []
}

export const attachmentCount = (attachments: string | null | undefined) => parseAttachments(attachments).length

/** The files attached to a saved record; nothing when there are none. */
export function AttachedFilesList({ attachments }: { attachments: string | null | undefined }) {
  const files = useStoredFiles(parseAttachments(attachments))
  // An index into `files`, or null while the viewer is closed. The first file has index 0, hence
  // the comparison with null below.
  const [viewed, setViewed] = useState<number | null>(null)
  if (files.length === 0) return null
  return (
    <section>
      <h3 className="mb-2 text-sm font-medium">Ekli Dosyalar ({files.length})</h3>
      <div className="flex flex-wrap gap-2">
        {files.map((file, index) => (
          <button
            key={index}
            type="button"
            aria-label={file.name}
            title={file.name}
            className="size-16 overflow-hidden rounded-md border border-line"
            onClick={() => setViewed(index)}
          >
            <FileThumbnail file={file} />
          </button>
        ))}
      </div>
      {viewed !== null && (
        <AttachmentViewer
          files={files}
          currentIndex={viewed}
          onIndexChange={setViewed}
          onClose={() => setViewed(null)}
        />
      )}
    </section>
  )
}
