import { useRef, useState } from 'react'

export type TrackUpload = <Answer>(upload: Promise<Answer>) => Promise<Answer>

/**
 * Closes a saved record's dialog as soon as its uploads have ended, because closing cancels them. After a failed upload
 * it stays open.
 */
export function useUploads(onClose: () => void) {
  const running = useRef(0)
  const closes = useRef(false)
  const [isAwaited, setAwaited] = useState(false)
  const wait = (next: boolean) => {
    closes.current = next
    setAwaited(next)
  }
  const track: TrackUpload = async upload => {
    running.current++
    try {
      return await upload
    } catch (error) {
      wait(false)
      throw error
    } finally {
      running.current--
      if (closes.current && running.current === 0) onClose()
    }
  }
  return {
    track,
    /** The record is saved, and its dialog waits for the uploads. */
    isAwaited,
    /** For input after the save: it would be lost if the dialog closed by itself. */
    stayOpen: () => wait(false),
    closeAfterwards: () => (running.current > 0 ? wait(true) : onClose()),
  }
}
