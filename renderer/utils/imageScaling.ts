export interface ShrinkOptions {
  /** Longest side in pixels. */
  maxSide?: number
  /** A file up to this size whose picture fits `maxSide` is sent unchanged. With 0, every picture is encoded again. */
  keepUpToBytes?: number
  /** Of the JPEG, from 0 to 1. */
  quality?: number
  /** Reached by reducing first the quality, then the dimensions. A file that is small enough is sent unchanged. */
  maxBytes?: number
}

const LOWEST_QUALITY = 0.3

function draw(picture: ImageBitmap, scale: number): OffscreenCanvas {
  const side = (pixels: number) => Math.max(1, Math.round(pixels * scale))
  const canvas = new OffscreenCanvas(side(picture.width), side(picture.height))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('no drawing surface')
  // JPEG has no transparency: without a white background, transparent parts would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas
}

const encode = (canvas: OffscreenCanvas, quality: number) => canvas.convertToBlob({ type: 'image/jpeg', quality })

async function encodeWithin(maxBytes: number, picture: ImageBitmap, scale: number, quality: number): Promise<Blob> {
  const canvas = draw(picture, scale)
  let jpeg = await encode(canvas, quality)
  for (let lower = quality - 0.1; jpeg.size > maxBytes && lower > LOWEST_QUALITY - 0.05; lower -= 0.1) {
    jpeg = await encode(canvas, lower)
  }
  if (jpeg.size <= maxBytes) return jpeg
  return encode(draw(picture, scale * Math.sqrt(maxBytes / jpeg.size)), 0.6)
}

/** Returns a smaller JPEG, turned upright, or null when the file may be sent unchanged. */
export async function scaleImage(
  file: Blob,
  {
    maxSide = 2048,
    keepUpToBytes = 10 * 1024 * 1024,
    quality = 0.85,
    maxBytes = Number.POSITIVE_INFINITY,
  }: ShrinkOptions,
): Promise<Blob | null> {
  const picture = await createImageBitmap(file)
  try {
    const scale = Math.min(1, maxSide / Math.max(picture.width, picture.height))
    if (scale === 1 && file.size <= Math.min(keepUpToBytes, maxBytes)) return null
    return await encodeWithin(maxBytes, picture, scale, quality)
  } finally {
    // Decoded pixels take a hundred megabytes for a large photo.
    picture.close()
  }
}
