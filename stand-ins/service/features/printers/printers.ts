/*
 * Keeps a business's printers and the product groups whose tickets go to them. Printing from here
 * always ends in a refusal, which tells the caller why the server can't do it. Groups hold only
 * the ids of their printers; groupView looks up the names and adds the figures that other features
 * have registered. The demo groups find their printers by name, so the printers must be seeded
 * first.
 */
import { CONNECTION_NETWORK, CONNECTION_SYSTEM } from '@bridge/printing'
import { PRINTER_PURPOSE } from '@/services/enums/printers'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'

/**
 * A new printer counts as a network printer for receipts on 80 wide paper unless the caller says
 * otherwise. Its empty ipAddress makes printFromServer answer MISSING_IP.
 */
export const printers = table({
  name: '',
  connectionType: CONNECTION_NETWORK as number,
  ipAddress: '',
  port: 9100,
  bluetoothAddress: '',
  systemPrinterName: '',
  purpose: PRINTER_PURPOSE.receipt as number,
  paperWidth: 80,
  characterEncoding: 'utf8',
  escPosCodePage: null as number | null,
  autoPrint: true,
  isDefault: false,
  isActive: true,
})
type Printer = RowOf<typeof printers>

/** Always refuses: the server is outside the business's network and can't reach its printers. */
function printFromServer({ tenant }: Call, id: string) {
  const printer: Printer = printers(tenant).get(id)
  // The connection type is checked before the address, because a printer connected to a computer
  // has no IP address and would otherwise be refused for the wrong reason.
  if (printer.connectionType !== CONNECTION_NETWORK)
    throw new Refusal(400, 'Bu yazıcı bir bilgisayara bağlı; sunucudan yazdırılamaz.', 'CLIENT_SIDE_PRINTER')
  if (!printer.ipAddress) throw new Refusal(400, 'Yazıcının IP adresi tanımlı değil.', 'MISSING_IP')
  throw new Refusal(502, 'Yazıcıya sunucudan ulaşılamadı.', 'PRINTER_UNREACHABLE')
}

// Listing and printing are separate from the routes that change printers, which are registered
// below for SalonOwner.
feature({
  routes: [
    resource('/printer-settings', printers, { shape: 'array', only: ['list'] }),
    post('/printer-settings/:id/print', printFromServer),
  ],
  seed({ restaurant }) {
    // `npx tsx stand-ins/printer/start.ts` shows in the terminal what these printers receive.
    const onThisMachine = { ipAddress: '127.0.0.1', characterEncoding: 'cp857' }
    const { kitchen, receipt, kitchenAndReceipt } = PRINTER_PURPOSE
    // Without a port of its own, this printer gets the default 9100, as does "Kasa"; "Bar" listens
    // on 9101 at the same address.
    printers(restaurant).add({ ...onThisMachine, name: 'Mutfak', purpose: kitchen, isDefault: true })
    printers(restaurant).add({ ...onThisMachine, name: 'Bar', purpose: kitchen, port: 9101, paperWidth: 58 })
    printers(restaurant).add({ ...onThisMachine, name: 'Kasa', purpose: receipt, isDefault: true })
    // The one demo printer that isn't on the network: printing to it gives CLIENT_SIDE_PRINTER. It
    // is also the inactive example.
    printers(restaurant).add({
      name: 'Paket Servis',
      connectionType: CONNECTION_SYSTEM,
      systemPrinterName: 'EPSON TM-T20III Receipt',
      purpose: kitchenAndReceipt,
      isActive: false,
    })
  },
})

// The two test routes share the handler of the print route and so give the same refusals.
feature({
  for: ['SalonOwner'],
  routes: [
    resource('/printer-settings', printers, { shape: 'array', only: ['create', 'update', 'remove'] }),
    post('/printer-settings/:id/test', printFromServer),
    post('/printer-settings/:id/charset-test', printFromServer),
  ],
})

/** Dishes and drinks that are made in the same place. */
export const productGroups = table({
  name: '',
  description: '',
  displayOrder: 0,
  isActive: true,
  printerSettingIds: [] as string[],
})

type GroupFigures = (tenant: Tenant, group: RowOf<typeof productGroups>) => object
/**
 * Filled by describeProductGroups and read anew for each view, so figures registered later still
 * appear.
 */
const groupFigures: GroupFigures[] = []
/** Other features add their figures of a group here. */
export const describeProductGroups = (figures: GroupFigures) => groupFigures.push(figures)

/**
 * An id whose printer no longer exists adds no name, because flatMap drops the empty list. The
 * figures are spread last: on equal keys they replace the group's own fields, and later figures
 * replace earlier ones.
 */
const groupView = (group: RowOf<typeof productGroups>, { tenant }: Call) => ({
  ...group,
  printerNames: group.printerSettingIds.flatMap(id => printers(tenant).find(id)?.name ?? []),
  ...Object.assign({}, ...groupFigures.map(figures => figures(tenant, group))),
})

// The list is registered without the module that the changing routes below name.
feature({
  routes: get('/product-groups', call => productGroups(call.tenant).all.map(group => groupView(group, call))),
  seed({ restaurant }) {
    // Gives a list of ids, as printerSettingIds needs: one for each printer of that name, and an
    // empty list if there is none.
    const printer = (name: string) => printers(restaurant).all.flatMap(row => (row.name === name ? row.id : []))
    const add = (group: Partial<RowOf<typeof productGroups>>) => productGroups(restaurant).add(group)
    add({ name: 'Sıcak Mutfak', description: 'Çorbalar, ızgaralar, fırın', printerSettingIds: printer('Mutfak') })
    add({ name: 'İçecekler', displayOrder: 1, printerSettingIds: printer('Bar') })
    add({ name: 'Tatlılar', displayOrder: 2 })
    add({ name: 'Nargile', displayOrder: 3, isActive: false })
  },
})

// Created and updated groups pass through the same view as the list, so clients get one shape.
feature({
  module: 'product_groups',
  routes: resource('/product-groups', productGroups, {
    only: ['create', 'update', 'remove'],
    optional: ['description', 'printerSettingIds'],
    view: groupView,
  }),
})
