/*
 * Edits the cover of the menu: its picture, title, subtitle and the darkness of the overlay. A
 * chosen file is uploaded at once, but the upload only yields an object name, which enters the
 * draft and is stored with the design at the next save. The other fields go straight into the
 * draft. Each change passes on a complete `hero` object, because the draft replaces that field as
 * a whole.
 */
import { ImagePlus, X } from 'lucide-react'
import { filesApi } from '@/services/api/files'
import { buildPublicFileUrl } from '@/services/connection'
import { IconButton } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { Slider } from '@/ui/Slider'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { readApiError } from '@/utils/apiErrors'
import { HERO_SUBTITLE_MAX_LENGTH, HERO_TITLE_MAX_LENGTH, truncateText } from '../storedTemplate'
import type { CustomMenuTemplateConfig } from '../templates'
import type { SectionProps } from './useTemplateDraft'

/**
 * Without an object name there is no picture, even if an address is still set. Otherwise the
 * address wins, and an empty or null one falls back to an address built from the object name, as
 * happens right after an upload. The preview calls this too, so both show the same picture.
 */
export const heroPictureUrl = ({ imageObjectName, imageUrl }: CustomMenuTemplateConfig['hero']) =>
  imageObjectName && (imageUrl || buildPublicFileUrl(imageObjectName))

/**
 * An emptied title or subtitle is stored as null rather than as an empty string. For the title
 * this matters: the preview puts the business's name in place of null, but shows an empty string
 * as an empty title.
 */
export function HeroSection({ config: { hero }, onChange }: SectionProps) {
  const change = (part: Partial<typeof hero>) => onChange({ hero: { ...hero, ...part } })
  // Clears the address too: it belongs to the former picture, and would be shown in place of the new one.
  const changePicture = (imageObjectName: string | null) => change({ imageObjectName, imageUrl: null })
  const upload = useWrite({
    send: (file: File) => filesApi.upload(file, 'template-assets'),
    changes: [],
    done: 'Hero görseli yüklendi',
    failed: 'Görsel yüklenirken hata oluştu',
    // 413 is the HTTP status for a request body that is too large. Other errors keep the general
    // text given in `failed`.
    errorText: (error, failed) => (readApiError(error).status === 413 ? 'Dosya boyutu çok büyük (maks 10MB)' : failed),
    onDone: data => changePicture(data.objectName),
  })
  // The draft learns of the picture only in `onDone`, so until then the running upload itself has
  // to count as an unsaved change.
  useUnsavedChanges(upload.isPending)
  const picture = heroPictureUrl(hero)
  return (
    <Panel title="Hero (Kapak)">
      <div className="grid gap-4 cw-lg:grid-cols-[12rem_minmax(0,1fr)]">
        {picture ? (
          <div className="relative h-32 overflow-hidden rounded-md border border-line">
            <img src={picture} alt="Hero" className="size-full object-cover" />
            <IconButton
              icon={X}
              label="Görseli kaldır"
              className="absolute top-1 right-1 bg-raised"
              onClick={() => changePicture(null)}
            />
          </div>
        ) : (
          <label
            className={`flex h-32 flex-col items-center justify-center gap-2 rounded-md border border-line-strong border-dashed text-muted focus-within:outline-2 focus-within:outline-focus ${upload.isPending ? 'opacity-60' : 'cursor-pointer hover:bg-sunken'}`}
          >
            {upload.isPending ? <Spinner /> : <ImagePlus size={24} aria-hidden />}
            Görsel yükle
            <FileInput accept="image/*" disabled={upload.isPending} onChoose={([file]) => file && upload.run(file)} />
          </label>
        )}
        <div className="space-y-4">
          <FormField label="Başlık (boşsa işletme adı)">
            <TextInput
              placeholder="Örn. Lezzetin Adresi"
              maxLength={HERO_TITLE_MAX_LENGTH}
              value={hero.title ?? ''}
              onChange={event => change({ title: truncateText(event.target.value || null, HERO_TITLE_MAX_LENGTH) })}
            />
          </FormField>
          <FormField label="Alt başlık">
            <TextInput
              placeholder="Örn. 2010'dan beri"
              maxLength={HERO_SUBTITLE_MAX_LENGTH}
              value={hero.subtitle ?? ''}
              onChange={event =>
                change({ subtitle: truncateText(event.target.value || null, HERO_SUBTITLE_MAX_LENGTH) })
              }
            />
          </FormField>
          <Slider
            label={`Karartma (overlay): ${Math.round(hero.overlayOpacity * 100)}%`}
            max={1}
            step={0.05}
            value={hero.overlayOpacity}
            onChange={overlayOpacity => change({ overlayOpacity })}
          />
        </div>
      </div>
    </Panel>
  )
}
