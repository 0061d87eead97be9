/*
 * Checks how the working hours screen handles overlapping edits. A first save is held back while
 * the user edits again, and meanwhile a colleague's change to another day sits in the service.
 * Both of the user's edits must arrive, and the colleague's must survive.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { workingHours } from '../../../../stand-ins/service/features/salon/calendarSettings'

test('hours that are changed while others are saved are saved next, and a colleague keeps those of another day', async () => {
  const { service, user } = await openScreen('/calendar-settings', { person: 'salonOwner' })
  // The field gets a change and then a blur, as when a user types a time and leaves it.
  const setTime = (label: string, value: string) => {
    fireEvent.change(screen.getByLabelText(label), { target: { value } })
    fireEvent.blur(screen.getByLabelText(label))
  }
  await screen.findByLabelText('Pazartesi açılış')
  const opening = screen.getByLabelText('Salı açılış').getAttribute('value') ?? ''
  // Put back: no edit that could undo the colleague's.
  for (const time of ['11:00', opening]) setTime('Salı açılış', time)
  setTime('Pazartesi açılış', '08:00')
  // Written straight into the service's data, so the screen still shows the old Tuesday hours.
  Object.assign(workingHours(service.demo.salon).get('2'), { openTime: '07:15' })
  // Keeps the save's request open until `release`, so that the closing time is edited while it
  // runs.
  const release = service.next.hold('/working-hours')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  setTime('Pazartesi kapanış', '20:00')
  release()
  await user.click(await screen.findByRole('button', { name: 'Kaydet' }))
  // The pattern covers each label that begins with 'Kayde', so the button must be gone, not merely
  // renamed.
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Kayde/ })).toBeNull())
  expect(workingHours(service.demo.salon).get('1')).toMatchObject({ openTime: '08:00', closeTime: '20:00' })
  expect(workingHours(service.demo.salon).get('2')).toMatchObject({ openTime: '07:15' })
})
