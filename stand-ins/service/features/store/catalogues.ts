/*
 * Manages product catalogues for each tenant, exports them as PDF and shows the published ones as
 * HTML pages open to everyone. Items sit in a table of their own and point to their catalogue by
 * id, so itemsOf gathers and orders them for the views, the PDF and the public page. The read
 * helpers turn a request body into row fields, and the view helpers turn rows into responses with
 * addresses for files and sharing. Deleting a catalogue has to remove its items too, because they
 * are separate rows.
 */
import { CATALOG_TEMPLATES, CatalogMediaType, DEFAULT_CATALOG_TEMPLATE } from '@/services/enums/catalogues'
import { escapeHtml } from '@/utils/text'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { searchable } from '../../lists'
import { pdfDocument, withFileName } from '../../officeFiles'
import { type Tenant, tenants } from '../../people'
import { notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { products } from '../products/products'
import { addressOf } from '../shell/files'

export const catalogs = table({
  name: '',
  description: null as string | null,
  isPublished: true,
  templateKey: DEFAULT_CATALOG_TEMPLATE as string,
})

export const catalogItems = table({
  catalogId: '',
  productId: null as string | null,
  name: '',
  description: null as string | null,
  displayOrder: 0,
  media: [] as { objectName: string; mediaType: CatalogMediaType; displayOrder: number }[],
  technicalValues: [] as object[],
})

export const technicalDefinitions = table({
  name: '',
  unitName: null as string | null,
  shortCode: null as string | null,
  isActive: true,
})

/** The template for new catalogues. */
const catalogTemplate = table({ template: DEFAULT_CATALOG_TEMPLATE as string })

/**
 * filter returns a new array, so sorting it doesn't reorder the table. Items with the same
 * displayOrder keep the order they have in the table.
 */
const itemsOf = (tenant: Tenant, catalogId: string) =>
  catalogItems(tenant)
    .all.filter(item => item.catalogId === catalogId)
    .sort((a, b) => a.displayOrder - b.displayOrder)

/**
 * The share address is built from this prefix, the slug and the catalogue id, so it must stay in
 * step with the /catalogue-site/:slug/:id route at the end.
 */
const SITE = '/api/catalogue-site'

function view(call: Call, catalog: RowOf<typeof catalogs>) {
  const items = itemsOf(call.tenant, catalog.id)
  // Takes the first picture, going through the items in display order and through each item's
  // media in stored order. Items without a picture are passed over, and the displayOrder of a
  // medium plays no part.
  const cover = items.flatMap(({ media }) => media).find(({ mediaType }) => mediaType === CatalogMediaType.Picture)
  return {
    ...catalog,
    itemCount: items.length,
    coverUrl: cover ? addressOf(call, cover.objectName) : null,
    shareUrl: `${new URL(call.request.url).origin}${SITE}/${call.tenant.slug}/${catalog.id}`,
  }
}

/**
 * Drops catalogId, gives mediaType the name type and adds an address to each medium. objectName
 * stays in the result.
 */
const itemView = (call: Call, { catalogId: _, media, ...item }: RowOf<typeof catalogItems>) => ({
  ...item,
  media: media.map(({ mediaType: type, ...medium }) => ({
    ...medium,
    type,
    url: addressOf(call, medium.objectName),
  })),
})

const readCatalog = (body: Fields) => ({ name: body.text('name').trim(), description: body.textOrNull('description') })

/**
 * Serves both adding and changing an item, so the media and technical values sent replace the
 * stored lists as a whole. displayOrder isn't read here, which keeps an edit from moving the item.
 * Object(raw) passes an object through and wraps a plain value in one.
 */
const readItem = (body: Fields) => ({
  productId: body.textOrNull('productId'),
  name: body.text('name').trim(),
  description: body.textOrNull('description'),
  media: body.items('media').map(medium => ({
    objectName: medium.text('objectName'),
    mediaType: medium.number('mediaType'),
    displayOrder: medium.number('displayOrder'),
  })),
  technicalValues: body.items('technicalValues').map(({ raw }) => Object(raw)),
})

const readDefinition = (body: Fields) => ({
  name: body.text('name').trim(),
  unitName: body.textOrNull('unitName'),
  shortCode: body.textOrNull('shortCode'),
  isActive: body.flag('isActive', true),
})

feature({
  module: 'katalog',
  routes: [
    get('/catalog/catalogs', call => catalogs(call.tenant).all.map(catalog => view(call, catalog))),
    get('/catalog/catalogs/:id', (call, id) => ({
      value: {
        ...view(call, catalogs(call.tenant).get(id)),
        items: itemsOf(call.tenant, id).map(item => itemView(call, item)),
      },
    })),
    post('/catalog/catalogs', call => {
      // The tenant's template is copied into the new catalogue, so changing the setting later
      // doesn't restyle catalogues that already exist.
      const { template: templateKey } = catalogTemplate(call.tenant).single
      return view(call, catalogs(call.tenant).add({ ...readCatalog(call.body), templateKey }))
    }),
    put('/catalog/catalogs/:id', ({ tenant, body }, id) => {
      const [templateKey, isPublished] = [body.text('templateKey'), body.flag('isPublished')]
      catalogs(tenant).change(id, { ...readCatalog(body), templateKey, isPublished })
    }),
    del('/catalog/catalogs/:id', ({ tenant }, id) => {
      // Items go first, while the catalogue still exists. itemsOf returns a separate array, so
      // removing rows from the table doesn't disturb this loop.
      for (const item of itemsOf(tenant, id)) catalogItems(tenant).remove(item.id)
      catalogs(tenant).remove(id)
    }),
    get('/catalog/catalogs/:id/export-pdf', ({ tenant }, id) => {
      const { name, description } = catalogs(tenant).get(id)
      // Each item takes two lines, its name and an indented description. Without a description the
      // second line is only the indent, so the pairs stay aligned.
      const items = itemsOf(tenant, id).flatMap(item => [item.name, `   ${item.description ?? ''}`])
      return withFileName(pdfDocument([name, description ?? '', '', ...items]), `${name}.pdf`)
    }),
    post('/catalog/catalogs/:id/items', ({ tenant, body }, catalogId) => {
      // A new item goes to the end: after a last displayOrder of 4 it gets 5, and in an empty
      // catalogue -1 + 1 gives 0. Using the last number rather than the item count avoids a clash
      // when earlier items have been removed.
      const displayOrder = (itemsOf(tenant, catalogs(tenant).get(catalogId).id).at(-1)?.displayOrder ?? -1) + 1
      catalogItems(tenant).add({ catalogId, displayOrder, ...readItem(body) })
    }),
    put('/catalog/items/:id', ({ tenant, body }, id) => {
      catalogItems(tenant).change(id, readItem(body))
    }),
    del('/catalog/items/:id', ({ tenant }, id) => catalogItems(tenant).remove(id)),
    post('/catalog/items/reorder', ({ tenant, body }) => {
      // The position in the sent list becomes the displayOrder: for the ids c, a, b they get 0, 1
      // and 2. An item left out keeps its old number, so the client should send the full list.
      for (const [displayOrder, id] of body.texts('ids').entries()) catalogItems(tenant).change(id, { displayOrder })
    }),
    get('/catalog/technical-definitions', ({ tenant }) => technicalDefinitions(tenant).all),
    post('/catalog/technical-definitions', ({ tenant, body }) =>
      technicalDefinitions(tenant).add(readDefinition(body)),
    ),
    put('/catalog/technical-definitions/:id', ({ tenant, body }, id) => {
      technicalDefinitions(tenant).change(id, readDefinition(body))
    }),
    del('/catalog/technical-definitions/:id', ({ tenant }, id) => technicalDefinitions(tenant).remove(id)),
    get('/catalog/products/lookup', ({ tenant, query }) => {
      // The search text and the names go through the same searchable conversion before they are
      // compared. If the text is empty after trimming, includes matches every name and the first
      // 20 products are returned.
      const wanted = searchable(query.get('q') ?? '').trim()
      return products(tenant)
        .all.filter(({ name }) => searchable(name).includes(wanted))
        .slice(0, 20)
        .map(({ id, name, description }) => ({ id, name, description }))
    }),
    put('/settings/catalog-template', ({ tenant, body }) => {
      catalogTemplate(tenant).single.template = body.text('template')
    }),
  ],
})

/** A plain page in the two colours of its template. */
function page(templateKey: string | null, title: string, items: readonly string[]) {
  // A null or unknown key falls back to the first template, so a page can be drawn for whatever
  // key the address holds.
  const { colors, label } = CATALOG_TEMPLATES.find(({ key }) => key === templateKey) ?? CATALOG_TEMPLATES[0]
  // Item names and the title are escaped because they are put straight into the markup. The
  // colours and the label come from the template list.
  const rows = items.map(item => `<li>${escapeHtml(item)}</li>`).join('')
  return new Response(
    `<!doctype html><html lang="tr"><meta charset="utf-8"><title>${escapeHtml(title)}</title>
<body style="margin:0;padding:2rem;font-family:sans-serif;color:#fff;background:${colors[1]}">
<h1 style="padding:1rem;background:${colors[0]}">${escapeHtml(title)}</h1><p>${label}</p><ul>${rows}</ul>`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
  )
}

// The preview path also fits the slug pattern below it, with preview in the place of the slug. It
// is listed first and needs no tenant or stored catalogue.
feature({
  for: 'everyone',
  routes: [
    get('/catalogue-site/preview/:template', (_, template) =>
      page(template, 'Örnek Katalog', ['Örnek ürün 1', 'Örnek ürün 2', 'Örnek ürün 3']),
    ),
    get('/catalogue-site/:slug/:id', ({ service, query }, slug, id) => {
      const tenant = tenants(service).all.find(known => known.slug === slug)
      const catalog = tenant && catalogs(tenant).find(id)
      // An unknown slug, an unknown catalogue and an unpublished one get the same answer, so a
      // visitor can't tell that an unpublished catalogue exists.
      if (!tenant || !catalog?.isPublished) throw notFound('Katalog bulunamadı.')
      const names = itemsOf(tenant, id).map(({ name }) => name)
      // A template in the query wins over the stored one for this response only, and nothing is
      // saved.
      return page(query.get('template') ?? catalog.templateKey, catalog.name, names)
    }),
  ],
})
