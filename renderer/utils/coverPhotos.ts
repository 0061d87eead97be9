export interface PhotoWithCover {
  /** A full address, or the name of a stored file. */
  url: string
  objectName?: string
  isCover: boolean
  /** Counts from 0. */
  sortOrder: number
}

/** Fills in the fields that stored photos may lack. Where `isCover` is missing, the first photo is the cover. */
export const readPhotos = (photos: readonly Partial<PhotoWithCover>[] | null | undefined): PhotoWithCover[] =>
  (photos ?? []).map(({ url = '', objectName, isCover, sortOrder }, index) => ({
    url,
    objectName: objectName || undefined,
    isCover: isCover ?? index === 0,
    sortOrder: sortOrder ?? index,
  }))

export const coverOf = <Photo extends Partial<PhotoWithCover>>(photos: readonly Photo[] | null | undefined) =>
  photos?.find(({ isCover }) => isCover) ?? photos?.[0]

const numbered = (photos: readonly PhotoWithCover[]) => photos.map((photo, sortOrder) => ({ ...photo, sortOrder }))

/** Adds a photo at the end. The first photo of all becomes the cover. */
export const withPhoto = (photos: readonly PhotoWithCover[], added: Pick<PhotoWithCover, 'url' | 'objectName'>) =>
  numbered([...photos, { ...added, isCover: photos.length === 0, sortOrder: 0 }])

export const withCover = (photos: readonly PhotoWithCover[], cover: PhotoWithCover) =>
  photos.map(photo => ({ ...photo, isCover: photo === cover }))

/** If the cover is removed, the first remaining photo becomes the cover. */
export function withoutPhoto(photos: readonly PhotoWithCover[], removed: PhotoWithCover) {
  const rest = photos.filter(photo => photo !== removed)
  const [first] = rest
  return numbered(first && !rest.some(({ isCover }) => isCover) ? withCover(rest, first) : rest)
}
