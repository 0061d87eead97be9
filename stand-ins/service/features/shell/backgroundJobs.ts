/*
 * Lists the platform's background jobs for system administrators and runs one on demand. The
 * schedule is text for display; here a job runs when its route is called, and the answer carries
 * the lines that its run returns.
 */
import { feature, get, post } from '../../feature'
import { fullName, tenants, users } from '../../people'
import { notFound, Refusal } from '../../refusal'
import type { Service } from '../../service'

interface Job {
  description: string
  schedule: string
  /** Returns a report of the run, line by line. */
  run: (service: Service) => string[]
}

const JOBS: Record<string, Job> = {
  'expire-support-logins': {
    description: 'Süresi dolan destek girişlerini kapatır.',
    schedule: 'Her saat başı',
    // Accounts without an expiry date are passed over. Switched-off accounts are too, so a second
    // run doesn't report them again.
    run: service =>
      users(service)
        .all.filter(({ isActive, expiresAt }) => isActive && expiresAt && Date.parse(expiresAt) < Date.now())
        .map(user => {
          user.isActive = false
          const business = tenants(service).find(user.tenantId ?? '')?.name
          return `${fullName(user)} (${user.email}), ${business}: giriş kapatıldı`
        }),
  },
  'exchange-rates': {
    description: 'Merkez Bankası kurlarını bütün işletmeler için alır.',
    schedule: 'Her gün 15:45',
    run() {
      // The refusal passes through the run route, so the caller gets this 502 instead of a report.
      throw new Refusal(502, 'Merkez Bankası yanıt vermedi.')
    },
  },
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/jobs', () =>
      Object.entries(JOBS).map(([name, { description, schedule }]) => ({ name, description, schedule })),
    ),
    post('/admin/jobs/run/:name', ({ service }, name) => {
      // Looks at own keys only: a name such as "toString" would otherwise find an inherited member
      // instead of ending in 404.
      const job = Object.hasOwn(JOBS, name) ? JOBS[name] : undefined
      if (!job) throw notFound('Job bulunamadı.')
      return { job: name, details: job.run(service) }
    }),
  ],
})
