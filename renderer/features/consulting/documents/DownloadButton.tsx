/*
 * Shows a button that opens a document's stored file, or nothing when there is no file.
 */
import { Download } from 'lucide-react'
import type { ConsultingDocument } from '@/services/api/consulting'
import { IconButton } from '@/ui/Button'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { showApiErrorToast } from '@/utils/apiErrors'
import { consultingErrorText } from '../errorText'
import { openDocumentFile } from './documentFile'

export function DownloadButton({ document }: { document: ConsultingDocument }) {
  const opening = useSingleFlight()
  // Has to stay below the hook: React needs the same hooks to run in each render, also when a file
  // appears later.
  if (!document.objectName) return null
  // The error is caught here, so `opening.run` gets a promise that ends normally after the toast.
  const open = () =>
    openDocumentFile(document).catch(error =>
      showApiErrorToast(error, 'Dosya indirilemedi', { errorText: consultingErrorText }),
    )
  return <IconButton icon={Download} label="İndir" disabled={opening.busy} onClick={() => opening.run(open)} />
}
