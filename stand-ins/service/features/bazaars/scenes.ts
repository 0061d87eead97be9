/** 3-D scans of bazaars: a public scene, and the conversion that leads to it. */
const SceneType = { none: 0, ownSplat: 5 }

export const NO_SCENE = {
  realSceneType: SceneType.none,
  realSceneUrl: null as string | null,
  realScenePosterUrl: null as string | null,
  realSceneCaptureDate: null as string | null,
  realSceneCaptureNotes: null as string | null,
  /** When the last file was handed over for conversion; null before the first. */
  sceneQueuedAt: null as string | null,
  sceneError: null as string | null,
}
type Scene = typeof NO_SCENE

const MINUTE_MS = 60_000

/** A scan waits for a minute and is converted for another. */
export function processingOf({ sceneQueuedAt, sceneError }: Scene) {
  const minutes = sceneQueuedAt ? (Date.now() - Date.parse(sceneQueuedAt)) / MINUTE_MS : Number.POSITIVE_INFINITY
  const status = minutes < 1 ? 'pending' : minutes < 2 ? 'processing' : sceneError ? 'failed' : 'ready'
  return {
    splatProcessingStatus: sceneQueuedAt ? status : 'none',
    splatProcessingError: sceneQueuedAt && status === 'failed' ? sceneError : null,
    hasPendingSplatUpload: sceneQueuedAt !== null && minutes < 2,
  }
}

/** Files with this word in their name can't be converted. */
const BROKEN_FILE = /bozuk/i

export function queueScene(scene: Scene, publicUrl: string) {
  Object.assign(scene, {
    realSceneType: SceneType.ownSplat,
    realSceneUrl: publicUrl,
    sceneQueuedAt: new Date().toISOString(),
    sceneError: BROKEN_FILE.test(publicUrl) ? 'Dosya okunamadı: nokta bulutu boş.' : null,
  })
}
