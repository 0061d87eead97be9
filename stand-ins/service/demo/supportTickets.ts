/*
 * Builds the support desk's history: a run of older tickets from several tenants, one long
 * conversation with files, and a fresh question without a reply. Each ticket is opened by an asker
 * and then, depending on its place in the run, assigned, answered and moved to a status by one of
 * two colleagues. Ages are hours counted back from now, so within a ticket they must shrink from
 * one step to the next. Files are staged first under the side that sends them, and tickets and
 * messages refer to them by id. Read marks are set after the messages they should cover.
 */
import {
  SupportTicketCategory as Category,
  SupportTicketPriority as Priority,
  SupportTicketStatus as Status,
} from '@/services/enums/support'
import { feature } from '../feature'
import {
  addMessage,
  assign,
  changeStatus,
  markRead,
  type NewMessage,
  openTicket,
  ownerOf,
  type Side,
} from '../features/support/supportTickets'
import { stageFile } from '../features/support/ticketFiles'
import { archive, pdfBytes, pngPicture } from '../officeFiles'
import type { Tenant } from '../people'
import type { Demo } from './businesses'

/**
 * A tuple, so the order of the four parts matters: the seeding unpacks them by position, and the
 * answer is used just for tickets that leave the open state.
 */
type Question = [category: Category, subject: string, description: string, answer: string]

const QUESTIONS: Question[] = [
  [
    Category.Technical,
    'Adisyon yazıcısı bazen boş kâğıt veriyor',
    'Öğle yoğunluğunda mutfak yazıcısından boş fiş çıkıyor. Yazıcıyı kapatıp açınca düzeliyor.',
    'Yazıcının kâğıt genişliği 80 mm seçilmiş, rulo 58 mm. Ayarlar > Yazıcılar ekranından düzeltebilirsiniz.',
  ],
  [
    Category.Billing,
    'Haziran faturamızda iki kez SMS paketi görünüyor',
    'Tek paket aldık, faturada iki satır var. Kontrol eder misiniz?',
    'Haklısınız, ikinci paket iade edildi. Düzeltilmiş faturanız e-posta adresinize gönderildi.',
  ],
  [
    Category.Training,
    'Açık hesabı iki kişiye nasıl bölerim?',
    'Masada dört kişi var, ikisi ayrı ödemek istiyor. Hangi ekrandan yapılıyor?',
    'Hesap ekranında "Ayrı Öde" düğmesine basıp ürünleri seçebilirsiniz.',
  ],
  [
    Category.Bug,
    'Rapor dışa aktarılırken tarih bir gün geri kalıyor',
    'Gece yarısından sonra aldığımız raporun adı bir önceki güne ait.',
    'Hata giderildi; programı yeniden başlatmanız yeterli.',
  ],
  [
    Category.FeatureRequest,
    'Ürünlere raf numarası ekleyebilir miyiz?',
    'Depoda ürün ararken raf numarasını görmek işimizi çok kolaylaştırır.',
    'Öneriniz için teşekkürler, geliştirme listemize aldık.',
  ],
  [
    Category.Integration,
    'Yemek platformundaki menü güncellenmiyor',
    'Fiyatları dün değiştirdik, platformda hâlâ eski fiyatlar görünüyor.',
    'Platform bağlantınızın süresi dolmuştu, yeniledik. Menünüz şu anda güncel.',
  ],
  [
    Category.Account,
    'Yeni personelin şifresi çalışmıyor',
    'Davet e-postası geldi ama giriş yapamıyor.',
    'Davetin süresi dolmuş. Personel ekranından yeni davet gönderebilirsiniz.',
  ],
  [
    Category.General,
    'Bayram çalışma saatleriniz nedir?',
    'Arife günü destek alabilecek miyiz?',
    'Arife günü saat 13.00’e kadar, bayramda ise acil konular için yanınızdayız.',
  ],
  [
    Category.Other,
    'İkinci şube için ayrı ekran lazım mı?',
    'Önümüzdeki ay Üsküdar’da ikinci şubemizi açıyoruz. Neye ihtiyacımız var?',
    'Şube ekranından yeni şubeyi ekleyebilirsiniz; ayrı bir kurulum gerekmez.',
  ],
]

const { Open, InProgress, WaitingCustomer, Resolved, Closed, Cancelled } = Status
/**
 * Picked by the ticket's index modulo 7, so a change in length needs the same change there. The
 * priorities below are tied to modulo 5 in the same way.
 */
const STATUSES = [Resolved, Closed, InProgress, Closed, WaitingCustomer, Resolved, Open]
const { Low, Normal, High, Urgent } = Priority
const PRIORITIES = [Normal, High, Normal, Urgent, Low]

const HOUR_MS = 60 * 60_000
/**
 * Fractions work, as with the 49.5 used for the long ticket. Each call reads the clock anew.
 */
const hoursAgo = (hours: number) => new Date(Date.now() - hours * HOUR_MS).toISOString()

/** A picture with illegible lines of text. */
const screenshot = () =>
  pngPicture(640, 400, (x, y) => (y % 20 > 12 && x > 20 && x < 120 + ((y * 37) % 480) ? 90 : 245))

/**
 * Copying the bytes gives a buffer of exactly their length. The buffer behind a view can be larger
 * than the view, and passing that one on would store foreign bytes with the file.
 */
const stage = (service: object, side: Side, fileName: string, contentType: string, bytes: Uint8Array) =>
  stageFile(service, ownerOf(side), { fileName, contentType, content: Uint8Array.from(bytes).buffer }).id

/**
 * A count of 0 gives an empty list and stages nothing, which is the case for nearly all tickets.
 */
const screenshots = (service: object, side: Side, count: number) =>
  Array.from({ length: count }, (_, index) => stage(service, side, `ekran-${index + 1}.png`, 'image/png', screenshot()))

/** One ticket every other day for three months. Everything is read but the last reply and the last question. */
function seedTickets({ service, restaurant, salon, suspended, people }: Demo) {
  const owner = { tenant: restaurant, user: people.owner }
  const staff = { tenant: restaurant, user: people.staff }
  const salonOwner = { tenant: salon, user: people.salonOwner }
  const formerOwner = { tenant: suspended, user: people.suspendedOwner }
  // Nine askers for the index modulo 9, in step with the nine questions.
  const askers = [owner, staff, salonOwner, owner, formerOwner, owner, salonOwner, owner, formerOwner]
  const [murat, elif] = [{ user: people.admin }, { user: people.adminColleague }]

  for (let index = 0; index < 43; index++) {
    const asker = askers[index % 9] ?? owner
    // Stepping by 2 through nine questions meets each of them once in nine tickets, and the added
    // round number shifts the next nine by one. So the same asker gets another question each
    // round: index 0 takes question 0, index 9 takes (18 + 1) % 9 = 1.
    const question = QUESTIONS[(index * 2 + Math.floor(index / 9)) % 9]
    if (!question) continue
    const [category, subject, description, answer] = question
    // Runs from the oldest to the newest: index 0 is 2160 hours or 90 days old, index 42 is 144
    // hours or 6 days old.
    const age = (45 - index) * 48
    // A single ticket carries five screenshots; the others have none.
    const attachmentIds = screenshots(service, asker, index === 31 ? 5 : 0)
    const priority = PRIORITIES[index % 5] ?? Normal
    const ticket = openTicket(
      service,
      asker,
      { category, subject, description, priority, attachmentIds },
      hoursAgo(age),
    )
    // Index 20 would be Open by its remainder of 6 and is made the one cancelled ticket instead.
    // Odd tickets go to the first colleague, even ones to the second.
    const [status = Open, colleague] = [index === 20 ? Cancelled : STATUSES[index % 7], index % 2 ? murat : elif]
    // Every third ticket, beginning with index 0, stays without an assignee, even when a colleague
    // answers it.
    if (index % 3) assign(ticket, colleague.user)
    if (status !== Open) {
      // The answer comes 1 to 5 hours after the opening and the status change 6 to 25 hours after
      // it, so the change can't fall before the answer. As the newest ticket is 144 hours old,
      // both stay in the past.
      addMessage(service, ticket, colleague, { body: answer }, hoursAgo(age - 1 - (index % 5)))
      changeStatus(ticket, colleague, status, null, hoursAgo(age - 6 - (index % 20)))
    }
    // Done last, so that the answer and the status change are already there when the ticket is
    // marked as read.
    for (const side of [asker, murat]) markRead(ticket, side)
  }
  seedLongTicket(service, owner, murat)
  const lastQuestion = {
    category: Category.Technical,
    priority: Urgent,
    subject: 'Kasa açılmıyor',
    description: 'Sabahtan beri para çekmecesi satıştan sonra açılmıyor. Kabloyu değiştirdik, sonuç aynı.',
  }
  // Opened an hour ago and left without a read mark, assignee or answer.
  openTicket(service, salonOwner, lastQuestion, hoursAgo(1))
}

/** Forty messages, with files and a note between them. */
function seedLongTicket(service: object, owner: Side & { tenant: Tenant }, colleague: Side) {
  const ticket = openTicket(
    service,
    owner,
    {
      category: Category.Bug,
      priority: High,
      subject: 'Stok sayımı aktarımı yanlış adet yazıyor',
      description: 'Sayım listesini aktarınca bazı ürünlerin adedi ikiye katlanıyor. Ekran görüntüsünü ekledim.',
      attachmentIds: screenshots(service, owner, 1),
    },
    hoursAgo(50),
  )
  const write = (side: Side, age: number, body: string, more: Partial<NewMessage> = {}) =>
    addMessage(service, ticket, side, { body, ...more }, hoursAgo(age))
  assign(ticket, colleague.user)
  changeStatus(ticket, colleague, InProgress, 'Sayım dosyanızı inceliyoruz.', hoursAgo(49.5))
  // Even rows are the colleague's questions and odd rows the owner's replies, one an hour: row 2
  // is 48 hours old and row 39 is 11. The note and the reply below, at 9 and 8 hours, therefore
  // close the conversation.
  for (let row = 2; row <= 39; row++) {
    if (row % 2) write(owner, 50 - row, `${row}. satırda da aynı sorun var.`)
    else write(colleague, 50 - row, `${row}. satırı da denediniz mi?`)
  }
  write(colleague, 9, 'Dosyada barkodlar iki kez geçiyor.', { isInternalNote: true })
  // Marked before the last reply is written; moving this below it would leave the long ticket with
  // nothing unread.
  for (const side of [owner, colleague]) markRead(ticket, side)
  // Staged under the colleague because the colleague sends the message that attaches them.
  const guide = stage(service, colleague, 'sayim-rehberi.pdf', 'application/pdf', pdfBytes(['Sayım Rehberi']))
  const template = stage(service, colleague, 'sayim-sablonu.zip', 'application/zip', archive({ 'sayim.csv': 'Barkod' }))
  write(colleague, 8, 'Şablonu ekledim; onunla yeniden dener misiniz?', { attachmentIds: [guide, template] })
}

feature({ seed: seedTickets })
