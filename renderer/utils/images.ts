import { type ShrinkOptions, scaleImage } from './imageScaling'
import type { ScalingJob } from './imageScaling.worker'

/** Scaling a large photo in the page itself would freeze it. */
async function scaleInWorker(job: ScalingJob): Promise<Blob | null> {
  const worker = new Worker(new URL('./imageScaling.worker.ts', import.meta.url), { type: 'module' })
  try {
    return await new Promise((resolve, reject) => {
      worker.addEventListener('message', ({ data }: MessageEvent<Blob | null>) => resolve(data))
      worker.addEventListener('error', reject)
      worker.postMessage(job)
    })
  } finally {
    worker.terminate()
  }
}

/**
 * The picture as it is sent: at most 2048 pixels a side and 10 MiB unless the screen says otherwise. Videos, documents
 * and pictures that can't be read are sent as they were chosen. Never rejects.
 */
export async function shrinkImageForUpload(file: File, options: ShrinkOptions = {}): Promise<File> {
  if (!file.type.startsWith('image/') || (options.maxBytes && file.size <= options.maxBytes)) return file
  // A page that was opened as a file may not start workers, and scales the picture itself.
  const jpeg = await scaleInWorker({ file, options }).catch(() => scaleImage(file, options).catch(() => null))
  if (!jpeg) return file
  const name = file.name.replace(/\.\w+$/, '.jpg')
  return new File([jpeg], name, { type: 'image/jpeg', lastModified: file.lastModified })
}
