/*
 * Shows which alarm sound is in use, plays it on request and lets the owner replace it or return
 * to the built-in one. The stored address is the single source: an empty one means the built-in
 * sound. A new sound takes two writes in a row, first the upload of the file and then the saving
 * of its public address in the settings. The preview plays the stored address, so a chosen file
 * can be heard after both have succeeded.
 */
import { useQuery } from '@tanstack/react-query'
import { RotateCcw, Upload, Volume2 } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toast } from 'react-hot-toast'
import { createPlayer } from '@/alerts/sound/player'
import { filesApi } from '@/services/api/files'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { buildPublicFileUrl } from '@/services/connection'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { useWrite } from '@/ui/useWrite'
import { useRestoSettingsWrite } from './useRestoSettingsWrite'

/** The alarm sound for new orders, on all computers of the business. */
export function OrderSoundModal({ onClose }: { onClose: () => void }) {
  const settings = useQuery(restoOrderSettingsQuery())
  return (
    <Modal title="Yeni Sipariş Bildirim Sesi" size="xl" onClose={onClose}>
      <p className="mb-4 text-muted">
        Yeni resto siparişi geldiğinde çalacak sesi seçin. Varsayılan ses uygulamanın yerleşik bildirim sesidir. Özel
        ses yüklerseniz varsayılanın yerine geçer. Bildirim sesi her zaman en yüksek seviyede çalar.
      </p>
      <QueryView query={settings} errorText="Ayarlar yüklenemedi.">
        {({ orderNotificationSoundUrl }) => <OrderSound address={orderNotificationSoundUrl?.trim() ?? ''} />}
      </QueryView>
    </Modal>
  )
}

/**
 * The address arrives trimmed, and null or blanks have become an empty string, so one comparison
 * tells an own sound from the built-in one.
 */
function OrderSound({ address }: { address: string }) {
  const isOwner = useIsOwner()
  const tryOut = useTryOut(address)
  return (
    <div className="space-y-4">
      <div className="flex flex-wrap items-center gap-3 rounded-md bg-sunken px-4 py-3">
        <div className="mr-auto min-w-0">
          <p className="text-faint text-sm">Geçerli ses</p>
          <p className="font-medium">{address ? 'Özel ses yüklendi' : 'Varsayılan ses'}</p>
          {address && <p className="truncate font-mono text-xs">{address}</p>}
        </div>
        <Button look="secondary" icon={Volume2} title="Sesi önizle / çal" onClick={tryOut}>
          Önizle / Çal
        </Button>
      </div>
      {isOwner ? (
        <SoundChoice hasOwnSound={address !== ''} />
      ) : (
        <p className="text-faint">Bildirim sesini yalnızca işletme sahibi değiştirebilir.</p>
      )}
    </div>
  )
}

/** Plays the sound just as the alarm would. */
function useTryOut(address: string) {
  // The initializer function runs once, so the player survives later renders. It is told that an
  // order alarm is wanted at all times, and it needs no handler for blocked sound because a failed
  // try is reported below.
  const [player] = useState(() => createPlayer({ wanted: () => 'order', onBlocked: () => {} }))
  // A newly saved address goes to the existing player, so the next preview uses it without
  // reopening the window.
  useEffect(() => player.setOrderSound(address), [player, address])
  // Closing has its own effect, which depends on the player alone. Joined with the effect above,
  // its cleanup would close the player at each change of address, and the preview would then use a
  // closed one.
  useEffect(() => () => player.close(), [player])
  return async () => {
    if (!(await player.tryOut())) toast.error('Ses çalınamadı. URL geçersiz veya erişilemiyor olabilir.')
  }
}

function SoundChoice({ hasOwnSound }: { hasOwnSound: boolean }) {
  const fileField = useRef<HTMLInputElement>(null)
  const save = useRestoSettingsWrite({
    done: (_, { orderNotificationSoundUrl }) =>
      orderNotificationSoundUrl ? 'Bildirim sesi güncellendi.' : 'Varsayılan sese dönüldü.',
    failed: 'Bildirim sesi kaydedilirken hata oluştu',
  })
  // The upload alone changes no setting, so it names no data to refresh and has no success text;
  // the write that follows reports the success.
  const upload = useWrite({
    send: (file: File) => filesApi.upload(file, 'notification-sounds'),
    changes: [],
    failed: 'Ses yüklenemedi.',
    // Without an object name no address can be built. The settings are then left alone and the
    // previous sound stays in use.
    onDone: ({ objectName }) =>
      objectName
        ? save.run({ orderNotificationSoundUrl: buildPublicFileUrl(objectName) })
        : toast.error('Ses yüklendi ancak dosya adı alınamadı.'),
  })
  // Covers both writes, so the buttons stay busy from the start of the upload until the address is
  // saved.
  const isBusy = upload.isPending || save.isPending
  return (
    <div className="flex flex-wrap gap-3">
      <FileInput
        ref={fileField}
        hidden
        accept=".mp3,.wav,.ogg,audio/*"
        onChoose={([file]) => file && upload.run(file)}
      />
      <Button icon={Upload} busy={isBusy && 'Yükleniyor…'} onClick={() => fileField.current?.click()}>
        Ses Yükle
      </Button>
      <Button
        look="secondary"
        icon={RotateCcw}
        disabled={isBusy || !hasOwnSound}
        onClick={() => save.run({ orderNotificationSoundUrl: null })}
      >
        Varsayılana Dön
      </Button>
    </div>
  )
}
