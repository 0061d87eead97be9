import { create } from 'qrcode'
import { toast } from 'react-hot-toast'
import { downloadBlob } from '@/utils/files'

/** The width of the white margin, in modules. Scanners can't find a code on a dark background without it. */
const QUIET_ZONE = 2

/** The code as an SVG text, for pictures, files and printed pages. */
export function qrSvg(text: string, widthPx = 256): string {
  const { size, data } = create(text, { errorCorrectionLevel: 'M' }).modules
  const width = size + 2 * QUIET_ZONE
  const modules = Array.from(data, (isDark, index) =>
    isDark ? `M${(index % size) + QUIET_ZONE} ${Math.floor(index / size) + QUIET_ZONE}h1v1h-1z` : '',
  ).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${widthPx}" height="${widthPx}" viewBox="0 0 ${width} ${width}" shape-rendering="crispEdges"><path fill="#fff" d="M0 0h${width}v${width}H0z"/><path d="${modules}"/></svg>`
}

export const qrPictureAddress = (text: string, widthPx?: number) =>
  `data:image/svg+xml,${encodeURIComponent(qrSvg(text, widthPx))}`

export function saveQrSvg(text: string, fileName: string) {
  const file = `<?xml version="1.0" standalone="no"?>\r\n${qrSvg(text, 160)}`
  downloadBlob(new Blob([file], { type: 'image/svg+xml;charset=utf-8' }), fileName)
}

const PNG_WIDTH_PX = 1024

async function drawPng(text: string): Promise<Blob | null> {
  const image = new Image()
  image.src = qrPictureAddress(text, PNG_WIDTH_PX)
  await image.decode()
  const canvas = document.createElement('canvas')
  canvas.width = PNG_WIDTH_PX
  canvas.height = PNG_WIDTH_PX
  canvas.getContext('2d')?.drawImage(image, 0, 0)
  return new Promise(resolve => canvas.toBlob(resolve))
}

/** Saves the code as a picture of 1024 × 1024 pixels. */
export async function saveQrPng(text: string, fileName: string) {
  const picture = await drawPng(text).catch(() => null)
  if (picture) downloadBlob(picture, fileName)
  else toast.error('QR görseli oluşturulamadı')
}
