/*
 * Stores a business's time-limited offers and serves them as an array under /campaigns, with a
 * separate route for their status. Rows keep the targeted services and products as id arrays, and
 * `view` adds text forms of both on the way out. `check` holds the rules for title and period.
 */
import { dayIn } from '../../days'
import { feature } from '../../feature'
import { includeInactive } from '../../lists'
import { invalid } from '../../refusal'
import { change, resource } from '../../resources'
import { type RowOf, table } from '../../tables'

export const campaigns = table({
  title: '',
  message: '',
  startDate: '',
  endDate: '',
  discountPercentage: null as number | null,
  isActive: true,
  sendNotification: false,
  targetServiceIds: [] as string[],
  targetProductIds: [] as string[],
})

/**
 * The arrays stay in the answer and their JSON text is added beside them: ['gelin'] also goes out
 * as targetServices '["gelin"]'.
 */
const view = (campaign: RowOf<typeof campaigns>) => ({
  ...campaign,
  targetServices: JSON.stringify(campaign.targetServiceIds),
  targetProducts: JSON.stringify(campaign.targetProductIds),
})

feature({
  module: 'campaigns',
  routes: [
    resource('/campaigns', campaigns, {
      shape: 'array',
      filters: { includeInactive },
      optional: ['discountPercentage', 'targetServiceIds', 'targetProductIds'],
      view,
      check({ title, startDate, endDate }) {
        if (!title.trim()) throw invalid('Kampanya adı zorunludur.')
        // Dates are compared as text, which gives the right order only for year-first dates of one
        // format. Equal dates pass, so a campaign may last a single day.
        if (endDate < startDate) throw invalid('Bitiş tarihi başlangıç tarihinden önce olamaz.')
      },
    }),
    change('PUT', '/campaigns/:id/status', campaigns),
  ],
  seed({ salon }) {
    // Dates are offsets from today, so the mix stays the same whenever it is seeded: one offer
    // running (-6 to 8), one still to come, two over.
    const offers = [
      {
        title: 'Kışa Bakımlı Gir',
        message: 'Cilt bakımı ve kaş tasarımı birlikte alındığında indirimli.',
        startDate: dayIn(-6),
        endDate: dayIn(8),
        discountPercentage: 20,
        targetServiceIds: ['cilt-bakimi', 'kas'],
      },
      {
        title: 'Gelin Paketi',
        message: 'Düğün sezonu için erken rezervasyon fırsatı. Prova ücretsiz.',
        startDate: dayIn(30),
        endDate: dayIn(60),
        discountPercentage: 15,
        targetServiceIds: ['gelin'],
      },
      {
        title: 'Hoş Geldin Sonbahar',
        message: 'Her boyaya bakım maskesi hediye.',
        startDate: dayIn(-70),
        endDate: dayIn(-40),
      },
      {
        title: 'Öğrenci Haftası',
        message: 'Öğrencilere saç kesiminde indirim.',
        startDate: dayIn(-120),
        endDate: dayIn(-113),
        discountPercentage: 30,
        isActive: false,
      },
    ]
    for (const offer of offers) campaigns(salon).add(offer)
  },
})
