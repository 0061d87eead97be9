/*
 * Runs bulk SMS and e-mail campaigns, with their templates, their jobs and a list of targets that
 * must not be written to. Sending writes every letter up front and stores them in a queued job; no
 * timer works on it afterwards. Instead, moveOn derives from the elapsed time which letters are
 * due and puts them in the outbox. Code that needs a job's current counts or status therefore has
 * to call moveOn first. Administrators reach only the tenants and jobs they are in charge of, and
 * only system administrators reach the suppression list.
 */
import type {
  BulkOutreachJob,
  BulkRecipientParseResult,
  FileRecipient,
  OutreachChannel,
} from '@/services/api/bulkOutreach'
import { readDelimitedText } from '@/utils/delimitedText'
import { normalizePhone } from '@/utils/phones'
import { escapeHtml } from '@/utils/text'
import type { Call } from '../../call'
import { daysAgo } from '../../days'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { includeInactive, pageOf, selectRows } from '../../lists'
import { isInCharge, type Tenant, tenants } from '../../people'
import { invalid, notFound, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { isUnreachable } from '../notifications/messages'

/**
 * Both channels share this table: SMS templates use the message, e-mail templates the subject and
 * body.
 */
const templates = table({
  channel: 'sms' as OutreachChannel,
  name: '',
  message: '',
  subject: '',
  body: '',
  isHtml: true,
  isActive: true,
})

interface Letter {
  /** A normalised phone number or e-mail address. */
  target: string
  subject: string
  text: string
}

/**
 * The sum of sentCount and failedCount is also the position of the next letter, so both may change
 * only as letters are handled, in their order.
 */
const jobs = table({
  channel: 'sms' as OutreachChannel,
  resellerId: null as string | null,
  templateName: null as string | null,
  subject: null as string | null,
  messagePreview: null as string | null,
  createdAt: '',
  /** Messages to send, one after the other. */
  letters: [] as Letter[],
  sentCount: 0,
  failedCount: 0,
  suppressedCount: 0,
  recipientCount: 0,
  status: 'completed' as BulkOutreachJob['status'],
  error: null as string | null,
})

/**
 * Targets must be stored as normalize returns them, because send looks for an exact match within
 * the channel.
 */
const suppressions = table({
  channel: 'sms' as OutreachChannel,
  normalizedTarget: '',
  reason: '',
  createdAt: '',
})

/** Time that each message takes. Until the first one is sent, the job counts as queued. */
const LETTER_MS = 400

const outboxes = table({ channel: 'sms' as OutreachChannel, target: '', subject: '', text: '' })

/** Sends the messages of a job that were due since the last request. */
function moveOn(service: Service, job: RowOf<typeof jobs>) {
  // Completed, cancelled and failed jobs are final. This is what stops the remaining letters after
  // a cancel.
  if (job.status !== 'queued' && job.status !== 'running') return job
  // Counts whole steps since the job was created: after 1000 ms, two letters are due.
  const due = Math.floor((Date.now() - Date.parse(job.createdAt)) / LETTER_MS)
  // Starts after the letters already handled, so repeated calls send nothing twice: with one
  // handled and two due, only the second goes out. A due count beyond the end does no harm, as
  // slice stops at the last letter. The bounds are fixed before the loop, so the counters may grow
  // inside it.
  for (const letter of job.letters.slice(job.sentCount + job.failedCount, due)) {
    // A failed letter counts as handled too; otherwise the job would never complete and the next
    // call would start at the wrong letter.
    if (job.channel === 'sms' && isUnreachable(letter.target)) job.failedCount++
    else {
      job.sentCount++
      outboxes(service).add({ channel: job.channel, ...letter })
    }
  }
  const done = job.sentCount + job.failedCount
  // With three letters, none handled is queued, one or two is running, and three is completed,
  // even if some of them failed.
  job.status = done === job.letters.length ? 'completed' : done > 0 ? 'running' : 'queued'
  return job
}

/** All messages that the campaigns have sent by now. */
export function campaignOutbox(service: Service) {
  // Brings the jobs up to date first, since letters enter the outbox only through moveOn.
  for (const job of jobs(service).all) moveOn(service, job)
  return outboxes(service).all
}

const normalize = (channel: OutreachChannel, target: string | null | undefined) =>
  channel === 'sms' ? normalizePhone(target) : /^\S+@\S+\.\S+$/.exec(target?.trim().toLowerCase() ?? '')?.[0]

const tenantContact = (channel: OutreachChannel, { contactPhone, contactEmail }: Tenant) =>
  channel === 'sms' ? contactPhone : contactEmail

/**
 * Narrows free text to a channel and refuses anything else, null included.
 */
const channelOf = (text: string | null): OutreachChannel => {
  if (text === 'sms' || text === 'email') return text
  throw invalid('Kanal geçersiz.')
}

const OPT_OUT_PAGE = 'www.korvanta.example/sms-ret'
const OPT_OUT_LINE = `SMS almamak için: ${OPT_OUT_PAGE}`
const OPT_OUT_LINK = `<p><a href="https://www.korvanta.example/abonelikten-cik">Abonelikten çık</a></p>`

/**
 * The name is passed as a function because a replacement string would give sequences such as $& a
 * special meaning.
 */
const putName = (text: string, name: string) => text.replace(/\{(Ad|IsletmeAdi|isim|ad)\}/g, () => name)

function writeLetter(channel: OutreachChannel, body: Fields, target: string, name: string): Letter {
  // The body is HTML, so the name is escaped there: "Ak & Oğlu" becomes "Ak &amp; Oğlu". The
  // subject is plain text and takes the name as it is.
  if (channel === 'email')
    return {
      target,
      subject: putName(body.text('subject'), name),
      text: `${putName(body.text('body'), escapeHtml(name))}\n${OPT_OUT_LINK}`,
    }
  const message = body.text('message').trimEnd()
  // A message that already ends with the opt-out line doesn't get a second one. Spaces and line
  // breaks at the end are cut first, as they would hide it.
  const text = message.endsWith(OPT_OUT_LINE) ? message : `${message}\n${OPT_OUT_LINE}`
  return { target, subject: '', text: putName(text, name) }
}

function send({ service, user, body }: Call) {
  const channel = channelOf(body.text('channel'))
  const chosen = body.texts('tenantIds', []).map(id => tenants(service).find(id))
  // An unknown id and a tenant outside the user's scope get the same refusal, and a single one
  // stops the whole campaign.
  if (!chosen.every(tenant => tenant && isInCharge(user, tenant)))
    throw new Refusal(403, 'İşletme yetki kapsamınız dışında.', 'TENANT_OUT_OF_SCOPE')
  const contactField = channel === 'sms' ? 'phone' : 'email'
  // Maps each normalised target to a name. The first name for a target wins, and the order of
  // insertion decides who falls within maxCount.
  const names = new Map<string, string>()
  const add = (target: string | null | undefined, name: string) => {
    const normalized = normalize(channel, target)
    if (normalized && !names.has(normalized)) names.set(normalized, name)
  }
  // Tenants go before the free recipients, so they take precedence for both name and place. The
  // check on tenant is for the type only, as missing ones were refused above.
  for (const tenant of chosen) if (tenant) add(tenantContact(channel, tenant), tenant.name)
  for (const person of body.items('recipients', [])) add(person.textOrNull(contactField), person.text('name', ''))

  const isBlocked = (target: string) =>
    suppressions(service).all.some(entry => entry.channel === channel && entry.normalizedTarget === target)
  const free = [...names].filter(([target]) => !isBlocked(target))
  const suppressedCount = names.size - free.length
  // The limit applies after the blocked targets are gone, so they use up no places: four targets
  // with one blocked and a limit of 2 give two letters and a suppressedCount of 1. Without a limit
  // all free targets are written to.
  const letters = free
    .slice(0, body.numberOrNull('maxCount') ?? undefined)
    .map(([target, name]) => writeLetter(channel, body, target, name))
  // Thrown before the job is stored, so a stored campaign has at least one letter. A limit of 0
  // ends here too.
  if (letters.length === 0) throw invalid('Gönderilebilecek alıcı kalmadı.')
  // Only the template's name is used, for the log. The texts come from the request.
  const template = templates(service).find(body.text('templateId', ''))
  // The letters hold finished texts, so later changes to a template or a contact don't affect a
  // running job.
  const job = jobs(service).add({
    channel,
    resellerId: user.resellerId,
    templateName: template?.name ?? null,
    subject: channel === 'email' ? body.text('subject') : null,
    messagePreview: channel === 'sms' ? body.text('message').slice(0, 80) : null,
    createdAt: new Date().toISOString(),
    letters,
    suppressedCount,
    recipientCount: letters.length,
    status: 'queued',
  })
  return { jobId: job.id, recipientCount: letters.length, suppressedCount }
}

function jobInCharge({ service, user }: Call, id: string) {
  const job = jobs(service).get(id)
  // A job of somebody else is answered as if it didn't exist.
  if (!isInCharge(user, job)) throw notFound()
  return moveOn(service, job)
}

/**
 * Keeps the letters, and with them the targets and full texts, out of the responses.
 */
const view = ({ letters: _, ...job }: RowOf<typeof jobs>) => job

/** The demo can't read spreadsheets: every file gives these rows. */
const SPREADSHEET = `Ad Soyad;Cep Telefonu;E-posta
Aslı Tekin;0538 000 20 01;asli.tekin@posta.test
Bülent Arı;0538 000 20 02;
Ceyda Ünal;;ceyda.unal@posta.test`

/**
 * The phone and mail patterns match anywhere in a heading, the name pattern only at its start: "Ad
 * Soyad" is a name, "Cep Telefonu" a phone.
 */
const HEADINGS = { phone: /telefon|gsm|cep|phone/i, email: /posta|mail/i, name: /^(ad|isim|name|unvan|işletme)/i }
const MOST_RECIPIENTS = 5000
const LONGEST_NAME = 200

/**
 * Stores nothing: the recipients go back to the client, which has to pass them to send.
 */
async function parse({ request }: Call): Promise<BulkRecipientParseResult> {
  const file = (await request.formData()).get('file')
  if (file === null || typeof file === 'string') throw invalid('Dosya seçilmedi.')
  const [headings = [], ...rows] = readDelimitedText(/\.xlsx?$/i.test(file.name) ? SPREADSHEET : await file.text())
  const columnOf = (heading: RegExp) => headings.findIndex(text => heading.test(text))
  // A column that isn't found is -1, and reading a cell at -1 gives undefined. So a missing name
  // column yields empty names, and a missing phone or e-mail column yields null.
  const [phone, email, name] = [columnOf(HEADINGS.phone), columnOf(HEADINGS.email), columnOf(HEADINGS.name)]
  if (phone < 0 && email < 0) throw invalid('Dosyada telefon veya e-posta kolonu bulunamadı.')
  // A valid phone is returned as written in the file, while an e-mail address is returned
  // normalised.
  const people = rows.slice(0, MOST_RECIPIENTS).map(
    (cells): FileRecipient => ({
      name: cells[name]?.slice(0, LONGEST_NAME) ?? '',
      phone: normalizePhone(cells[phone]) ? (cells[phone] ?? null) : null,
      email: normalize('email', cells[email]) ?? null,
    }),
  )
  // The total and the two contact counts cover only the rows kept: 5200 rows give a total of 5000
  // with truncated set. namesTruncated counts over all rows, including those cut off.
  return {
    recipients: people,
    withPhone: people.filter(person => person.phone).length,
    withEmail: people.filter(person => person.email).length,
    total: people.length,
    detectedPhoneCol: headings[phone] ?? null,
    detectedEmailCol: headings[email] ?? null,
    detectedNameCol: headings[name] ?? null,
    truncated: rows.length > MOST_RECIPIENTS,
    namesTruncated: rows.filter(cells => (cells[name]?.length ?? 0) > LONGEST_NAME).length,
  }
}

feature({
  for: ['SystemAdmin', 'ResellerAdmin'],
  routes: [
    get('/admin/bulk-outreach/templates/:channel', ({ service, query }, channel) => {
      // Compares the channel as plain text, so an unknown one gives an empty list instead of a
      // refusal.
      const rows = templates(service).all.filter(template => template.channel === channel)
      return selectRows(rows, query, { filters: { includeInactive } })
    }),
    post('/admin/bulk-outreach/templates/:channel', ({ service, body }, channel) => {
      body.text('name')
      // The channel of the path stands last and replaces one in the body.
      return templates(service).add({ ...templates(service).draft(body.raw), channel: channelOf(channel) })
    }),
    put('/admin/bulk-outreach/templates/:channel/:id', ({ service, body }, _, id) => {
      body.text('name')
      // Takes id and channel out of the draft, so that an edit can change neither.
      const { id: _draft, channel: _channel, ...texts } = templates(service).draft(body.raw)
      return templates(service).change(id, texts)
    }),
    del('/admin/bulk-outreach/templates/:channel/:id', ({ service }, _, id) => templates(service).remove(id)),
    post('/admin/bulk-outreach/parse', parse),
    get('/admin/bulk-outreach/tenant-recipients', ({ service, user }) =>
      tenants(service)
        .all.filter(tenant => isInCharge(user, tenant))
        .map(tenant => ({
          tenantId: tenant.id,
          name: tenant.name,
          city: tenant.city,
          phone: tenant.contactPhone,
          email: tenant.contactEmail,
          status: tenant.status,
          hasValidPhone: Boolean(normalize('sms', tenant.contactPhone)),
          hasValidEmail: Boolean(normalize('email', tenant.contactEmail)),
        })),
    ),
    post('/admin/bulk-outreach/send', send),
    get('/admin/bulk-outreach/jobs/:id', (call, id) => view(jobInCharge(call, id))),
    post('/admin/bulk-outreach/jobs/:id/cancel', (call, id) => {
      // jobInCharge has already moved the job on, so letters due before the cancel count as sent,
      // and a job that has just finished stays completed.
      const job = jobInCharge(call, id)
      if (job.status === 'queued' || job.status === 'running') job.status = 'cancelled'
    }),
    get('/admin/bulk-outreach/logs', ({ service, user, query }) => {
      const own = jobs(service).all.filter(job => isInCharge(user, job))
      // All own jobs move on before rows are selected, so the selection and the page see current
      // values.
      for (const job of own) moveOn(service, job)
      const page = pageOf(selectRows(own, query, { date: 'createdAt' }), query)
      return { ...page, items: page.items.map(view) }
    }),
  ],
})

feature({
  for: ['SystemAdmin'],
  routes: [
    get(
      '/admin/bulk-outreach/suppression',
      ({ service, query }) => pageOf(selectRows(suppressions(service).all, query, { date: 'createdAt' }), query).items,
    ),
    post('/admin/bulk-outreach/suppression', ({ service, body }) => {
      const channel = channelOf(body.text('channel'))
      const listed = new Set(
        suppressions(service).all.flatMap(entry => (entry.channel === channel ? entry.normalizedTarget : [])),
      )
      // Targets that can't be normalised are dropped silently, and the set removes repeats within
      // the request.
      const targets = new Set(body.texts('targets').flatMap(target => normalize(channel, target) ?? []))
      const added = [...targets].filter(target => !listed.has(target))
      for (const normalizedTarget of added)
        suppressions(service).add({
          channel,
          normalizedTarget,
          reason: body.text('reason', ''),
          createdAt: new Date().toISOString(),
        })
      // Counts new entries only: of three targets, one invalid and one already listed, the answer
      // is 1.
      return { added: added.length }
    }),
  ],
  // The demo rows are constants declared further down, so this must not run before the module has
  // finished loading.
  seed({ service }) {
    for (const template of DEMO_TEMPLATES) templates(service).add(template)
    for (const job of DEMO_JOBS) jobs(service).add(job)
    for (const entry of DEMO_SUPPRESSIONS) suppressions(service).add(entry)
  },
})

const DEMO_TEMPLATES: Partial<RowOf<typeof templates>>[] = [
  {
    channel: 'sms',
    name: 'Tanışma',
    message: 'Merhaba {Ad}, Korvanta ile kasanız, stokunuz ve siparişleriniz tek ekranda.',
  },
  {
    channel: 'sms',
    name: 'Bayram indirimi',
    message: 'Sayın {Ad}, bayrama özel yıllık pakette %20 indirim 3 gün geçerli.',
  },
  {
    channel: 'email',
    name: 'Aylık bülten',
    subject: 'Korvanta’da bu ay',
    body: '<p>Merhaba {Ad},</p>\n<p>Bu ay eklenen özellikleri sizin için derledik.</p>',
  },
  {
    channel: 'email',
    name: 'Eğitim daveti',
    subject: '{Ad} için ücretsiz eğitim',
    body: '<p>Merhaba {Ad},</p>\n<p>Perşembe günkü çevrim içi eğitimimize davetlisiniz.</p>',
  },
]

/**
 * These jobs have counts but no letters. That works because their status is final, by the table's
 * default where none is given, so moveOn never recalculates it.
 */
const DEMO_JOBS: Partial<RowOf<typeof jobs>>[] = [
  {
    templateName: 'Tanışma',
    createdAt: daysAgo(3, 11),
    recipientCount: 24,
    sentCount: 23,
    failedCount: 1,
    suppressedCount: 2,
  },
  {
    messagePreview: 'Bu akşam 23.00 ile 01.00 arasında bakım yapılacaktır.',
    createdAt: daysAgo(9, 16),
    recipientCount: 30,
    sentCount: 12,
    status: 'cancelled',
  },
  {
    templateName: 'Bayram indirimi',
    createdAt: daysAgo(21, 10),
    recipientCount: 18,
    failedCount: 18,
    status: 'failed',
    error: 'SMS sağlayıcısı oturumu reddetti',
  },
  {
    channel: 'email',
    templateName: 'Aylık bülten',
    subject: 'Korvanta’da bu ay',
    createdAt: daysAgo(6, 9),
    recipientCount: 28,
    sentCount: 28,
  },
]

/**
 * Written in normalised form, as these rows bypass normalize.
 */
const DEMO_SUPPRESSIONS: Partial<RowOf<typeof suppressions>>[] = [
  {
    channel: 'sms',
    normalizedTarget: '905380003011',
    reason: 'Alıcı talebi (SMS kodu)',
    createdAt: daysAgo(2, 20),
  },
  {
    channel: 'sms',
    normalizedTarget: '905380003012',
    reason: 'Telefonda istemediğini söyledi',
    createdAt: daysAgo(12),
  },
  {
    channel: 'email',
    normalizedTarget: 'eski.adres@posta.test',
    reason: 'Alıcı talebi (e-posta bağlantısı)',
    createdAt: daysAgo(5, 8),
  },
]
