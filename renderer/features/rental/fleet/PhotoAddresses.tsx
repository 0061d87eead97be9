import { useState } from 'react'
import { Button } from '@/ui/Button'
import { PhotoGrid } from '@/ui/CoverPhotos'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { type PhotoWithCover, withPhoto } from '@/utils/coverPhotos'

interface PhotoAddressesProps {
  value: readonly PhotoWithCover[]
  onValueChange: (photos: PhotoWithCover[]) => void
}

/** Photos that are already somewhere on the web. */
export function PhotoAddresses({ value, onValueChange }: PhotoAddressesProps) {
  const [address, setAddress] = useState('')
  const add = () => {
    const url = address.trim()
    if (!url) return
    onValueChange(withPhoto(value, { url }))
    setAddress('')
  }
  return (
    <div className="space-y-3">
      <div className="flex items-end gap-3">
        <FormField label="Fotoğraflar" className="flex-1">
          <TextInput
            placeholder="Fotoğraf URL'si"
            value={address}
            onChange={({ target }) => setAddress(target.value)}
            onKeyDown={event => {
              if (event.key !== 'Enter') return
              event.preventDefault()
              add()
            }}
          />
        </FormField>
        <Button look="secondary" onClick={add}>
          Ekle
        </Button>
      </div>
      <PhotoGrid photos={value} onChange={onValueChange} />
    </div>
  )
}
