/*
 * Seeds the demo restaurant with delivery platform connections, courier payments and manual
 * courier ledger lines. Payments are created for a period and then paid out in full, in part or
 * not at all. An order is marked as returned between two rounds of payments, so the sequence
 * inside that step matters. Connections get their settings first, and the row that comes back is
 * what the exchange log entries are attached to. Dates are relative to today, so the data keeps
 * its age whenever it is seeded.
 */
import { CourierOrderStatus, IntegrationPlatform } from '@/services/enums/courier'
import {
  CourierTransactionType,
  PlatformSyncType,
  CourierPaymentStatus as Status,
  StoreOpenStatus,
} from '@/services/enums/courierFinance'
import { PlatformSyncStatus } from '@/services/enums/marketplaces'
import { dayIn, daysAgo, minutesAgo } from '../days'
import { feature } from '../feature'
import { couriers } from '../features/courier/couriers'
import { courierOrders, moveOrder } from '../features/courier/orderProgress'
import { writeCourierLine } from '../features/courierFinance/courierLedger'
import { createPayment, payOut } from '../features/courierFinance/payouts'
import { logExchange } from '../features/courierFinance/platformConnections'
import { courierConnections } from '../features/menu/platformMenus'
import type { Tenant } from '../people'
import type { Demo } from './businesses'
// Imported first: seeds the deliveries that are paid here.
import './courier'

/** One payment in each state, and one from which an earning of a returned order is deducted. */
function seedPayments({ service, restaurant: tenant }: Demo) {
  // Couriers are found by first name, so each name used below must belong to a courier that
  // already exists in this tenant.
  const idOf = (name: string) => couriers(tenant).getBy({ firstName: name }).id
  // Without a period it covers 60 to 31 days ago. The payment is dated one day after the period
  // ends: an end of -31 gives daysAgo(30), and an end of -8 gives daysAgo(7).
  const create = (name: string, note = '', [from, to] = [-60, -31]) => {
    const courierId = idOf(name)
    const period = { periodStart: dayIn(from ?? 0), periodEnd: dayIn(to ?? 0) }
    return createPayment(tenant, { courierId, ...period, note, at: daysAgo(-(to ?? 0) - 1) })
  }
  // Paid in full on the day it was created, whereas the next one gets only 50 of its net amount
  // and stays open.
  const settled = create('Ozan')
  payOut(tenant, settled, settled.netPayment, settled.createdAt)
  const partly = create('Sinem', 'Kalanı ay sonunda')
  payOut(tenant, partly, 50, partly.createdAt)
  create('Ali')
  create('Mert').paymentStatus = Status.Approved
  create('Gaye', 'Banka hesabı kapalı').paymentStatus = Status.Failed

  // The order must be older than 32 days, so that it lies before the end of the period already
  // paid to Ozan above. Returning it after that payment and before his next one is what makes the
  // deduction appear in the later payment. If no order matches, the later payments are still made,
  // without a deduction.
  const returned = courierOrders(tenant).all.find(
    order => order.assignedCourierId === idOf('Ozan') && order.earned === 45 && order.createdAt < daysAgo(32),
  )
  if (returned) moveOrder(service, tenant, returned, CourierOrderStatus.Returned, { reason: 'Müşteri adreste yoktu' })
  // The second period starts at -30, right after the first ended at -31, so no day is paid twice.
  // Both payments are created before either is paid out.
  for (const later of [create('Ozan', 'İade edilen sipariş düşüldü', [-30, -8]), create('Mert', '', [-30, -8])])
    payOut(tenant, later, later.netPayment, later.createdAt)
}

function seedLedger(tenant: Tenant) {
  const { VehicleExpense, ManualExpense, ManualIncome } = CourierTransactionType
  // The sign carries the direction: expenses are negative and income is positive. These three
  // lines add up to -570.5.
  writeCourierLine(tenant, VehicleExpense, -850, { description: '34 KRY 101 bakım ve yağ değişimi', at: daysAgo(21) })
  writeCourierLine(tenant, ManualExpense, -320.5, { description: 'Yağmurluk ve eldiven', at: daysAgo(12) })
  writeCourierLine(tenant, ManualIncome, 600, { description: 'Komşu işletmeye kurye desteği', at: daysAgo(9) })
}

/** A connection that works, one with an error, one that never synchronised and an inactive one. */
function seedConnections(tenant: Tenant) {
  const connections = courierConnections(tenant)
  const trendyol = connections.change('trendyol', {
    credentials: { sellerId: '104471', apiKey: 'trendyol-demo-4471' },
    commissionRate: 15,
    defaultCourierFee: 45,
    webhookKey: 'trendyol-demo-webhook-7c21',
    storeStatus: StoreOpenStatus.Open,
    storeStatusCheckedAt: minutesAgo(12),
  })
  logExchange(tenant, trendyol, {
    syncType: PlatformSyncType.Test,
    message: 'Bağlantı doğrulandı.',
    startedAt: daysAgo(1),
  })
  // The counts agree with the message: 11 new records and 1 failed one make 12 processed. The
  // second line of the message names the record that failed.
  logExchange(tenant, trendyol, {
    status: PlatformSyncStatus.PartlySucceeded,
    recordsProcessed: 12,
    recordsFailed: 1,
    message: '11 yeni, 0 atlandı\nTY-88213: ürün eşleşmedi',
    startedAt: minutesAgo(95),
  })
  logExchange(tenant, trendyol, {
    recordsProcessed: 3,
    message: '3 yeni, 0 atlandı',
    startedAt: minutesAgo(12),
  })
  const getir = connections.change('getir', {
    displayName: 'Getir Kadıköy',
    credentials: { restaurantSecret: 'getir-demo-eski-anahtar' },
    webhookKey: 'getir-demo-webhook-90ab',
    storeStatus: StoreOpenStatus.Closed,
    storeStatusCheckedAt: minutesAgo(190),
  })
  logExchange(tenant, getir, {
    status: PlatformSyncStatus.Failed,
    message: 'Platform 10 saniye içinde yanıt vermedi; bir sonraki çekimde yeniden denenecek.',
    startedAt: minutesAgo(40),
  })
  // No exchange is logged for this connection, which is why it counts as never synchronised.
  connections.change('migros', {
    displayName: 'Migros Moda',
    credentials: { storeId: '7731', apiKey: 'migros-demo-7731' },
    commissionRate: 12,
  })
  connections.add({
    id: 'yemeksepeti',
    platform: IntegrationPlatform.Yemeksepeti,
    platformName: 'Yemeksepeti',
    displayName: 'Yemeksepeti Test',
    isSandbox: true,
    credentials: { chainCode: 'IHL', apiKey: 'yemeksepeti-demo-552' },
    commissionRate: 18,
    webhookKey: 'yemeksepeti-demo-webhook-13fe',
  })
}

feature({
  seed(demo) {
    seedConnections(demo.restaurant)
    seedPayments(demo)
    seedLedger(demo.restaurant)
  },
})
