import { appointments } from './appointments'
import { catalog } from './catalog'
import { communication } from './communication'
import { consulting } from './consulting'
import { courier } from './courier'
import { finance } from './finance'
import { invoices } from './invoices'
import { maintenance } from './maintenance'
import { production } from './production'
import { hotel, rentACar, vehicleGallery } from './rentals'
import { restaurant } from './restaurant'
import { retail } from './retail'
import { staff } from './staff'
import { start } from './start'
import { stock } from './stock'
import { system } from './system'
import type { GuideSection } from './types'

/** The whole guide, in the order in which people read it. */
export const USER_GUIDE_SECTIONS: readonly GuideSection[] = [
  start,
  appointments,
  retail,
  stock,
  restaurant,
  production,
  maintenance,
  hotel,
  rentACar,
  vehicleGallery,
  consulting,
  courier,
  finance,
  invoices,
  catalog,
  communication,
  staff,
  system,
]
