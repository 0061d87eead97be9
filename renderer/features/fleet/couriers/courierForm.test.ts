import { expect, test } from 'vitest'
import { courierFormOf, courierRequest } from './courierForm'

const courier = { id: 'a', fullName: ' Ada Er ', phone: '0539', email: null }

test.each([
  ['Suspended', 'Car', 4, 2],
  [4, 2, 4, 2],
  ['4', '2', 4, 2],
  // Values that this version of the program doesn't know aren't sent: the server keeps them.
  ['Banned', 'Drone', undefined, undefined],
])('a courier with status %s and vehicle %s', (status, vehicleType, sentStatus, sentVehicle) => {
  const form = courierFormOf({ ...courier, status, vehicleType })
  expect(courierRequest(form)).toEqual({
    fullName: 'Ada Er',
    phone: '0539',
    email: null,
    status: sentStatus,
    vehicleType: sentVehicle,
  })
})
