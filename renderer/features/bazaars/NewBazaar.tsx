/*
 * Creates a bazaar and then uploads its cover and scene, all under one save button. The files are
 * only chosen while the form is filled in, because an upload needs the id that the server returns
 * on creation. The steps therefore run strictly in order, and each reports a name and a percentage
 * for the progress display. A ref remembers what has succeeded, so that saving again after a
 * failure continues instead of starting over. While the save runs, the fieldset locks the form.
 */
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { bazaarsApi, OWN_SCENE } from '@/services/api/bazaars'
import { Button } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { ProgressBar } from '@/ui/ProgressBar'
import { RecordDialog } from '@/ui/RecordDialog'
import { Spinner } from '@/ui/Spinner'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useForm } from '@/ui/useForm'
import { useObjectUrl } from '@/ui/useObjectUrl'
import { useWrite } from '@/ui/useWrite'
import { BazaarFields } from './BazaarFields'
import { type BazaarForm, bazaarFault, toBazaarForm, toBazaarRequest } from './bazaarForm'
import { SceneSection } from './SceneSection'
import {
  isSceneFile,
  percentOfFile,
  sceneFailureText,
  tooLargeForNewBazaar,
  uploadBazaarScene,
  WRONG_TYPE_TEXT,
} from './sceneUpload'

const MIB = 1024 * 1024
/**
 * 10,485,760 bytes. A file of exactly this size is still accepted.
 */
const COVER_MAX_BYTES = 10 * MIB

/**
 * What the progress display shows for the running step, with whole percentages.
 */
interface Step {
  name: string
  percent: number
}

/** The steps that succeeded. If a later one fails, the next try creates and uploads nothing twice. */
interface Done {
  bazaarId?: string
  cover?: File
}

export function NewBazaar({ onClose }: { onClose: () => void }) {
  const [cover, setCover] = useState<File>()
  const [scene, setScene] = useState<File>()
  // The files are kept outside the form, so they have to be reported as unsaved separately.
  useUnsavedChanges(cover !== undefined || scene !== undefined)
  const [step, setStep] = useState<Step | null>(null)
  // A ref, because send must see at once what an earlier try finished, and no render depends on
  // it.
  const done = useRef<Done>({})

  // Returns the id of the bazaar, creating it on the first try and updating it on later ones,
  // since the user may have edited the fields in between.
  const store = async (form: BazaarForm, idempotencyKey: string) => {
    const { bazaarId } = done.current
    // A retry sends this again: the user may have chosen or removed a scene after the first try.
    const chosenScene = { realSceneType: scene ? OWN_SCENE : 0 }
    if (!bazaarId) {
      // If this call fails, no id is remembered and the next try comes here again. The key
      // accompanies the request so that the server can recognize a repeat.
      const { id } = await bazaarsApi.adminCreate(toBazaarRequest(form, chosenScene), idempotencyKey)
      // Remembered before any upload begins. A failing cover then leads to an update next time and
      // not to a second bazaar.
      done.current.bazaarId = id
      return id
    }
    // The update request also needs record values that the form does not hold, so the stored
    // record is fetched first. If it is not in the list, spreading undefined adds nothing.
    const stored = (await bazaarsApi.adminGetAll()).find(({ id }) => id === bazaarId)
    // The chosen scene comes last and overrides the stored type. If the first try had a scene and
    // the user then removed it, the stored OWN_SCENE is replaced by 0.
    await bazaarsApi.adminUpdate(bazaarId, toBazaarRequest(form, { ...stored, ...chosenScene }))
    return bazaarId
  }
  const create = useWrite({
    async send(form: BazaarForm, { idempotencyKey }) {
      // Takes the name first and returns a function for the percentages, which can be handed to an
      // upload as its progress callback. A value of 33.4 is shown as 33.
      const show = (name: string) => (percent: number) => setStep({ name, percent: Math.round(percent) })
      try {
        show('Çarşı oluşturuluyor…')(0)
        const id = await store(form, idempotencyKey)
        // Compares the File objects themselves. The cover that is already uploaded is skipped on a
        // retry, while a newly chosen one is sent.
        if (cover && done.current.cover !== cover) {
          const tell = show('Görsel yükleniyor…')
          // Shows the new step at 0 immediately, before the upload reports any progress.
          tell(0)
          await bazaarsApi.adminUploadCoverImage(id, cover, tell)
          // Reached only if the upload succeeded; after a failure the same file is sent again.
          done.current.cover = cover
        }
        // Needs no entry in done: this is the last step, so once it succeeds there is no further
        // try.
        if (scene) {
          const tell = show('Splat yükleniyor…')
          tell(0)
          await uploadBazaarScene(id, scene, {
            quality: 'medium',
            tooLarge: tooLargeForNewBazaar,
            // The scene upload reports bytes, unlike the cover upload, so they are converted to a
            // percentage of the file first.
            onProgress: sentBytes => tell(percentOfFile(sentBytes, scene)),
          })
        }
      } finally {
        // Runs after success and failure alike, so a later try does not begin with the name and
        // percentage of the step that failed.
        setStep(null)
      }
    },
    changes: ['businesses'],
    done: 'Çarşı oluşturuldu.',
    failed: 'Çarşı oluşturulurken bir hata oluştu.',
    errorText: sceneFailureText,
    onClose,
  })
  const form = useForm({ initialValues: toBazaarForm(), refuse: bazaarFault, onSubmit: create.run })
  return (
    <RecordDialog
      title="Yeni Çarşı Oluştur"
      size="3xl"
      form={form}
      save={create}
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      noValidate
      summary={create.isPending && <Progress step={step} />}
      onClose={onClose}
    >
      <fieldset disabled={create.isPending}>
        <BazaarFields form={form} isNew>
          <CoverPicker file={cover} onChoose={setCover} />
          <SceneSection>
            <ScenePicker file={scene} onChoose={setScene} />
          </SceneSection>
        </BazaarFields>
      </fieldset>
    </RecordDialog>
  )
}

/**
 * Without a step it shows a neutral text at 0 percent.
 */
const Progress = ({ step }: { step: Step | null }) => (
  <div className="space-y-1 text-sm">
    <p role="status" className="flex items-center gap-2">
      <Spinner size="sm" />
      {step?.name ?? 'Hazırlanıyor…'} {step?.percent ?? 0}%
    </p>
    <ProgressBar label="İlerleme" percent={step?.percent ?? 0} />
  </div>
)

interface PickerProps {
  file: File | undefined
  onChoose: (file: File | undefined) => void
}

const LATER_TEXT = 'Çarşı oluşturulduktan sonra otomatik yüklenir.'

/**
 * Keeps a single hidden file input that the visible button opens. The parent owns the chosen file,
 * because the upload happens there.
 */
function CoverPicker({ file, onChoose }: PickerProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const preview = useObjectUrl(file)
  const choose = ([chosen]: File[]) => {
    // A file that is too large leaves the earlier choice in place. An empty selection has no first
    // file and passes undefined on, which clears the choice.
    if (chosen && chosen.size > COVER_MAX_BYTES) toast.error('Görsel 10 MB sınırını aşıyor.')
    else onChoose(chosen)
  }
  return (
    <section aria-label="Görsel">
      <h3 className="mb-2 font-medium">Görsel</h3>
      <div className="flex items-start gap-4">
        <div className="flex h-24 w-36 shrink-0 items-center justify-center overflow-hidden rounded-md border border-line bg-sunken p-2 text-center text-faint text-xs">
          {preview ? (
            <img src={preview} alt="Görsel önizleme" className="size-full object-cover" />
          ) : (
            'Henüz görsel seçilmedi'
          )}
        </div>
        <PickedFile
          text={file ? `${file.name} · ${Math.round(file.size / 1024)} KB` : LATER_TEXT}
          chooseLabel={file ? 'Görseli Değiştir' : 'Görsel Seç'}
          onOpen={() => chooser.current?.click()}
          onRemove={file && (() => onChoose(undefined))}
        />
      </div>
      <FileInput ref={chooser} hidden accept="image/jpeg,image/png,image/webp" aria-label="Görsel" onChoose={choose} />
    </section>
  )
}

/**
 * Works like CoverPicker without a preview. The type is checked in code as well, since the accept
 * attribute only filters the file dialog and the user can often switch that filter off.
 */
function ScenePicker({ file, onChoose }: PickerProps) {
  const chooser = useRef<HTMLInputElement>(null)
  const choose = ([chosen]: File[]) => {
    // A file of the wrong type changes nothing, so a scene chosen before it remains.
    if (chosen && !isSceneFile(chosen)) toast.error(WRONG_TYPE_TEXT)
    else onChoose(chosen)
  }
  return (
    <>
      <PickedFile
        text={file && `${file.name} · ${(file.size / MIB).toFixed(1)} MB · ${LATER_TEXT}`}
        chooseLabel={file ? 'Splat Dosyasını Değiştir' : 'Splat Dosyası Seç (.splat / .ply)'}
        onOpen={() => chooser.current?.click()}
        onRemove={file && (() => onChoose(undefined))}
      />
      <FileInput ref={chooser} hidden accept=".splat,.ply" aria-label="Splat Dosyası" onChoose={choose} />
    </>
  )
}

interface PickedFileProps {
  text: string | undefined
  chooseLabel: string
  onOpen: () => void
  /** Undefined while there is nothing to remove. */
  onRemove?: () => void
}

/**
 * The remove button appears only if there is a handler. Both pickers pass one exactly when a file
 * is chosen.
 */
const PickedFile = ({ text, chooseLabel, onOpen, onRemove }: PickedFileProps) => (
  <div className="min-w-0 space-y-2">
    {text && <p className="text-muted text-sm wrap-anywhere">{text}</p>}
    <div className="flex flex-wrap gap-2">
      <Button look="secondary" size="sm" onClick={onOpen}>
        {chooseLabel}
      </Button>
      {onRemove && (
        <Button look="quiet" size="sm" onClick={onRemove}>
          Kaldır
        </Button>
      )}
    </div>
  </div>
)
