/*
 * Checks whether a call's recording may be played and opens it, with one toast id for failures, so
 * that repeated clicks don't pile up messages.
 */
import { isAllowedRecordingUrl } from '@bridge/callLinks'
import { toast } from 'react-hot-toast'
import type { CallRecord } from '@/services/api/callCenter'
import { openCallRecording } from './openCallLinks'

type Recorded = Pick<CallRecord, 'recordingUrl'>

export const hasPlayableRecording = ({ recordingUrl }: Recorded) => isAllowedRecordingUrl(recordingUrl)

export async function playRecording({ recordingUrl }: Recorded) {
  if (!(await openCallRecording(recordingUrl))) toast.error('Ses kaydı açılamadı.', { id: 'call-center-recording' })
}
