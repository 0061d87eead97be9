/*
 * Seeds the demo salon's WhatsApp inbox through the WhatsApp feature's own functions. The seed
 * connects an account, adds the templates and then writes the conversations, which depend on the
 * salon's customer rows and so on the imported features being seeded earlier. Messages go in
 * through `customerWrites` and `businessWrites`, and times count back from now, so the inbox looks
 * recent whenever it is built. `customerWrites` returns the conversation, which later steps use to
 * reply, to clear the unread count or to archive.
 */
import { WhatsAppMessageType as Type, WhatsAppTemplateStatus } from '@/services/enums/whatsapp'
import { minutesAgo } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import { connectAccount } from '../features/whatsapp/account'
import { businessWrites, customerWrites } from '../features/whatsapp/conversations'
import { whatsAppTemplates } from '../features/whatsapp/templates'
import { pdfBytes, pngPicture } from '../officeFiles'
import type { Tenant } from '../people'
import type { Service } from '../service'
import './appointments'

const { Pending, Approved, Rejected, Paused } = WhatsAppTemplateStatus

/**
 * `seedLongThread` reads the third entry by position for the body of `adresimiz`, so a new
 * template belongs at the end.
 */
const TEMPLATES = [
  {
    name: 'odeme_linki',
    status: Approved,
    bodyText: 'Sayın {{1}}, {{2}} tutarındaki ödemenizi buradan yapabilirsiniz: {{3}}',
    footerText: 'Defne Güzellik Salonu',
  },
  { name: 'randevu_hatirlatma', status: Approved, bodyText: 'Merhaba {{1}}, randevunuz {{3}} günü.' },
  { name: 'adresimiz', status: Approved, bodyText: 'Gazi Caddesi No: 41 Kat: 2, Üsküdar. Sizi bekliyoruz!' },
  { name: 'bahar_indirimi', category: 'MARKETING', status: Pending, bodyText: 'Bahara özel %{{1}} indirim!' },
  {
    name: 'cekilis',
    category: 'MARKETING',
    status: Rejected,
    bodyText: 'Hemen tıklayın, kazanın!',
    rejectionReason: 'Metin yanıltıcı bulundu.',
  },
  { name: 'yeni_yil', category: 'MARKETING', status: Paused, bodyText: 'Mutlu yıllar {{1}}!' },
]

const QUESTIONS = [
  'Merhaba, cumartesi boş yeriniz var mı?',
  'Saç boyası fiyatı nedir?',
  'Randevumu yarına alabilir miyiz?',
  'Teşekkürler, çok memnun kaldım.',
  'Otoparkınız var mı?',
]
const ANSWERS = ['Merhaba, hemen bakıyorum.', 'Tabii, saat 14.00 uygun mu?', 'Rica ederiz, yine bekleriz.']

/**
 * Wraps round the list: index 4 in the three `ANSWERS` gives 4 % 3 = 1, the second text. An empty
 * list gives an empty string.
 */
const pick = (texts: readonly string[], index: number) => texts[index % texts.length] ?? ''

/** 130 messages with a known customer, of every kind that WhatsApp brings. */
function seedLongThread(service: Service, tenant: Tenant, phone: string) {
  // The picture function yields values from 90 to 229, which fit in a byte.
  const files = [
    { messageType: Type.Location, body: 'Üsküdar Meydanı' },
    { messageType: Type.Audio, file: { type: 'audio/ogg; codecs=opus', bytes: Buffer.from('OggS') } },
    {
      messageType: Type.Document,
      file: { type: 'application/pdf', bytes: pdfBytes(['Cilt analizi', '', 'Kuru cilt, hassas bölge: yanaklar']) },
    },
    {
      messageType: Type.Image,
      body: 'Böyle bir renk istiyorum',
      file: { type: 'image/png', bytes: pngPicture(320, 240, (x, y) => 90 + ((x * y) % 140)) },
    },
  ]
  // Messages are 17 minutes apart: index 0 lies 2210 minutes back and index 129 only 17.
  const at = (index: number) => minutesAgo((130 - index) * 17)
  // 62 pairs of question and answer fill indexes 0 to 123. The four files take 124 to 127, the
  // template 128 and the goodbye 129, which makes 130.
  for (let index = 0; index < 124; index += 2) {
    const conversation = customerWrites(service, tenant, phone, pick(QUESTIONS, index / 2), at(index))
    businessWrites(conversation, { body: pick(ANSWERS, index / 2), createdAt: at(index + 1) })
  }
  const [conversation] = files.map((file, index) => customerWrites(service, tenant, phone, file, at(124 + index)))
  if (!conversation) return
  const template = { messageType: Type.Template, templateName: 'adresimiz', body: TEMPLATES[2]?.bodyText }
  businessWrites(conversation, { ...template, createdAt: at(128) })
  customerWrites(service, tenant, phone, 'Görüşürüz 👋', at(129))
  // Comes after the last customer message, so that the thread ends up read.
  conversation.unreadCount = 0
}

const MINUTES_A_DAY = 24 * 60

function seedConversations(service: Service, tenant: Tenant) {
  const write = (phone: string, minutes: number, text: string) =>
    customerWrites(service, tenant, phone, text, minutesAgo(minutes))
  const [first, second, third, ...others] = customers(tenant).all.map(({ phone }) => phone)
  if (first) seedLongThread(service, tenant, first)
  // 1430 minutes ago leaves ten minutes of WhatsApp's 24-hour window for free-form replies. The
  // next conversation, three days old, is well past it.
  if (second) write(second, MINUTES_A_DAY - 10, 'Pencere kapanmadan yazar mısınız?').unreadCount = 0
  if (third) write(third, 3 * MINUTES_A_DAY, 'Numaram değişti, eskisini silebilirsiniz.').isArchived = true
  // One number writes 120 times without an answer, from 700 to 581 minutes ago. The number in
  // front of each text makes their order visible.
  for (let index = 0; index < 120; index++)
    write('0536 000 12 20', 700 - index, `${index + 1}. soru: ${pick(QUESTIONS, index)}`)
  const lost = write('0536 000 40 99', 95, 'Adresiniz neydi?')
  businessWrites(lost, { body: 'Gazi Caddesi No: 41', createdAt: minutesAgo(90) })
  // Fills the list up to 40 phones. With ten customers left there are 30 strangers, numbered 50 to
  // 79; with more than 40 the negative length gives an empty array.
  const strangers = Array.from({ length: 40 - others.length }, (_, index) => `0536 000 ${50 + index} 10`)
  for (const [index, phone] of [...others, ...strangers].entries()) {
    const conversation = write(phone, 60 + index * 190, pick(QUESTIONS, index))
    // Indexes 0, 4, 8 and so on stay unanswered and keep their unread count. The others get a
    // reply ten minutes after the question.
    if (index % 4 === 0) continue
    businessWrites(conversation, { body: pick(ANSWERS, index), createdAt: minutesAgo(50 + index * 190) })
    conversation.unreadCount = 0
  }
}

feature({
  seed({ service, salon }) {
    connectAccount(salon, { phoneNumberId: '444555666', wabaId: '111222333' })
    for (const template of TEMPLATES) whatsAppTemplates(salon).add({ ...template, lastSyncedAt: minutesAgo(300) })
    seedConversations(service, salon)
  },
})
