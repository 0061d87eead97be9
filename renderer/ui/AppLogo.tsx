/*
 * Shows the bundled logo as a square image, with the application's title as alternative text.
 */
import { APP_TITLE } from '@/utils/build'
import logo from './logo.svg'

interface AppLogoProps {
  /** Width and height in pixels. */
  size?: number
}

export const AppLogo = ({ size = 48 }: AppLogoProps) => (
  <img src={logo} alt={APP_TITLE} width={size} height={size} className="shrink-0 object-contain" />
)
