/*
 * Shows the chosen files as a grid of thumbnails under a line with their number and total size.
 * The list belongs to the caller: a click on a remove button hands back the same `ScanFile`
 * object, and the caller passes a new `files` array. While `isLocked` is true, the remove buttons
 * aren't rendered.
 */
import { FileText, X } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { useObjectUrl } from '@/ui/useObjectUrl'
import { type ScanFile, sizeText } from './scanFiles'

interface ChosenFilesProps {
  /**
   * No two may share both name and size, because these form the list key. `addScanFiles` keeps to
   * that.
   */
  files: ScanFile[]
  isLocked: boolean
  onRemove: (file: ScanFile) => void
}

/** The files to read, in the order in which they are sent. */
export const ChosenFiles = ({ files, isLocked, onRemove }: ChosenFilesProps) => (
  <section aria-label="Seçilen dosyalar">
    <p className="mb-2 font-medium">
      {files.length} dosya · {sizeText(files)}
    </p>
    <ul className="grid grid-cols-3 gap-3 cw-sm:grid-cols-5">
      {files.map(chosen => (
        <li key={`${chosen.file.name} ${chosen.file.size}`} className="relative min-w-0">
          <Thumbnail picture={chosen.thumbnail} />
          <p className="mt-1 truncate text-xs" title={chosen.file.name}>
            {chosen.file.name}
          </p>
          {!isLocked && (
            <IconButton
              icon={X}
              label={`${chosen.file.name} kaldır`}
              className="absolute top-1 right-1 size-6! bg-raised"
              onClick={() => onRemove(chosen)}
            />
          )}
        </li>
      ))}
    </ul>
  </section>
)

/**
 * `picture` is missing for a PDF and for a photo that the browser can't read. Both get the file
 * icon.
 */
function Thumbnail({ picture }: { picture?: File }) {
  const address = useObjectUrl(picture)
  return (
    <span className="flex aspect-square items-center justify-center overflow-hidden rounded-md border border-line bg-sunken text-faint">
      {address ? <img src={address} alt="" className="size-full object-cover" /> : <FileText size={28} aria-hidden />}
    </span>
  )
}
