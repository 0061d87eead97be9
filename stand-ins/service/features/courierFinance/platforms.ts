/*
 * Holds what the program knows of each delivery platform that a business can connect: the source
 * named by its orders, whether its shop can be opened and closed from here, and the form fields
 * that ask for its credentials. PLATFORMS is the full table, keyed by the enum. platformList turns
 * it into rows for a connection form and leaves source and hasStoreStatus out.
 */
import type { CredentialField, PlatformDescriptor } from '@/services/api/platformAccounts'
import { ExternalPlatform, INTEGRATION_PLATFORM_LABELS, IntegrationPlatform } from '@/services/enums/courier'

const id = (key: string, label: string, helpText?: string): CredentialField => ({
  key,
  label,
  helpText,
  required: true,
})
const secret = (key: string, label: string): CredentialField => ({ key, label, inputType: 'password', required: true })

interface Platform extends Pick<PlatformDescriptor, 'description' | 'fields'> {
  /** The source that the platform's orders name. */
  source: ExternalPlatform
  /** Whether the program can open and close the business's shop on the platform. */
  hasStoreStatus: boolean
}

const { TrendyolYemek, GetirYemek, Yemeksepeti, MigrosYemek } = IntegrationPlatform

/**
 * The Record type asks for an entry for every member of the enum, so a new platform doesn't
 * compile until it is described here.
 */
export const PLATFORMS: Record<IntegrationPlatform, Platform> = {
  [TrendyolYemek]: {
    source: ExternalPlatform.Trendyol,
    hasStoreStatus: true,
    description: 'Satıcı panelinizdeki entegrasyon bilgileriyle siparişleriniz otomatik çekilir.',
    fields: [id('sellerId', 'Satıcı ID'), secret('apiKey', 'API Anahtarı')],
  },
  [GetirYemek]: {
    source: ExternalPlatform.Getir,
    hasStoreStatus: true,
    description: 'Restoran panelinizden aldığınız gizli anahtarla bağlanır.',
    fields: [secret('restaurantSecret', 'Restoran Gizli Anahtarı')],
  },
  [Yemeksepeti]: {
    source: ExternalPlatform.Yemeksepeti,
    hasStoreStatus: true,
    description: 'Zincir kodunuz ve API anahtarınızla bağlanır.',
    fields: [id('chainCode', 'Zincir Kodu', 'Sözleşmenizde yazar.'), secret('apiKey', 'API Anahtarı')],
  },
  [MigrosYemek]: {
    source: ExternalPlatform.MigrosYemek,
    hasStoreStatus: false,
    description: 'Mağaza numaranız ve API anahtarınızla bağlanır.',
    fields: [id('storeId', 'Mağaza No'), secret('apiKey', 'API Anahtarı')],
  },
}

/**
 * A numeric enum also maps its numbers back to names, so Object.values gives both. Without the
 * filter, the names would reach PLATFORMS too, find no entry and make the destructuring throw.
 */
export const platformList = () =>
  Object.values(IntegrationPlatform)
    .filter(platform => typeof platform === 'number')
    .map(platform => {
      const { description, fields } = PLATFORMS[platform]
      return { platform, name: INTEGRATION_PLATFORM_LABELS[platform], description, fields }
    })
