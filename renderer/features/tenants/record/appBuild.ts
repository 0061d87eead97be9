import type { AppBuildConfig } from '@/services/api/tenants'
import { commandSlug, SLUG_PLACE } from '../ownInstaller'

/** A business's copy of the program opens in one mode, or asks for one. */
export type ForcedMode = 'restaurant' | 'beauty' | 'retail' | 'maintenance'

export const APP_BUILD_MODE_OPTIONS = [
  { value: 'restaurant', label: 'Restoran' },
  { value: 'beauty', label: 'Güzellik Salonu' },
  { value: 'retail', label: 'Perakende' },
  { value: 'maintenance', label: 'Bakım & Takip' },
  { value: '', label: 'Kilitsiz (mod seçim ekranı açık)' },
] satisfies { value: ForcedMode | ''; label: string }[]

export interface BuildChoices {
  /** Empty for none. */
  forcedMode: string
  settingsVisible: boolean
  whiteLabel: boolean
}

export const buildChoicesOf = ({ forcedMode, settingsVisible, whiteLabel }: AppBuildConfig): BuildChoices => ({
  forcedMode: forcedMode ?? '',
  settingsVisible,
  whiteLabel: whiteLabel !== false,
})

/** To be run on a computer with the build tools. The program only shows the command. */
export const buildCommand = (slug?: string | null) => `./scripts/build-tenant-app.sh ${commandSlug(slug)}`

export const buildOutput = (slug?: string | null) => {
  const name = commandSlug(slug)
  return `dist-tenants/${name}/tenant-${name}-setup-<sürüm>.exe`
}

/** The first obstacle to a build. Undefined if there is none. */
export function buildWarning(
  { slug, hasLogo }: Pick<AppBuildConfig, 'slug' | 'hasLogo'>,
  { forcedMode, whiteLabel }: BuildChoices,
): string | undefined {
  if (commandSlug(slug) === SLUG_PLACE) return 'Slug gerekli — derleme çalışmaz.'
  if (!forcedMode) return 'Önce mod seçip kaydedin — kilitsiz modda kiosk uygulaması üretilmez.'
  if (whiteLabel && !hasLogo) return 'Beyaz etikette işletme logosu (PNG) gerekli — derleme çalışmaz.'
}
