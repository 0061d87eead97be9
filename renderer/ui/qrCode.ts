import { create } from 'qrcode'

/** Light modules around the code; scanners want some where the ground isn't white anyway. */
export type QuietZone = 0 | 2

/** The modules of a code as one path in a square of `size` units. */
export function qrShape(text: string, quietZone: QuietZone) {
  const { size, data } = create(text, { errorCorrectionLevel: 'M' }).modules
  const path = Array.from(data, (isDark, index) =>
    isDark ? `M${(index % size) + quietZone} ${Math.floor(index / size) + quietZone}h1v1h-1z` : '',
  ).join('')
  return { size: size + 2 * quietZone, path }
}

/** The code as an SVG file or as a part of a printed page. */
export function qrSvg(
  text: string,
  { widthPx = 256, quietZone = 2 }: { widthPx?: number; quietZone?: QuietZone } = {},
) {
  const { size, path } = qrShape(text, quietZone)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${widthPx}" height="${widthPx}" viewBox="0 0 ${size} ${size}" shape-rendering="crispEdges"><path fill="#fff" d="M0 0h${size}v${size}H0z"/><path d="${path}"/></svg>`
}

const PNG_WIDTH_PX = 1024

/** The code as a picture of 1024 × 1024 pixels. */
export async function qrPng(text: string): Promise<Blob> {
  const image = new Image()
  image.src = `data:image/svg+xml,${encodeURIComponent(qrSvg(text, { widthPx: PNG_WIDTH_PX }))}`
  await image.decode()
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = PNG_WIDTH_PX
  canvas.getContext('2d')?.drawImage(image, 0, 0)
  return new Promise((resolve, reject) =>
    canvas.toBlob(picture => (picture ? resolve(picture) : reject(new Error('The browser drew no picture')))),
  )
}
