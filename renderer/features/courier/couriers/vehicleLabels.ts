import { COURIER_VEHICLE_LABELS, CourierVehicleType } from '@/services/enums/courier'

/** The business's own vehicles say "Otomobil" where a courier's says "Araba". */
export const VEHICLE_LABELS = { ...COURIER_VEHICLE_LABELS, [CourierVehicleType.Car]: 'Otomobil' }
