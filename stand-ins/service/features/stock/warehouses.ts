import { del, feature, get, post, put } from '../../feature'
import { stockOf } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { products } from '../products/products'

export const warehouses = table({
  name: '',
  code: '',
  address: '',
  description: '',
  isDefault: false,
  isActive: true,
})

export function warehouseFor(tenant: Tenant, id?: string | null) {
  const found = id ? warehouses(tenant).get(id) : warehouses(tenant).all.find(({ isDefault }) => isDefault)
  if (!found?.isActive) throw invalid('Depo bulunamadı veya pasif.')
  return found
}

function makeDefault(tenant: Tenant, chosen: RowOf<typeof warehouses>) {
  if (!chosen.isActive) throw conflict('Pasif depo varsayılan olamaz.')
  for (const warehouse of warehouses(tenant).all) warehouse.isDefault = warehouse === chosen
}

const stocksIn = (tenant: Tenant, warehouseId: string) =>
  products(tenant).all.flatMap(({ id, name, sku, barcode, minStockLevel, trackStock }) => {
    const currentStock = stockOf(tenant, id, warehouseId)
    if (currentStock === 0) return []
    const isLowStock = trackStock && currentStock <= minStockLevel
    return { id, productName: name, productSku: sku, productBarcode: barcode, currentStock, minStockLevel, isLowStock }
  })

function checkWarehouse(tenant: Tenant, { id, name, code, isDefault, isActive }: RowOf<typeof warehouses>) {
  if (!name.trim() || !code.trim()) throw invalid('Depo adı ve kodu zorunludur.')
  if (warehouses(tenant).all.some(other => other.code === code && other.id !== id))
    throw invalid('Bu depo kodu kullanılıyor.')
  if (isDefault && !isActive) throw conflict('Varsayılan depo pasif yapılamaz. Önce başka bir depoyu varsayılan yapın.')
}

feature({
  module: ['warehouses', 'orders'],
  routes: [
    get('/warehouses/default', ({ tenant }) => warehouseFor(tenant)),
    resource('/warehouses', warehouses, {
      only: ['list', 'read', 'update'],
      search: ['name', 'code'],
      optional: ['address', 'description'],
      check: (warehouse, { tenant }) => checkWarehouse(tenant, warehouse),
    }),
    post('/warehouses', ({ tenant, body }) => {
      const draft = warehouses(tenant).draft(body.raw)
      checkWarehouse(tenant, draft)
      const warehouse = warehouses(tenant).add({ ...draft, isDefault: false })
      if (draft.isDefault) makeDefault(tenant, warehouse)
      return warehouse
    }),
    put('/warehouses/:id/set-default', ({ tenant }, id) => makeDefault(tenant, warehouses(tenant).get(id))),
    del('/warehouses/:id', ({ tenant }, id) => {
      if (warehouses(tenant).get(id).isDefault) throw conflict('Varsayılan depo silinemez.')
      if (stocksIn(tenant, id).length > 0) throw conflict('Stoğu olan depo silinemez.')
      warehouses(tenant).remove(id)
    }),
    get('/warehouses/:id/stocks', ({ tenant, query }, id) => ({
      value: pageOf(
        selectRows(stocksIn(tenant, id), query, { search: ['productName', 'productSku', 'productBarcode'] }),
        query,
      ),
    })),
  ],
  open(tenant) {
    warehouses(tenant).add({ name: 'Ana Depo', code: 'D001', isDefault: true })
  },
  seed({ restaurant }) {
    warehouses(restaurant).add({
      id: 'dukkan',
      name: 'Dükkân Arkası',
      code: 'D002',
      address: 'Moda Caddesi No: 84, zemin kat',
      description: 'Günlük satış için raf stoğu',
    })
    warehouses(restaurant).add({ name: 'Eski Soğuk Hava Deposu', code: 'D003', isActive: false })
  },
})
