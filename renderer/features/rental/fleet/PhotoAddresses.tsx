/*
 * Adds photos to a list by web address and shows the list in a grid. It holds no list of its own:
 * the entry field and the grid both report changes through `onValueChange`.
 */
import { PhotoGrid } from '@/ui/CoverPhotos'
import { EntryField } from '@/ui/EntryField'
import { type PhotoWithCover, withPhoto } from '@/utils/coverPhotos'

interface PhotoAddressesProps {
  value: readonly PhotoWithCover[]
  onValueChange: (photos: PhotoWithCover[]) => void
}

/** Photos that are already somewhere on the web. */
export const PhotoAddresses = ({ value, onValueChange }: PhotoAddressesProps) => (
  <div className="space-y-3">
    <EntryField
      label="Fotoğraflar"
      placeholder="Fotoğraf URL'si"
      onAdd={url => void onValueChange(withPhoto(value, { url }))}
    />
    <PhotoGrid photos={value} onChange={onValueChange} />
  </div>
)
