import { fireEvent, render, screen } from '@testing-library/react'
import { expect, onTestFinished, test } from 'vitest'
import { installScanGuard } from './scans'

test('a scanned code presses nothing, even if the scanner ends it with two Enters', () => {
  onTestFinished(installScanGuard())
  render(<button type="button">İadeyi Tamamla</button>)
  const button = screen.getByRole('button')
  const isPressed = (key: string) => fireEvent.keyDown(button, { key })
  for (const digit of '8690000000017') isPressed(digit)
  expect([isPressed('Enter'), isPressed('Enter')]).toEqual([false, false])
})
