/*
 * Registers the routes of the vehicle gallery: the shared catalog, the gallery's own vehicles, and
 * two changes that each set a fixed publish status. The vehicles live in a table separate from the
 * rental fleet.
 */
import { GalleryPublishStatus } from '@/services/enums/gallery'
import { feature, get } from '../../feature'
import { invalid } from '../../refusal'
import { change, resource } from '../../resources'
import { galleryVehicles, VEHICLE_CATALOG } from './records'

feature({
  module: 'vehicle_gallery',
  routes: [
    get('/gallery/vehicle-catalog', () => ({ value: VEHICLE_CATALOG })),
    resource('/gallery/vehicles', galleryVehicles, {
      shape: 'value',
      search: ['brand', 'model', 'title'],
      filters: {
        // The filter value is turned into a number first, since strict equality between the stored
        // number and a text would match nothing.
        status: ({ publishStatus }, status) => publishStatus === Number(status),
        type: ({ vehicleType }, type) => vehicleType === Number(type),
      },
      optional: [
        'price',
        'fuelType',
        'transmission',
        'color',
        'city',
        'district',
        'title',
        'description',
        'contactPhone',
        'whatsappNumber',
        'image360Url',
      ],
      // Trimming makes a brand or model of mere spaces count as missing.
      check({ brand, model }) {
        if (!brand.trim() || !model.trim()) throw invalid('Marka ve model zorunludur')
      },
    }),
    change('POST', '/gallery/vehicles/:id/publish', galleryVehicles, {
      to: { publishStatus: GalleryPublishStatus.Published },
    }),
    change('POST', '/gallery/vehicles/:id/unpublish', galleryVehicles, {
      to: { publishStatus: GalleryPublishStatus.Unpublished },
    }),
  ],
})
