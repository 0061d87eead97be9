/*
 * Lets the user choose photos or PDFs of a menu, sends them to be read and then shows the result.
 * Chosen files pass through `acceptScanFiles`, `prepareScanFile` and `addScanFiles` before they
 * reach the state of `FileChoice`, from which `send` takes them. A successful answer goes up
 * through `onResult`, and the caller passes it back as `result`, which replaces the choice of
 * files with `ScanResult`. Preparing and sending share one busy state that locks the choice.
 */
import { ImageUp } from 'lucide-react'
import { useState } from 'react'
import { type MenuScanResult, menuItemsApi } from '@/services/api/menu'
import { Button } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { Spinner } from '@/ui/Spinner'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useShownFailure } from '@/ui/useShownFailure'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { ChosenFiles } from './ChosenFiles'
import { ScanProgress } from './ScanProgress'
import { ScanResult } from './ScanResult'
import { scanFailure } from './scanErrors'
import { acceptScanFiles, addScanFiles, prepareScanFile, SCAN_FILE_TYPES, SCAN_TIPS, type ScanFile } from './scanFiles'
import { Warnings } from './Warnings'

interface MenuScanDialogProps {
  /** Kept by the caller, so that it outlasts this dialog while one of its items is open. */
  result: MenuScanResult | null
  /**
   * Null brings back the choice of files. It starts empty then, because `FileChoice` was unmounted
   * while the result was shown.
   */
  onResult: (result: MenuScanResult | null) => void
  onOpenItem: (menuItemId: string) => void
  onClose: () => void
}

const TITLE = 'Menü Oluştur'

/** Adds the dishes of a printed menu, which the server reads from photos. */
export const MenuScanDialog = ({ result, onResult, onOpenItem, onClose }: MenuScanDialogProps) =>
  result ? (
    <Modal title={TITLE} size="2xl" dismissible={false} onClose={onClose}>
      <ScanResult result={result} onOpenItem={onOpenItem} />
      <DialogActions>
        <Button look="secondary" onClick={() => onResult(null)}>
          Yeni Tarama
        </Button>
        <Button onClick={onClose}>Kapat</Button>
      </DialogActions>
    </Modal>
  ) : (
    <FileChoice onResult={onResult} onClose={onClose} />
  )

function FileChoice({ onResult, onClose }: Pick<MenuScanDialogProps, 'onResult' | 'onClose'>) {
  const [files, setFiles] = useState<ScanFile[]>([])
  const [warnings, setWarnings] = useState<string[]>([])
  const [failure, setFailure] = useState<ReturnType<typeof scanFailure>>()
  const preparation = useSingleFlight()
  const scan = useWrite({
    // The thumbnails stay behind: they serve the display only.
    send: (pages: ScanFile[], { idempotencyKey }) =>
      menuItemsApi.scanImport(
        pages.map(({ file }) => file),
        idempotencyKey,
      ),
    // Refreshed after a time-out too: the server may have gone on and added dishes.
    changes: ['products'],
    failed: 'Menü okunamadı. Lütfen tekrar deneyin.',
    // Appears in the same notice as the failures from `scanFailure`, but without the retry button.
    notifyFailure: text => setFailure({ text, canRetry: false }),
    onDone: data => onResult(data),
    // The number of files shapes the text for a time-out or a lost connection: with more than two,
    // it advises sending fewer.
    onFailed: error => setFailure(scanFailure(error, files.length)),
  })
  useShownFailure(scan, TITLE)
  const isBusy = preparation.busy || scan.isPending
  // Files that are chosen but not yet sent count as unsaved, as does a running preparation or
  // scan.
  useUnsavedChanges(isBusy || files.length > 0)

  const add = (chosen: File[]) =>
    preparation.run(async () => {
      // Type and number are checked before the slow preparation. With 13 files chosen, at most 2
      // of the new ones are prepared.
      const { accepted, warnings: refused } = acceptScanFiles(chosen, files.length)
      setFailure(undefined)
      const prepared: ScanFile[] = []
      // One at a time: the pixels of fifteen photos would fill the memory.
      for (const file of accepted) prepared.push(await prepareScanFile(file))
      // The size limits come after the preparation, because shrinking can bring a large photo
      // under them. `files` is the list from the render in which `add` was called, so a change
      // made in the meantime would be lost here. That is why `isBusy` locks the drop area and the
      // remove buttons until the preparation ends.
      const added = addScanFiles(files, prepared)
      setFiles(added.files)
      // Replaces the warnings about the previous choice. Those about type and number come first,
      // then those about size.
      setWarnings([...refused, ...added.warnings])
    })
  const remove = (removed: ScanFile) => {
    // Compares objects, not names: `ChosenFiles` hands back the very object that is in the state.
    setFiles(files.filter(file => file !== removed))
    // A warning about the number or the total size may no longer hold once a file is gone.
    setWarnings([])
  }
  // Serves the main button and the retry button. A failure leaves `files` as they are, so a retry
  // sends the same ones without preparing them again.
  const send = () => {
    setFailure(undefined)
    scan.run(files)
  }

  return (
    <Modal title={TITLE} size="2xl" showCloseButton={!isBusy} onClose={onClose}>
      <div className="space-y-4">
        <Introduction />
        <DropArea isLocked={isBusy} onChoose={add} />
        <Warnings texts={warnings} />
        {files.length > 0 && <ChosenFiles files={files} isLocked={isBusy} onRemove={remove} />}
      </div>
      <DialogActions>
        {/* Beside the buttons, errors and progress stay in sight while a long list of files scrolls. */}
        <div className="w-full space-y-4 empty:hidden">
          {failure && (
            <Notice tone="red" role="alert">
              {failure.text}
              {failure.canRetry && files.length > 0 && !isBusy && (
                <Button look="secondary" size="sm" className="mt-2 flex!" onClick={send}>
                  Tekrar Dene
                </Button>
              )}
            </Notice>
          )}
          {preparation.busy && (
            <p role="status" className="flex items-center gap-2 text-muted">
              <Spinner size="sm" /> Fotoğraflar hazırlanıyor…
            </p>
          )}
          {scan.isPending && <ScanProgress />}
        </div>
        <Button look="secondary" disabled={isBusy} onClick={onClose}>
          Vazgeç
        </Button>
        <Button disabled={isBusy || files.length === 0} busy={scan.isPending && 'Menü okunuyor…'} onClick={send}>
          Oluştur
        </Button>
      </DialogActions>
    </Modal>
  )
}

const Introduction = () => (
  <div className="text-muted">
    <p>
      Menünüzün fotoğraflarını ya da PDF'ini yükleyin; yapay zekâ ürünleri, kategorileri ve fiyatları okuyup{' '}
      <strong>menünüze doğrudan ekler</strong>.
    </p>
    <ul className="mt-2 list-disc space-y-1 pl-5 text-sm">
      {SCAN_TIPS.map(tip => (
        <li key={tip}>{tip}</li>
      ))}
    </ul>
  </div>
)

function DropArea({ isLocked, onChoose }: { isLocked: boolean; onChoose: (files: File[]) => void }) {
  return (
    <label
      className={`flex flex-col items-center gap-1 rounded-lg border-2 border-line-strong border-dashed px-4 py-8 text-center has-focus-visible:outline-2 has-focus-visible:outline-focus ${
        isLocked ? 'opacity-60' : 'cursor-pointer hover:bg-sunken'
      }`}
      onDragOver={event => event.preventDefault()}
      onDrop={event => {
        // Without this, the browser would open the dropped file itself, so it also runs while the
        // area is locked. `onDragOver` prevents its default too, since otherwise the area wouldn't
        // count as a place to drop files.
        event.preventDefault()
        // The type filter of the file picker doesn't cover dropped files, so any type can arrive
        // here. `acceptScanFiles` sorts them out.
        if (!isLocked) onChoose([...event.dataTransfer.files])
      }}
    >
      <ImageUp size={32} aria-hidden className="mb-1 text-faint" />
      <span className="font-medium">Fotoğraf veya PDF seçin</span>
      <span className="text-muted text-sm">JPEG, PNG, WEBP, PDF · sürükleyip bırakabilirsiniz</span>
      <FileInput multiple accept={SCAN_FILE_TYPES} disabled={isLocked} onChoose={onChoose} />
    </label>
  )
}
