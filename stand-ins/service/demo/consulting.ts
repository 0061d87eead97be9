/*
 * Seeds a consulting office within the restaurant: case types with their stages and papers,
 * customers, partners, 60 generated cases, one detailed case, meetings and leads. Each step hands
 * on ids to the next. The setup yields the two case types that cases use, the generated cases
 * yield the helper that opens the detailed one, and that case's id ends up in the lead that was
 * won. Cases are opened, moved, closed and billed through the feature's own functions, while most
 * other rows go straight into their tables.
 */
import {
  CaseNoteType,
  CaseOutcome,
  ConsultingCaseStatus as CaseStatus,
  CaseTaskStatus,
  ConsultingDocumentStatus as DocumentStatus,
  CaseFieldType as Field,
  ConsultingLeadStatus as LeadStatus,
  ConsultingAppointmentStatus as MeetingStatus,
  ConsultingMeetingType as MeetingType,
  ConsultingPartnerType as PartnerType,
  ConsultingPriority as Priority,
  ConsultingLeadSource as Source,
} from '@/services/enums/consulting'
import { PaymentMethod } from '@/services/enums/payments'
import { dayIn, daysAgo } from '../days'
import { feature } from '../feature'
import { closeCase, moveCase, openCase } from '../features/consulting/cases'
import { collect, createPlan } from '../features/consulting/installments'
import {
  caseDocuments,
  caseNotes,
  caseStages,
  caseTasks,
  caseTypes,
  documentTypes,
  fieldDefinitions,
  leads,
  meetings,
  partners,
  partsOfCase,
  partsOfType,
} from '../features/consulting/records'
import { addCustomer } from '../features/customers/customers'
import { addFile } from '../features/shell/files'
import { Fields } from '../fields'
import type { Tenant } from '../people'
import type { Service } from '../service'

/**
 * Indexed by the stage's position. The longest list has five stages, so a sixth would need another
 * color here.
 */
const STAGE_COLORS = ['#64748b', '#2563eb', '#7c3aed', '#d97706', '#16a34a']

/** Stages as "Name" or "Name 5" with the days that a case may stay. */
function addType(tenant: Tenant, details: object, stages: string[], papers: [name: string, isRequired: boolean][]) {
  // Details vary by type, and what they leave out falls to the table. The new id ties the stages
  // and papers to the type.
  const { id: caseTypeId } = caseTypes(tenant).add(details)
  for (const [sortOrder, text] of stages.entries()) {
    // The lazy first group leaves a trailing number to the second: "Form ve Ödeme 5" gives the
    // name "Form ve Ödeme" and 5 days, "Mülakat" gives no days and so null. A stage whose name
    // itself ends in a number would lose it.
    const [, name = '', days] = /^(.+?)(?: (\d+))?$/.exec(text) ?? []
    // The first stage is the initial one, the last is both final and successful. A type with a
    // single stage gets all three marks on it.
    caseStages(tenant).add({
      caseTypeId,
      name,
      sortOrder,
      slaDays: days ? Number(days) : null,
      color: STAGE_COLORS[sortOrder],
      isInitial: sortOrder === 0,
      isFinal: sortOrder === stages.length - 1,
      isSuccessStage: sortOrder === stages.length - 1,
    })
  }
  // Whether a paper expires depends on its exact name, so renaming the passport entry would drop
  // its expiry.
  for (const [sortOrder, [name, isRequired]] of papers.entries())
    documentTypes(tenant).add({ caseTypeId, name, isRequired, hasExpiry: name === 'Pasaport', sortOrder })
  return caseTypeId
}

function seedSetup(tenant: Tenant) {
  // The first three stages allow 10, 5 and 45 days; the last two have no limit. The order of the
  // four papers matters too, because the detailed case assigns its document states by position.
  const visa = addType(
    tenant,
    { name: 'ABD Turistik Vize', category: 'Vize', code: 'USA-B1B2', defaultFee: 12500, defaultDurationDays: 60 },
    ['Evrak Toplama 10', 'Form ve Ödeme 5', 'Randevu Bekleniyor 45', 'Mülakat', 'Sonuç'],
    [
      ['Pasaport', true],
      ['Banka dökümü', true],
      ['Fotoğraf', true],
      ['Eski vizeler', false],
    ],
  )
  const school = addType(
    tenant,
    {
      name: 'Yurt Dışı Dil Okulu',
      category: 'Eğitim',
      defaultFee: 850,
      currency: 'EUR',
      color: '#0f766e',
      sortOrder: 1,
    },
    ['Okul Seçimi 14', 'Kayıt 10', 'Vize 30', 'Gidiş'],
    [
      ['Pasaport', true],
      ['Öğrenci belgesi', false],
    ],
  )
  // An inactive type with one stage and no papers. Its id isn't kept, so no case uses it.
  addType(tenant, { name: 'Çalışma İzni', category: 'Vize', isActive: false, sortOrder: 3 }, ['Başvuru'], [])
  // Added without the helper, so this type has neither stages nor papers.
  caseTypes(tenant).add({ name: 'Tapu Danışmanlığı', category: 'Hukuk', defaultFee: 7500, sortOrder: 2 })

  const choices = ['Turistik', 'Ticari', 'Aile ziyareti']
  // One field of each kind listed, so that the form shows every sort of input. One of the language
  // options contains a comma: code that joins chosen options with commas can't split them again.
  const fields: [label: string, fieldKey: string, fieldType: Field, details?: object][] = [
    ['Pasaport No', 'pasaport_no', Field.Text, { isRequired: true }],
    ['Seyahat planı', 'seyahat_plani', Field.LongText, { helpText: 'Şehirler ve kalınacak yerler' }],
    ['Kalınacak gün', 'kalinacak_gun', Field.Number],
    ['Gidiş tarihi', 'gidis_tarihi', Field.Date],
    ['Amaç', 'amac', Field.Select, { options: choices }],
    ['Diller', 'diller', Field.MultiSelect, { options: ['Türkçe', 'İngilizce', 'İngilizce, ileri düzey', 'Almanca'] }],
    ['Daha önce reddedildi', 'daha_once_reddedildi', Field.Checkbox],
    ['Aylık gelir', 'aylik_gelir', Field.Money],
    ['İş telefonu', 'is_telefonu', Field.Phone],
    ['İş e-postası', 'is_epostasi', Field.Email],
    ['Sosyal medya', 'sosyal_medya', Field.Url],
  ]
  // Only the visa type gets these fields. The array position becomes the sort order.
  for (const [sortOrder, [label, fieldKey, fieldType, details]] of fields.entries())
    fieldDefinitions(tenant).add({ caseTypeId: visa, label, fieldKey, fieldType, sortOrder, ...details })
  return { visa, school }
}

const CUSTOMERS = [
  'Arda Bilgin',
  'Bengisu Çetin',
  'Cansu Erden',
  'Doruk Faydalı',
  'Esin Gürsoy',
  'Fırat Hazar',
  'Gonca Işık',
  'Harun Keskin',
  'İrem Lale',
  'Kaan Metin',
]

/**
 * A one-page document in plain ASCII. That is why its string length can serve as the file size in
 * bytes further down; a Turkish letter in it would make the two differ.
 */
const PDF =
  '%PDF-1.4\n1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj 2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj 3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 300 420]>>endobj\ntrailer<</Root 1 0 R>>'

function seedCases(service: Service, tenant: Tenant, consultant: string) {
  const { visa, school } = seedSetup(tenant)
  const place = { service, tenant }
  // Each name consists of exactly two words, and a third would be dropped. The index keeps the
  // phone numbers apart: the first ends in 40 10, the tenth in 49 19.
  const customerIds = CUSTOMERS.map((name, index) => {
    const [firstName = '', lastName = ''] = name.split(' ')
    return addCustomer(tenant, { firstName, lastName, phone: `0534 000 ${40 + index} ${10 + index}` }).id
  })
  const partner = (details: object) => partners(tenant).add(details).id
  const college = partner({
    name: 'Northgate Dil Okulu',
    partnerType: PartnerType.LanguageSchool,
    country: 'İngiltere',
    city: 'Brighton',
    contactPerson: 'Helen Ward',
    email: 'admissions@northgate.test',
    website: 'https://northgate.test',
    commissionRate: 12.5,
  })
  const office = partner({
    name: 'Marmara Tercüme Bürosu',
    partnerType: PartnerType.Agency,
    city: 'İstanbul',
    commissionRate: 5,
  })
  partner({ name: 'Kuzey Yurt İşletmesi', partnerType: PartnerType.Accommodation, country: 'Almanya', isActive: false })

  // The index decides everything that the details don't override. Index 3 is a school case with
  // the college as partner, no assigned staff and priority Urgent. Index 20 is a visa case for the
  // first customer, with the consultant, the translation office and priority Normal. Type and
  // priority both follow the remainder by 4, so school cases are the urgent ones.
  const open = (index: number, age: number, details: object = {}) => {
    const isVisa = index % 4 !== 3
    const customer = customerIds[index % customerIds.length] ?? ''
    return openCase(place, {
      caseTypeId: isVisa ? visa : school,
      customerId: customer,
      title: isVisa ? 'ABD vizesi' : 'Yaz okulu kaydı',
      openedAt: daysAgo(age),
      assignedStaffId: index % 3 === 0 ? null : consultant,
      partnerId: isVisa ? (index % 5 === 0 ? office : null) : college,
      priority: [Priority.Normal, Priority.High, Priority.Low, Priority.Urgent][index % 4],
      ...details,
    })
  }
  // Moves a case through the stages after the first, one by one, four days apart and ending at the
  // given age. Two stages with age 13 give moves 17 and 13 days ago. With 0 stages the slice is
  // empty and the case stays where it was opened.
  const advance = (caseId: string, caseTypeId: string, stages: number, lastMoveAge: number) => {
    const following = partsOfType(caseStages(tenant).all, caseTypeId).slice(1, stages + 1)
    for (const [index, { id }] of following.entries())
      moveCase(tenant, caseId, id, {
        changedBy: 'Ceren Uysal',
        changedAt: daysAgo(lastMoveAge + (following.length - 1 - index) * 4),
      })
  }

  // Days from today for the cases 20 to 23: overdue, due today, due soon and later.
  const deadlines = [-2, 0, 2, 10]
  for (let index = 0; index < 60; index++) {
    // Outside 20 to 23 the lookup gives undefined. The next line compares with undefined because
    // 0, meaning today, is a real deadline that a truth test would drop.
    const deadline = deadlines[index - 20]
    // Ages run from 20 to 197 days, old enough for the moves below to fall after the opening. Case
    // 8 opens 44 days ago and moves 17 and 13 days ago.
    const row = open(index, 20 + index * 3, deadline === undefined ? {} : { deadlineDate: dayIn(deadline) })
    // Most cases wait for their appointment: more than a column of the board shows.
    advance(row.id, row.caseTypeId, index < 8 ? index % 3 : 2, index < 8 ? 3 + index : 5 + index)
    // The last 14 cases are closed, 2 to 15 days ago, long after their last move. Case 46 is
    // completed with the outcome Rejected, has a note and was closed 2 days ago.
    if (index >= 46)
      closeCase(tenant, row.id, {
        status: index % 5 === 0 ? CaseStatus.Cancelled : CaseStatus.Completed,
        outcome:
          [CaseOutcome.Approved, CaseOutcome.Approved, CaseOutcome.Rejected, CaseOutcome.Withdrawn][index % 4] ?? 0,
        outcomeNote: index % 4 === 2 ? 'Mali belgeler yetersiz bulundu.' : '',
        closedAt: daysAgo(index - 44),
      })
    // No screen can put a case on hold: this one comes from the office's former program.
    if (index === 45) row.status = CaseStatus.OnHold
  }
  return { place, visa, customerIds, open }
}

/** One case with everything in it. */
function seedFullCase({ place, customerIds, open }: ReturnType<typeof seedCases>, consultant: string) {
  const { service, tenant } = place
  // Index 0 makes it a visa case of the first customer, but would leave it without staff, so the
  // consultant is given here. The fee less the discount, 15000 - 1500, is the 13500 of the payment
  // plan below.
  const { id: caseId } = open(0, 75, {
    title: 'Balayı vizesi, iki kişi',
    assignedStaffId: consultant,
    agreedFee: 15000,
    discountAmount: 1500,
    deadlineDate: dayIn(12),
    description: 'Düğünden önce sonuçlanmalı.',
  })
  // Expects that opening the case has already created a document for each paper of the type. The
  // states are matched by position: passport, bank statement, photo, old visas.
  const papers = partsOfCase(caseDocuments(tenant).all, caseId)
  const states = [
    { status: DocumentStatus.Approved, expiryDate: dayIn(20), receivedAt: daysAgo(60) },
    { status: DocumentStatus.Received, receivedAt: daysAgo(50) },
    { status: DocumentStatus.Rejected, rejectionReason: 'Fotoğraf 6 aydan eski.', receivedAt: daysAgo(40) },
    { status: DocumentStatus.Approved, expiryDate: dayIn(-15), receivedAt: daysAgo(60) },
  ]
  // Every one of these documents gets a file of its own, stored under its id. For a paper beyond
  // the four states the lookup gives undefined, which Object.assign ignores, so it would still get
  // the file.
  for (const [index, paper] of papers.entries()) {
    const objectName = addFile(service, `${tenant.schemaName}/consulting/${paper.id}.pdf`, 'application/pdf', PDF)
    const file = { objectName, fileName: `${paper.name}.pdf`, contentType: 'application/pdf', fileSize: PDF.length }
    Object.assign(paper, states[index], file)
  }
  // Added after the loop, so this required document stays without a file. Its sort order puts it
  // behind the others.
  caseDocuments(tenant).add({ caseId, name: 'Evlilik cüzdanı', isRequired: true, sortOrder: papers.length })

  const plan = { totalAmount: 13500, installmentCount: 6, firstDueDate: dayIn(-70), intervalMonths: 1 }
  const parts = createPlan(tenant, caseId, { ...plan, description: 'Danışmanlık ücreti' })
  // Paired with the installments by position. 2250 is a sixth of 13500 and pays the first one;
  // 1000 covers only part of the second.
  const payments = [
    { amount: 2250, paymentMethod: PaymentMethod.Cash, paymentDate: daysAgo(70) },
    { amount: 1000, paymentMethod: PaymentMethod.BankTransfer, paymentDate: daysAgo(1) },
  ]
  for (const [index, payment] of payments.entries()) collect(tenant, parts[index]?.id ?? '', new Fields(payment))

  const note = (interactionType: CaseNoteType, content: string, days: number, durationMinutes: number | null = null) =>
    caseNotes(tenant).add({
      caseId,
      interactionType,
      content,
      durationMinutes,
      interactionDate: daysAgo(days),
      staffId: consultant,
    })
  note(CaseNoteType.Meeting, 'İlk görüşme: iki başvuru birlikte yapılacak.', 74, 45)
  note(CaseNoteType.Phone, 'Yeni fotoğraf istendi.', 39, 5)
  const task = (title: string, details: object) => caseTasks(tenant).add({ caseId, title, ...details })
  task('Yeni fotoğrafı al', { dueDate: dayIn(-1), priority: Priority.High, assignedStaffId: consultant })
  task('DS-160 formunu doldur', { status: CaseTaskStatus.Completed, completedAt: daysAgo(55), dueDate: dayIn(-54) })

  // The fixed offset makes the hours Turkish time wherever the program runs: 15:00 is stored as
  // 12:00 UTC.
  const at = (day: number, hour: string) => new Date(`${dayIn(day)}T${hour}:00+03:00`).toISOString()
  // The customer follows from the day: -3 picks index 7 and -4 picks index 6. From day 0 on the
  // index lies past the ten customers and the first one is taken, who is also the customer of the
  // detailed case.
  const meet = (title: string, day: number, from: string, to: string, details: object = {}) =>
    meetings(tenant).add({
      title,
      startTime: at(day, from),
      endTime: at(day, to),
      staffId: consultant,
      customerId: customerIds[day + 10] ?? customerIds[0],
      ...details,
    })
  meet('Mülakat provası', 0, '15:00', '15:45', {
    meetingType: MeetingType.Online,
    meetingUrl: 'https://toplanti.test/prova',
    caseId,
  })
  // Five meetings on one day, each from the full hour to a quarter to the next, with a break at
  // 12:00.
  for (const [index, hour] of ['09:00', '10:00', '11:00', '13:00', '14:00'].entries())
    meet(`Evrak görüşmesi ${index + 1}`, 2, hour, hour.replace(':00', ':45'), { location: 'Merkez ofis' })
  meet('Okul tanıtımı', -3, '12:00', '13:00', { status: MeetingStatus.Completed })
  meet('Sonuç görüşmesi', -4, '16:00', '16:30', { status: MeetingStatus.NoShow, meetingType: MeetingType.Phone })
  return caseId
}

function seedLeads(tenant: Tenant, visa: string, convertedCaseId: string, consultant: string) {
  const people: [name: string, status: LeadStatus, source: Source, details?: object][] = [
    ['Lara Nalbant', LeadStatus.New, Source.Website, { estimatedValue: 12500, nextFollowUpDate: dayIn(1) }],
    ['Mert Onaran', LeadStatus.Contacted, Source.Phone, { nextFollowUpDate: dayIn(-2) }],
    ['Nil Özgen', LeadStatus.Qualified, Source.Referral, { email: 'nil.ozgen@posta.test' }],
    ['Orhan Polat', LeadStatus.ProposalSent, Source.SocialMedia, { estimatedValue: 18000, nextFollowUpDate: dayIn(4) }],
    ['Pınar Sezer', LeadStatus.Won, Source.WalkIn, { convertedCaseId }],
    ['Rüya Tan', LeadStatus.Lost, Source.Advertisement, { lostReason: 'Fiyat' }],
  ]
  // Every second lead has no assigned staff. The details come last and add values, follow-up days
  // or the converted case.
  for (const [index, [fullName, status, source, details]] of people.entries())
    leads(tenant).add({
      fullName,
      status,
      source,
      phone: `0536 000 ${70 + index} 21`,
      caseTypeId: visa,
      assignedStaffId: index % 2 === 0 ? consultant : null,
      ...details,
    })
}

feature({
  seed({ service, restaurant, people }) {
    // Cases, notes and meetings refer to the staff record, not to the user, so the user's own id
    // wouldn't fit here.
    const consultant = people.consultant.staffId ?? ''
    const seeded = seedCases(service, restaurant, consultant)
    // The detailed case is built while the arguments are evaluated, thus before any lead is added,
    // and its id goes to the lead that was won.
    seedLeads(restaurant, seeded.visa, seedFullCase(seeded, consultant), consultant)
  },
})
