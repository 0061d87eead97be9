/*
 * Derives from a deletion request what the table says about it: remarks on its address, a summary
 * and state of the account, and the one action it allows. The functions are pure and keep no
 * state. Small predicates such as `isPending` and `hasInvalidEmail` are shared between them, so a
 * remark and the action beside it follow the same rule. The order of the checks matters, as
 * several conditions can hold at once and the first match wins.
 */
import type { AccountDeletionRequest } from '@/services/api/accountDeletionRequests'
import { DELETION_REQUEST_SOURCE_LABELS, DeletionRequestStatus } from '@/services/enums/deletionRequests'
import type { BadgeTone } from '@/ui/ToneBadge'

type Request = AccountDeletionRequest

const AMBIGUOUS_TEXT =
  'Bu e-posta adresi yalnız büyük/küçük harf farkıyla birden fazla hesaba ait. Yanlış hesabı kilitlememek için askıya alma yapılamaz; hesabı kullanıcı yönetiminden elle belirleyin.'
const INVALID_EMAIL_TEXT =
  'Bu talepteki e-posta adresi artık geçerli sayılmıyor: onay bağlantısı gönderilemez, talep onaylanamaz, hiçbir hesapla eşleştirilmez ve bu talep üzerinden hesap askıya alınamaz. Talep sahibinden geçerli bir adresle yeni talep isteyin.'

export const IDN_EMAIL_TEXT =
  'Alan adı Latin dışı ya da Türkçe karakter içeriyor (uluslararası alan adı). Yandaki ASCII (punycode) biçim, e-postanın gerçekte gönderildiği adrestir; benzer görünen sahte alan adlarını ayırt etmek için bunu kontrol edin.'

interface Remark {
  tone: BadgeTone
  text: string
  /** The full text, as a tooltip. */
  title?: string
}

const isPending = ({ status }: Request) => status === DeletionRequestStatus.Pending

/** Anyone can ask in another person's name. Only a click on the link in a mail to the address proves who asked. */
const awaitsConfirmation = (request: Request) => request.isVerified === false && isPending(request)

/**
 * A request from inside the program is exempt, since it is tied to the signed-in account and not
 * found by its address. Only an explicit false counts as invalid; a missing flag doesn't.
 */
const hasInvalidEmail = ({ source, emailValid }: Request) => source !== 'in-app' && emailValid === false

/** Whether the signed-in user entered an address that isn't the account's own. */
const hasContactEmail = ({ source, userExists, emailIsAccountEmail }: Request) =>
  source === 'in-app' && userExists && emailIsAccountEmail === false

/** Where the request came from, and what is odd about its address. */
export function requestRemarks(request: Request): Remark[] {
  // The source always comes first, so the list is never empty. The two checks below exclude each
  // other: one needs the source 'in-app', the other needs a different one.
  const remarks: Remark[] = [sourceRemark(request)]
  if (hasContactEmail(request))
    remarks.push({
      tone: 'orange',
      text: 'İletişim e-postası — doğrulanmamış',
      title:
        'Bu adres kullanıcının girdiği iletişim adresidir; hesabın e-postası değildir ve doğrulanmamıştır. İşlem, talebi açan (bağlı) hesaba uygulanır.',
    })
  if (hasInvalidEmail(request))
    remarks.push({ tone: 'red', text: 'Geçersiz e-posta biçimi — işlenemez', title: INVALID_EMAIL_TEXT })
  return remarks
}

function sourceRemark({ source, isVerified }: Request): Remark {
  // No word on verification here, as the request was made from within an account.
  if (source === 'in-app') return { tone: 'blue', text: DELETION_REQUEST_SOURCE_LABELS[source] }
  // Any source other than 'email' gets the label of the web form.
  const label = DELETION_REQUEST_SOURCE_LABELS[source === 'email' ? 'email' : 'web-form']
  return isVerified
    ? { tone: 'green', text: `${label} · e-posta doğrulandı` }
    : { tone: 'amber', text: `${label} · doğrulanmadı` }
}

const plainAddress = (text: string) => text.trim().replaceAll('İ', 'i').toLowerCase()

/** The account behind the request, in one line. */
export function accountSummary(request: Request): string {
  const { userFullName, userPhone, userRole, userEmail, email } = request
  // The account's address is named only if it differs from the one in the request, as that one is
  // already in view. Without an account address, the note appears just for a contact address;
  // otherwise the result is false or undefined and the filter below drops it.
  const address =
    userEmail && plainAddress(userEmail) !== plainAddress(email)
      ? `Hesap e-postası: ${userEmail}`
      : !userEmail && hasContactEmail(request) && 'hesapta e-posta yok'
  return [userFullName || 'İsimsiz', userPhone, userRole, address].filter(Boolean).join(' · ')
}

/**
 * Tests from the most specific case to the most general. An ambiguous match can come with
 * `userExists: false`, so testing that first would wrongly report that there is no user.
 */
export function accountState({ userMatchAmbiguous, userExists, userId, userIsActive }: Request): Remark {
  if (userMatchAmbiguous) return { tone: 'amber', text: 'Birden fazla hesapla eşleşiyor', title: AMBIGUOUS_TEXT }
  // A user id without a user means that the request was tied to an account that can no longer be
  // found. Without an id there was no such tie, and the next line answers.
  if (!userExists && userId)
    return {
      tone: 'gray',
      text: 'Bağlı hesap bulunamadı',
      title:
        'Talep bir kullanıcı hesabına bağlı ancak o hesap artık yok (silinmiş olabilir). Güvenlik gereği e-posta adresinden başka bir hesap eşleştirilmez.',
    }
  if (!userExists) return { tone: 'gray', text: 'Kullanıcı yok' }
  // A missing flag counts as suspended.
  return userIsActive ? { tone: 'green', text: 'Aktif' } : { tone: 'red', text: 'Askıda' }
}

/** The action that a request allows, or the reason why it allows none. */
type RequestAction = ({ kind: 'refused' } & Remark) | { kind: 'resend' } | { kind: 'suspend' } | { kind: 'none' }

/**
 * Goes from reasons that rule out everything to the one case that allows a suspension.
 */
export function requestAction(request: Request): RequestAction {
  if (!isPending(request)) return { kind: 'none' }
  // Has to come before the test for confirmation, or an unconfirmed request with an invalid
  // address would offer to resend a link. Whether it is confirmed changes the text alone:
  // unconfirmed gives 'Onay bağlantısı gönderilemez'.
  if (hasInvalidEmail(request))
    return {
      kind: 'refused',
      tone: 'red',
      text: awaitsConfirmation(request) ? 'Onay bağlantısı gönderilemez' : 'Askıya alınamaz — e-posta adresi geçersiz',
      title: INVALID_EMAIL_TEXT,
    }
  if (awaitsConfirmation(request)) return { kind: 'resend' }
  // Comes after the confirmation, so an unconfirmed request with several matches still offers to
  // resend the link.
  if (request.userMatchAmbiguous)
    return {
      kind: 'refused',
      tone: 'amber',
      text: 'Askıya alınamaz — hesabı kullanıcı yönetiminden belirleyin',
      title: AMBIGUOUS_TEXT,
    }
  // With no account, or one already suspended, there is nothing left to suspend.
  return request.userExists && request.userIsActive ? { kind: 'suspend' } : { kind: 'none' }
}
