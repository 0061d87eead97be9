/*
 * Exports the active part of the menu as a PDF or as a zip of SVG pages. Both start from
 * menuLines, which turns the menu into plain lines of text, and end in asPrint, which adds the
 * download headers. The images go through a job that the client creates, polls and downloads, but
 * the job holds only a counter: the pages are drawn at download, from the menu as it is then.
 */
import type { MenuImagesJob } from '@/services/api/menuExport'
import { formatMoney } from '@/utils/money'
import { escapeHtml } from '@/utils/text'
import { del, feature, get, post } from '../../feature'
import { pdfDocument, zipFile } from '../../officeFiles'
import type { Tenant } from '../../people'
import { table } from '../../tables'
import { menuCategories, menuItems } from './menu'
import { menuSite } from './menuSite'

const jobs = table({ timesAsked: 0 })
const JOB_STATES: MenuImagesJob['status'][] = ['Queued', 'Running', 'Done']

/**
 * Each category gives its name, one indented line per active dish and an empty line, so one with 3
 * dishes takes 5 lines.
 */
function menuLines(tenant: Tenant) {
  const sections = menuCategories(tenant).all.filter(({ isActive }) => isActive)
  return sections.flatMap(({ id, name }) => [
    name,
    ...menuItems(tenant)
      .all.filter(item => item.categoryId === id && item.isActive)
      .map(item => `    ${item.name}  ${item.showPrice ? formatMoney(item.price, { missing: '' }) : ''}`),
    '',
  ])
}

/** The demo prints every menu in the classic theme. The headers tell the client when that isn't the chosen one. */
function asPrint(tenant: Tenant, file: Response, ending: string) {
  const isReplaced = menuSite(tenant).single.menuTemplate !== 'classic'
  file.headers.set('Content-Disposition', `attachment; filename="${tenant.slug}-${ending}"`)
  file.headers.set('X-Menu-Print-Theme', 'classic')
  file.headers.set('X-Menu-Print-Fallback', String(isReplaced))
  return file
}

function drawPage(lines: string[]) {
  // Names may contain characters such as & or <, which would break the SVG if they weren't
  // escaped. The xml:space attribute keeps the indent of the dishes.
  const texts = lines.map((line, index) => `<text x="60" y="${80 + index * 24}">${escapeHtml(line)}</text>`)
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 794 1123"><rect width="794" height="1123" fill="#fff"/><g font-family="sans-serif" font-size="16" xml:space="preserve">${texts.join('')}</g></svg>`
}

/**
 * The last line of a full page sits at 80 + 41 × 24 = 1064, still inside the height of 1123.
 */
const LINES_PER_PAGE = 42

feature({
  module: 'resto_menu',
  routes: [
    get('/menu/export-pdf', ({ tenant }) =>
      asPrint(tenant, pdfDocument([tenant.name, '', ...menuLines(tenant)]), 'menu.pdf'),
    ),
    post('/menu/export-images/jobs', ({ tenant }) => ({ jobId: jobs(tenant).add({}).id })),
    get('/menu/export-images/jobs/:id', ({ tenant }, id) => {
      const job = jobs(tenant).get(id)
      // The state depends on how often it was asked for: Queued at first, then Running, then Done.
      // Past the end of the list it stays Done.
      const status = JOB_STATES[job.timesAsked] ?? 'Done'
      job.timesAsked++
      // Rounds up as the download does: 50 lines make 2 pages.
      return { status, pageCount: Math.ceil(menuLines(tenant).length / LINES_PER_PAGE) }
    }),
    get('/menu/export-images/jobs/:id/download', ({ tenant }, id) => {
      jobs(tenant).get(id)
      const lines = menuLines(tenant)
      const pages: Record<string, string> = {}
      // Steps through 0, 42, 84 and so on, which gives the names sayfa-1, sayfa-2, sayfa-3.
      for (let first = 0; first < lines.length; first += LINES_PER_PAGE)
        pages[`sayfa-${first / LINES_PER_PAGE + 1}.svg`] = drawPage(lines.slice(first, first + LINES_PER_PAGE))
      return asPrint(tenant, zipFile(pages), 'menu-baski.zip')
    }),
    del('/menu/export-images/jobs/:id', ({ tenant }, id) => jobs(tenant).remove(id)),
  ],
})
