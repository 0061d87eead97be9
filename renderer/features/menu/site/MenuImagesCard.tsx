/*
 * Lets a viewer add or remove the cover and background pictures of the menu. A chosen file is
 * uploaded first, and the result of the upload goes to `save`; a removal passes null to `save`
 * without an upload. `useSavedImages` completes the change with freshly fetched settings, sends
 * both pictures in one request and then merges the change into the cached settings. Both slots
 * share one lock, so a second change can't start from the tiles while an upload or a save is
 * running.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type MenuSiteSettings, menuImagesSettingsApi } from '@/services/api/menuSite'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { useDialogLock } from '@/ui/dialogLock'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { AddPictureTile, PictureTile, showPictureFailure, usePictureUpload } from '@/ui/pictures'
import { useWrite } from '@/ui/useWrite'
import { menuSiteSettingsQuery, useCanManageMenuSite, useMenuSiteSettings } from '../menuSite'

const SLOTS = {
  menuCoverImage: {
    label: 'Menü Kapak Görseli',
    alt: 'Menü kapak görseli',
    note: "Lorvik'te menü kapağı olarak gösterilir (Cep Menü şablonu) — aynı görsel Menü Ayarları > “PDF İndir” / “Baskı Görseli” çıktısının KAPAK SAYFASINDA da kullanılır.",
  },
  menuBackgroundImage: { label: 'Arka Plan Görseli', alt: 'Menü arka plan görseli', note: 'yakında kullanılacak' },
}
type Slot = keyof typeof SLOTS
const SLOT_NAMES: Slot[] = ['menuCoverImage', 'menuBackgroundImage']
type Images = Pick<MenuSiteSettings, Slot>

/** The two pictures of the public menu. Each change is saved at once. */
export function MenuImagesCard() {
  // With a stale time of 0, cached settings count as outdated at once, so the card doesn't rely on
  // what another screen loaded earlier.
  const settings = useMenuSiteSettings({ staleTime: 0 })
  const canManage = useCanManageMenuSite()
  const { images, isSaving, save } = useSavedImages(settings.data)
  // Holds the slot instead of a mere flag: the lock covers both tiles, but just the one that
  // receives the file is shown as busy.
  const [uploadingSlot, setUploadingSlot] = useState<Slot>()
  const upload = usePictureUpload('menu-cover')
  // Otherwise a picture chosen by mistake could be stored after the right one.
  useDialogLock(uploadingSlot !== undefined)
  // Each save sends both pictures. Before the stored ones are loaded, it would delete them.
  const isKnown = settings.isSuccess
  const isLocked = !canManage || !isKnown || isSaving || uploadingSlot !== undefined

  const add = async (slot: Slot, file: File) => {
    setUploadingSlot(slot)
    try {
      // The change names one slot, and `send` fills in the other. If the upload throws, `save`
      // isn't reached and the stored pictures stay as they are. `save` isn't awaited: from here on
      // `isSaving` keeps the tiles locked.
      save({ [slot]: await upload(file) })
    } catch (error) {
      showPictureFailure(error)
    }
    // Reached after a failed upload too, as the error is caught above. Otherwise both tiles would
    // stay locked.
    setUploadingSlot(undefined)
  }
  return (
    <Panel
      title="Menü Görselleri"
      note={
        canManage
          ? 'Menünüzün kapak ve arka plan görsellerini buradan yönetin. Değişiklik anında kaydedilir.'
          : 'Menü görsellerini yalnızca işletme sahibi değiştirebilir.'
      }
    >
      {canManage && !isKnown && (
        <Notice tone="amber" role="status" className="mt-3">
          {settings.isError
            ? 'Menü görselleri yüklenemedi. Mevcut görselleriniz silinmesin diye yükleme ve kaldırma geçici olarak kapalıdır — bağlantınızı kontrol edip sayfayı yenileyin.'
            : 'Menü görselleri yükleniyor...'}
        </Notice>
      )}
      <div className="mt-4 grid gap-6 cw-sm:grid-cols-2">
        {SLOT_NAMES.map(slot => {
          const { label, alt, note } = SLOTS[slot]
          const objectName = images[slot]
          return (
            <div key={slot}>
              <h3 className="font-medium text-sm">
                {label} <span className="font-normal text-faint">(opsiyonel)</span>
              </h3>
              <p className="mb-2 text-faint text-xs">{note}</p>
              {objectName ? (
                <PictureTile
                  objectName={objectName}
                  alt={alt}
                  removeLabel={`${label}: kaldır`}
                  isLocked={isLocked}
                  onRemove={() => save({ [slot]: null })}
                />
              ) : (
                <AddPictureTile
                  label={`${label}: Resim Ekle`}
                  isBusy={uploadingSlot === slot}
                  isLocked={isLocked}
                  onChoose={([file]) => file && add(slot, file)}
                />
              )}
            </div>
          )
        })}
      </div>
    </Panel>
  )
}

function useSavedImages(settings: MenuSiteSettings | null | undefined) {
  const queryClient = useQueryClient()
  const query = menuSiteSettingsQuery(useTenantSetupContext())
  const write = useWrite({
    // The change is spread last, so it wins over the fetched settings, and the defaults replace
    // undefined but leave null alone. With "a" and "b" stored, removing the cover sends null and
    // "b". If the fetch fails, nothing is sent.
    async send(changed: Images) {
      // The request names both pictures, and a colleague may have changed the other one since.
      const { menuCoverImage = null, menuBackgroundImage = null } = {
        ...(await queryClient.fetchQuery({ ...query, staleTime: 0 })),
        ...changed,
      }
      await menuImagesSettingsApi.update({ coverImage: menuCoverImage, backgroundImage: menuBackgroundImage })
    },
    changes: ['store'],
    done: 'Menü görselleri kaydedildi',
    failed: 'Menü görselleri kaydedilemedi',
    // Otherwise the next change would start from the pictures before this one.
    onDone: (_, saved) => queryClient.setQueryData(query.queryKey, before => before && { ...before, ...saved }),
  })
  // Settings that are null or not loaded yet give two undefined pictures, so both slots offer the
  // tile for adding one.
  const { menuCoverImage, menuBackgroundImage } = settings ?? {}
  return { images: { menuCoverImage, menuBackgroundImage }, isSaving: write.isPending, save: write.run }
}
