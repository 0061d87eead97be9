/*
 * Lets a user sign out or change the business only after hearing what is at stake. A describing
 * function gathers the sentences, `confirmExit` waits for writes and then asks, and the callers
 * end or switch the session only when it returns true. An empty description means that no question
 * is needed.
 */
import toast from 'react-hot-toast'
import { bareApiPath } from '@/services/http/requests'
import { unsentWork } from '@/services/keptForSession'
import { currentIdentity, sameIdentity } from '@/services/offline/identity'
import { isPaymentOrOrder } from '@/services/offline/requestRules'
import { getOfflineSyncStatus, isOnline } from '@/services/offline/status'
import { loadPageAt } from '@/services/pageAddress'
import { useAuthStore } from '@/services/session'
import { canOpenPage } from '@/shell/app/access'
import { useOuterNavigate } from '@/shell/tabs/navigation'
import { waitForWrites, windowPlace } from '@/ui/unsavedChanges'
import { joined } from '@/utils/text'

function describeLosses() {
  const unsent = unsentWork(canOpenPage)
  return joined(
    '\n',
    unsent.length > 0 && `Gönderilmeyen iş silinecek: ${unsent.join(', ')}.`,
    windowPlace.hasUnsaved() && 'Kaydedilmemiş değişiklikler kaybolacak.',
  )
}

/**
 * Adds what matters only when signing out. Bills of other users are left out, because the sentence
 * promises sending once this same user signs in again.
 */
function describeSignOut() {
  const ownBills = getOfflineSyncStatus().waiting.filter(
    ({ method, url, owner }) => isPaymentOrOrder(method, bareApiPath(url)) && sameIdentity(owner, currentIdentity()),
  )
  return joined(
    '\n',
    describeLosses(),
    ownBills.length > 0 &&
      `${ownBills.length} ödeme veya sipariş sunucuya ulaşmadı; siz bu bilgisayarda yeniden giriş yapınca gönderilecek.`,
    windowPlace.isSaving() && 'Son işleme henüz yanıt gelmedi.',
    !isOnline() && 'Bağlantı yok: gelene kadar bu bilgisayarda kimse giriş yapamaz.',
  )
}

const WAITING_TOAST = 'last-write'
/**
 * Shared by signing out and both tenant changes, so a press on one is ignored while another is
 * waiting.
 */
let isWaiting = false

/**
 * Waits up to 5 seconds for writes under way, then asks about losses. Returns false if the session ended meanwhile, and
 * for a second press.
 */
async function confirmExit(describe: () => string) {
  if (isWaiting) return false
  const { user } = useAuthStore.getState()
  if (windowPlace.isSaving()) {
    isWaiting = true
    toast.loading('Son işlem tamamlanıyor…', { id: WAITING_TOAST })
    await waitForWrites(windowPlace)
    toast.remove(WAITING_TOAST)
    isWaiting = false
    // The wait leaves time for the session to end or pass to someone else, who must not be asked
    // or signed out by the former user's press.
    if (useAuthStore.getState().user?.id !== user?.id) return false
  }
  // Described after the wait, so writes answered meanwhile are no longer mentioned, whereas one
  // still open after 5 seconds is.
  const text = describe()
  return !text || window.confirm(`${text}\nDevam edilsin mi?`)
}

/** Asks the user before another business takes the place of this one. */
export const confirmTenantChange = () => confirmExit(describeLosses)

export function useLogout() {
  const navigate = useOuterNavigate()
  return async () => {
    if (!(await confirmExit(describeSignOut))) return
    useAuthStore.getState().logout()
    navigate('/login')
  }
}

export const useReturnToOriginalTenant = () => async () => {
  if (!(await confirmTenantChange())) return
  useAuthStore.getState().returnToOriginalTenant()
  loadPageAt('/')
}
