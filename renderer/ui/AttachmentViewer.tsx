/*
 * Shows files over the whole window, one at a time, with a strip of thumbnails to switch between
 * several. The caller owns the current index: keys, arrow buttons and the strip only report a new
 * one through `onIndexChange`. Pictures are shown straight from their address, while documents are
 * fetched first and then framed from a local object URL. A file without an address shows a loading
 * state in the meantime.
 */
import { ChevronLeft, ChevronRight, ExternalLink, FileText, X } from 'lucide-react'
import { useEffect, useState } from 'react'
import { IconButton } from './Button'
import { DialogLayer } from './DialogLayer'
import { LoadingState } from './loading'

export interface ViewedFile {
  name: string
  /** Undefined until the server has sent it. */
  address?: string
  /** False for a document, which the browser's own viewer shows. */
  isPicture: boolean
}

interface AttachmentViewerProps {
  files: readonly ViewedFile[]
  /**
   * Counts from 0, while the header counts from 1.
   */
  currentIndex: number
  onIndexChange: (index: number) => void
  onClose: () => void
}

const BAR_BUTTON = 'text-on-tone hover:bg-on-tone/20 hover:text-on-tone'

/** Files over the whole window, above every dialog. */
export function AttachmentViewer({ files, currentIndex, onIndexChange, onClose }: AttachmentViewerProps) {
  // An index outside the list, for example after the list became shorter, renders nothing.
  // `onClose` isn't called then.
  const file = files[currentIndex]
  if (!file) return null
  const isAlone = files.length === 1
  // Wraps around at both ends. Adding the length keeps the remainder from becoming negative: with
  // 3 files, a step of -1 from index 0 gives (0 - 1 + 3) % 3 = 2. A single file leads back to
  // itself.
  const step = (by: number) => onIndexChange((currentIndex + by + files.length) % files.length)
  const handleKey = (key: string) => {
    if (key === 'Escape') onClose()
    if (key === 'ArrowLeft') step(-1)
    if (key === 'ArrowRight') step(1)
  }
  // The box inside fills the layer but ignores the pointer, so that a press beside its children
  // reaches what lies behind it. The children accept the pointer again.
  return (
    <DialogLayer level={70} isDark onKey={handleKey} onBackdropClick={onClose}>
      <div
        role="dialog"
        aria-modal="true"
        aria-label={file.name}
        className="pointer-events-none relative flex size-full flex-col items-center justify-between gap-4 text-on-tone *:pointer-events-auto"
      >
        <header className="flex w-full items-center gap-2">
          <h2 className="mr-auto min-w-0 truncate">
            {!isAlone && `${currentIndex + 1} / ${files.length} — `}
            {file.name}
          </h2>
          {file.address?.startsWith('http') && (
            <a
              href={file.address}
              target="_blank"
              rel="noopener noreferrer"
              title="Yeni sekmede aç"
              aria-label="Yeni sekmede aç"
              className={`inline-flex size-8 items-center justify-center rounded-md ${BAR_BUTTON}`}
            >
              <ExternalLink size={18} aria-hidden />
            </a>
          )}
          <IconButton icon={X} label="Kapat" className={BAR_BUTTON} onClick={onClose} />
        </header>
        <Content file={file} />
        {/* Without a stop after it, Tab would skip a document, or lead from it to a button behind the viewer. */}
        {isAlone ? (
          <span tabIndex={file.isPicture ? undefined : 0} />
        ) : (
          <Strip files={files} currentIndex={currentIndex} onIndexChange={onIndexChange} />
        )}
        {!isAlone && (
          <>
            <IconButton
              icon={ChevronLeft}
              label="Önceki"
              className={`absolute top-1/2 left-0 ${BAR_BUTTON}`}
              onClick={() => step(-1)}
            />
            <IconButton
              icon={ChevronRight}
              label="Sonraki"
              className={`absolute top-1/2 right-0 ${BAR_BUTTON}`}
              onClick={() => step(1)}
            />
          </>
        )}
      </div>
    </DialogLayer>
  )
}

function Content({ file: { name, address, isPicture } }: { file: ViewedFile }) {
  if (!address) return <LoadingState message="Yükleniyor..." />
  if (isPicture) return <img src={address} alt={name} className="max-h-[80vh] max-w-[85vw] object-contain" />
  // The key gives each address a new frame. Otherwise the content or the failure of the previous
  // document would still show while the next one loads.
  return <DocumentFrame key={address} name={name} address={address} />
}

/**
 * Fetches the document first, because the content policy forbids frames from the file server. The document always
 * counts as text or PDF, whatever type its sender claims: a web page in the frame could ask for the user's password.
 */
function DocumentFrame({ name, address }: { name: string; address: string }) {
  // Undefined while the document loads, then either its object URL or 'failed'.
  const [content, setContent] = useState<string | 'failed'>()
  useEffect(() => {
    let url = ''
    // Ends a download that is no longer wanted, so that a late answer can't replace the state.
    const request = new AbortController()
    fetch(address, { signal: request.signal })
      .then(async answer => {
        // `fetch` doesn't reject for a status such as 404. Without this line, the server's error
        // page would be shown as the document.
        if (!answer.ok) throw new Error(answer.statusText)
        const document = await answer.blob()
        // The type must end after `text/plain` or go on with a semicolon:
        // `text/plain;charset=utf-8` stays text, while `text/html` becomes PDF and so is never
        // rendered as a page.
        const type = /^text\/plain(;|$)/.test(document.type) ? 'text/plain' : 'application/pdf'
        url = URL.createObjectURL(new Blob([document], { type }))
        setContent(url)
      })
      .catch(() => request.signal.aborted || setContent('failed'))
    // Runs when the address changes or the viewer closes. The `catch` above ignores the failure
    // that the abort causes. The object URL has to be released by hand, because the browser
    // otherwise keeps the document in memory for as long as the page lives.
    return () => {
      request.abort()
      URL.revokeObjectURL(url)
    }
  }, [address])
  if (!content) return <LoadingState message="Yükleniyor..." />
  if (content === 'failed') return <p>Bu belge burada gösterilemiyor. Yeni sekmede açabilirsiniz.</p>
  return <iframe src={content} title={name} className="h-[80vh] w-[80vw] bg-on-tone" />
}

/**
 * Marks the current file with a ring and dims the others.
 */
const Strip = ({ files, currentIndex, onIndexChange }: Omit<AttachmentViewerProps, 'onClose'>) => (
  <div className="flex flex-wrap justify-center gap-2">
    {files.map((file, index) => (
      <button
        key={index}
        type="button"
        aria-label={file.name}
        aria-current={index === currentIndex}
        className={`size-12 overflow-hidden rounded-md ${index === currentIndex ? 'ring-2 ring-on-tone' : 'opacity-50'}`}
        onClick={() => onIndexChange(index)}
      >
        <FileThumbnail file={file} isSmall />
      </button>
    ))}
  </div>
)

/** A picture, a document with its name, or a pulsing block while the address isn't known. It fills its box. */
export function FileThumbnail({ file, isSmall = false }: { file: ViewedFile; isSmall?: boolean }) {
  // Comes before the check of the address, because a document's icon and name can be shown without
  // one.
  if (!file.isPicture) {
    return (
      <span className="flex size-full flex-col items-center justify-center gap-1 bg-sunken p-1 text-muted">
        <FileText size={20} aria-hidden className="shrink-0" />
        {!isSmall && <span className="w-full truncate text-center text-xs">{file.name}</span>}
      </span>
    )
  }
  if (!file.address) return <span className="block size-full animate-pulse bg-line" />
  return <img src={file.address} alt="" className="size-full object-cover" />
}
