/*
 * Pushes a marketplace order to the shipping firm, and decides from an order's shipment id and
 * status whether it can be pushed at all.
 */
import { type MarketplaceOrder, marketplaceApi } from '@/services/api/marketplace'
import { MarketplaceOrderStatus } from '@/services/enums/marketplaces'
import { useWrite } from '@/ui/useWrite'

/** Gives orders to the shipping firm, one at a time. */
export const useHandOver = () =>
  useWrite({
    send: (orderId: string, { idempotencyKey }) => marketplaceApi.pushOrderToCargo(orderId, idempotencyKey),
    changes: ['documents'],
    done: 'Sipariş kargoya aktarıldı',
    failed: 'Kargoya aktarılamadı',
  })

export type HandOver = ReturnType<typeof useHandOver>

const KEPT_BACK: readonly string[] = [MarketplaceOrderStatus.Cancelled, MarketplaceOrderStatus.Returned]

/**
 * An order that already has a shipment id is refused, so it isn't handed over twice. A null or
 * empty id counts as no shipment.
 */
export const canHandOver = ({ cargoShipmentId, status }: Pick<MarketplaceOrder, 'cargoShipmentId' | 'status'>) =>
  !cargoShipmentId && !KEPT_BACK.includes(status)
