import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { type Bazaar, bazaarsApi, type SceneQuality } from '@/services/api/bazaars'
import { refreshSubjects } from '@/services/subjects'
import { Button } from '@/ui/Button'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { FileInput } from '@/ui/FileInput'
import { ProgressBar } from '@/ui/ProgressBar'
import { Spinner } from '@/ui/Spinner'
import { useUpload } from '@/ui/useUpload'
import { safeHttpUrl } from '@/utils/webLinks'
import {
  percentOfFile,
  sceneFailureText,
  sceneFileFault,
  sizeText,
  tooLargeForServer,
  uploadBazaarScene,
} from './sceneUpload'

const QUALITIES: { value: SceneQuality; label: string; hint: string }[] = [
  { value: 'low', label: '🟢 Küçük', hint: 'En hızlı yükleme, mobil dostu (~15× sıkışma)' },
  { value: 'medium', label: '🟡 Dengeli', hint: 'Önerilen, denge (~10× sıkışma)' },
  { value: 'high', label: '🔴 Yüksek kalite', hint: 'En iyi kalite, büyük dosya (~4× sıkışma)' },
]

interface Sent {
  file: File
  sentBytes: number
}

interface SceneUploaderProps {
  bazaar: Bazaar
  /** Gets the public address of an uploaded scene, and none after a deletion. */
  onScene: (address?: string) => void
}

/** Uploads a scene for an existing bazaar. */
export function SceneUploader({ bazaar: { id, realSceneUrl }, onScene }: SceneUploaderProps) {
  const queryClient = useQueryClient()
  const chooser = useRef<HTMLInputElement>(null)
  const upload = useUpload()
  const [quality, setQuality] = useState<SceneQuality>('medium')
  const [sent, setSent] = useState<Sent>()
  const [error, setError] = useState('')
  const [isAsking, setAsking] = useState(false)

  const choose = (file: File) => {
    const fault = sceneFileFault(file)
    if (fault) {
      toast.error(fault)
      return
    }
    const onProgress = (sentBytes: number) => setSent({ file, sentBytes })
    onProgress(0)
    const send = async (signal: AbortSignal) => {
      const options = { quality, onProgress, tooLarge: tooLargeForServer, signal }
      onScene(await uploadBazaarScene(id, file, options))
      setError('')
      toast.success(`Splat yüklendi: ${file.name}`)
      await refreshSubjects(queryClient, ['businesses'])
    }
    upload.run(send, failure => {
      const text = sceneFailureText(failure, 'Yükleme sırasında bir hata oluştu.')
      setError(text)
      toast.error(text)
    })
  }

  const cancel = () => {
    upload.abort()
    setError('Yükleme iptal edildi.')
  }

  const current = realSceneUrl?.trim()
  return (
    <div className="space-y-3">
      <div>
        <h4 className="font-medium text-sm">Splat Dosyası</h4>
        <p className="text-faint text-sm">
          .splat veya .ply dosyasını seçin — tarayıcı doğrudan Azure'a yükler (API sunucusu üzerinden geçmez).
        </p>
      </div>
      <fieldset disabled={upload.busy}>
        <ChoiceButtons label="Sıkıştırma Kalitesi" options={QUALITIES} value={quality} onChange={setQuality} />
      </fieldset>
      {current && !upload.busy && <CurrentScene address={current} />}
      {sent && upload.busy && <UploadProgress {...sent} onCancel={cancel} />}
      {error && !upload.busy && (
        <p role="alert" className="text-red-ink text-sm">
          {error}
        </p>
      )}
      <div className="flex gap-2">
        <Button look="secondary" disabled={upload.busy} onClick={() => chooser.current?.click()}>
          {current ? 'Değiştir' : 'Dosya Seç'}
        </Button>
        {current && (
          <Button look="quiet" disabled={upload.busy} onClick={() => setAsking(true)}>
            Sil
          </Button>
        )}
      </div>
      <FileInput
        ref={chooser}
        hidden
        accept=".splat,.ply"
        aria-label="Splat Dosyası"
        onChoose={([file]) => file && choose(file)}
      />
      {isAsking && (
        <ConfirmWrite
          title="Splat dosyasını sil"
          message="Bu çarşının splat dosyasını silmek istediğinize emin misiniz?"
          confirmText="Sil"
          send={() => bazaarsApi.adminDeleteSplat(id)}
          changes={['businesses']}
          done="Splat silindi."
          failed="Splat silinemedi."
          onDone={() => onScene()}
          onClose={() => setAsking(false)}
        />
      )}
    </div>
  )
}

/** The file's original name. If the address can't be decoded, the encoded name. */
function fileNameOf(address: string) {
  const segment = address.split('/').at(-1) ?? address
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}

const CurrentScene = ({ address }: { address: string }) => (
  <p className="rounded-md bg-sunken px-3 py-2 text-sm wrap-anywhere">
    Mevcut splat: <strong className="font-medium">{fileNameOf(address)}</strong>
    {safeHttpUrl(address) ? (
      <a href={address} target="_blank" rel="noreferrer" className="block text-accent-ink hover:underline">
        {address}
      </a>
    ) : (
      <span className="block">{address}</span>
    )}
  </p>
)

function UploadProgress({ file, sentBytes, onCancel }: Sent & { onCancel: () => void }) {
  const percent = percentOfFile(sentBytes, file)
  return (
    <div className="space-y-1 text-sm">
      <div className="flex items-center gap-2 tabular-nums">
        <Spinner size="sm" />
        Yükleniyor… {percent}% · {sizeText(sentBytes)} / {sizeText(file.size)}
        <Button look="quiet" size="sm" className="ml-auto" onClick={onCancel}>
          İptal
        </Button>
      </div>
      <ProgressBar label="Yükleme" percent={percent} />
    </div>
  )
}
