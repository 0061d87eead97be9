/*
 * Lets system administrators edit and delete the shared categories and units. Edits are laid over
 * the stored entry, while a deletion first searches the products of all tenants and is refused if
 * one still uses the entry.
 */
import { del, feature, put } from '../../feature'
import { type Tenant, tenants } from '../../people'
import { conflict } from '../../refusal'
import type { Service } from '../../service'
import { overlay } from '../../tables'
import { globalCategories, globalUnits } from './globalCatalog'
import { type DemoProduct, products } from './products'

/**
 * Goes through the tenants one by one and stops at the first matching product.
 */
const isUsed = (service: Service, test: (product: DemoProduct) => boolean) =>
  tenants(service).all.some((tenant: Tenant) => products(tenant).all.some(test))

feature({
  for: ['SystemAdmin'],
  routes: [
    put('/global-catalog/categories/:id', ({ service, body }, id) =>
      overlay(globalCategories(service).get(id), globalCategories(service).blank, body.raw),
    ),
    del('/global-catalog/categories/:id', ({ service }, id) => {
      if (isUsed(service, ({ categoryId }) => categoryId === id))
        throw conflict('Bu kategori ürünlerde kullanılıyor, silinemez.')
      globalCategories(service).remove(id)
    }),
    put('/global-catalog/units/:id', ({ service, body }, id) =>
      overlay(globalUnits(service).get(id), globalUnits(service).blank, body.raw),
    ),
    del('/global-catalog/units/:id', ({ service }, id) => {
      // Products store a unit by its name, not its id as with categories, so the entry must be
      // read first to know what to search for.
      const { name } = globalUnits(service).get(id)
      if (isUsed(service, ({ unit }) => unit === name)) throw conflict('Bu birim ürünlerde kullanılıyor, silinemez.')
      globalUnits(service).remove(id)
    }),
  ],
})
