import toast from 'react-hot-toast'

export const QUEUED_OFFLINE_TEXT = 'Bağlantı yok; işlem kuyruğa alındı.'

/** Without a network the order waits in this computer: no success yet, and no failure. */
export const showSendResultToast = ({ queuedOffline }: { queuedOffline?: boolean }, text: string) =>
  queuedOffline ? toast(QUEUED_OFFLINE_TEXT) : toast.success(text)
