/*
 * Drives the settings screen against an in-process service and changes a rule behind its back,
 * once before a save and once before a deletion. Each first press must leave the rule alone and
 * each second one go through.
 */
import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { LoyaltyTriggerType, LoyaltyCalculationMode as Mode } from '@/services/enums/loyalty'
import { openScreen, seeChangedFigures } from '@/testScreen'
import { loyaltyRules } from '../../../stand-ins/service/features/loyalty/loyalty'
import { createService } from '../../../stand-ins/service/service'

test('points are neither saved for another way of counting nor is their rule deleted after an unseen change', async () => {
  const service = createService({ log: () => {} })
  const rules = loyaltyRules(service.demo.restaurant)
  const rule = rules.add({
    name: 'Fiş puanı',
    triggerType: LoyaltyTriggerType.ProductSale,
    calculationMode: Mode.FixedPerEvent,
    points: 10,
  })
  const { user } = await openScreen('/settings?panel=loyalty', { service })
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }))
  await press('Fiş puanı düzenle')
  // The 0 is typed behind the stored 10, which makes the 100 expected below.
  await user.type(await screen.findByRole('textbox', { name: /^Puan/ }), '0')
  Object.assign(rule, { calculationMode: Mode.PerAmount, amountStep: 50 })
  await press('Kaydet')
  await seeChangedFigures()
  expect(rule.points).toBe(10)
  await press('Kaydet')
  // The typed points are now saved together with the step of 50 that was set meanwhile.
  await waitFor(() => expect(rule).toMatchObject({ points: 100, amountStep: 50 }))

  await press('Fiş puanı sil')
  // Any value other than the 100 on the screen would do.
  rule.points = 5
  await press('Evet, Sil')
  await seeChangedFigures()
  expect(rules.find(rule.id)).toBeDefined()
  await press('Evet, Sil')
  await screen.findByText('Kural silindi.')
})
