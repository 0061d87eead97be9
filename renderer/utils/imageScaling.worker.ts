/*
 * Scales a posted picture off the page's thread; a failure answers null, like an unchanged file.
 */
import { type ShrinkOptions, scaleImage } from './imageScaling'

export interface ScalingJob {
  file: Blob
  options: ShrinkOptions
}

addEventListener('message', async ({ data }: MessageEvent<ScalingJob>) => {
  postMessage(await scaleImage(data.file, data.options).catch(() => null))
})
