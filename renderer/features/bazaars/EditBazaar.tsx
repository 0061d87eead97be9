/*
 * Loads one bazaar by its id and edits it in a dialog. The text fields live in a form that is sent
 * as a whole on save, whereas the cover is uploaded or deleted at once, independently of the save
 * button. A scene upload reports its result through onScene, and the editor merges it into the
 * record from which the request is built. Cover changes and saves both refresh the 'businesses'
 * subject, which brings the record up to date.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type Bazaar, bazaarsApi, bazaarsQuery, OWN_SCENE } from '@/services/api/bazaars'
import { refreshSubjects } from '@/services/subjects'
import { EditedRecord } from '@/ui/EditedRecord'
import { ImageUploadManager } from '@/ui/ImageUploadManager'
import { RecordDialog } from '@/ui/RecordDialog'
import { useFilePreview } from '@/ui/storedFiles'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { BazaarFields } from './BazaarFields'
import { type BazaarForm, bazaarFault, toBazaarForm, toBazaarRequest } from './bazaarForm'
import { SceneSection } from './SceneSection'
import { SceneUploader } from './SceneUploader'

const TITLE = 'Çarşıyı Düzenle'

interface EditBazaarProps {
  bazaarId: string
  onClose: () => void
}

/**
 * The editor is rendered only once EditedRecord has a bazaar to hand over, so BazaarEditor can
 * build its form values without a loading case.
 */
export const EditBazaar = ({ bazaarId, onClose }: EditBazaarProps) => (
  <EditedRecord
    query={recordIn(bazaarsQuery(), bazaarId)}
    title={TITLE}
    errorText="Çarşı yüklenemedi."
    onClose={onClose}
  >
    {bazaar => <BazaarEditor bazaar={bazaar} onClose={onClose} />}
  </EditedRecord>
)

/** Every refetch updates the scene and the cover. The fields keep their values until the user saves. */
function BazaarEditor({ bazaar, onClose }: { bazaar: Bazaar; onClose: () => void }) {
  // Set by SceneUploader after an upload and kept until the dialog closes. It stops having an
  // effect as soon as the refetched record has the type OWN_SCENE.
  const [newScene, setNewScene] = useState<string>()
  // The server converts a bazaar's first scene for minutes before the record names it. Until then the record gets the
  // scene here, because a save without it would remove it.
  const isMissing = newScene !== undefined && bazaar.realSceneType !== OWN_SCENE
  // Without an upload, or once the record names its own scene, this is the plain record, and a
  // refetched realSceneUrl wins over the one remembered here.
  const current = isMissing ? { ...bazaar, realSceneType: OWN_SCENE, realSceneUrl: newScene } : bazaar
  const save = useWrite({
    // The request combines the form's values with the current record, which supplies the scene
    // that the form fields do not show.
    send: (form: BazaarForm) => bazaarsApi.adminUpdate(bazaar.id, toBazaarRequest(form, current)),
    changes: ['businesses'],
    done: 'Çarşı güncellendi.',
    failed: 'Çarşı güncellenemedi.',
    onClose,
  })
  // Built from the stored record and not from current: the uploaded scene joins only when the
  // request is made.
  const form = useForm({
    initialValues: toBazaarForm(bazaar),
    units: ['country', 'city'],
    refuse: bazaarFault,
    onSubmit: save.run,
  })
  return (
    <RecordDialog title={TITLE} size="3xl" form={form} save={save} noValidate onClose={onClose}>
      <BazaarFields form={form}>
        <Cover bazaar={bazaar} />
        <SceneSection>
          <SceneUploader bazaar={current} onScene={setNewScene} />
        </SceneSection>
      </BazaarFields>
    </RecordDialog>
  )
}

function Cover({ bazaar: { id, imageUrl } }: { bazaar: Bazaar }) {
  const queryClient = useQueryClient()
  // imageUrl can hold either a full web address or the name of a stored object. An address is
  // shown directly; for a name the preview hook has to provide something the browser can display.
  // A missing value counts as no address.
  const isAddress = /^https?:\/\//i.test(imageUrl ?? '')
  const preview = useFilePreview(isAddress ? undefined : imageUrl)
  const refresh = () => refreshSubjects(queryClient, ['businesses'])
  return (
    <ImageUploadManager
      label="Görsel"
      currentObjectName={imageUrl}
      previewUrl={isAddress ? imageUrl : preview}
      uploadFn={async (file, onProgress, signal) => {
        // The refresh waits for the upload. Started earlier, it could fetch the record with the
        // old cover.
        await bazaarsApi.adminUploadCoverImage(id, file, onProgress, signal)
        await refresh()
      }}
      deleteFn={async () => {
        await bazaarsApi.adminDeleteCoverImage(id)
        await refresh()
      }}
    />
  )
}
