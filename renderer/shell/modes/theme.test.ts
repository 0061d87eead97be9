/*
 * Pins down which background strings are accepted, how contrast is judged, and how preview, saved
 * theme and default rank. `judge` condenses a contrast check into one short string, so a table can
 * state verdict and ratio together. Previews are passed in as arguments, so the tests don't touch
 * the shared preview store.
 */
import { expect, test } from 'vitest'
import { checkModeContrast, MODE_APPEARANCES, normalizeModeColor, pickerColor, resolveModeTheme } from './theme'

// Hex colours come back trimmed and in lower case, while gradients keep their case. The 240 inner
// spaces survive trimming and push an otherwise valid gradient over the length limit.
test.each([
  [' #ABC ', '#abc'],
  ['#331E2E', '#331e2e'],
  ['linear-gradient(45.5deg, #fff 10%, #000000)', 'linear-gradient(45.5deg, #fff 10%, #000000)'],
  ['LINEAR-GRADIENT(to Top left, #ABC 0% 50%, #000)', 'LINEAR-GRADIENT(to Top left, #ABC 0% 50%, #000)'],
  ['linear-gradient(to right, #fff)', null],
  ['linear-gradient(red, blue)', null],
  ['linear-gradient(#fff 10px, #000)', null],
  ['linear-gradient(rgb(0, 0, 0), #000)', null],
  ['linear-gradient(#fff,, #000)', null],
  [`linear-gradient(#fff, #000${' '.repeat(240)})`, null],
  ['#abcd', null],
  ['red', null],
  [null, null],
])('background %j reads as %j', (value, color) => expect(normalizeModeColor(value)).toBe(color))

const judge = (background: string, appearance: 'dark' | 'light') => {
  const { warning, blocked } = checkModeContrast(background, appearance)
  // Reads the ratio out of the Turkish warning, so a change to that wording needs a change here.
  const ratio = /kontrast ([\d.]+):1/.exec(warning ?? '')?.[1]
  return ratio ? `${blocked ? 'refused' : 'warned'} ${ratio}` : 'fine'
}

// Limits apply to the unrounded ratio: #777777 gives about 4.48, which is shown as 4.5 but still
// warned about. A gradient counts by its worst stop, here white on white.
test.each([
  ['#331e2e', 'dark', 'fine'],
  ['#f5eef2', 'dark', 'refused 1.1'],
  ['#f5eef2', 'light', 'fine'],
  ['#331e2e', 'light', 'refused 1.3'],
  ['#808080', 'dark', 'warned 3.9'],
  ['#777777', 'dark', 'warned 4.5'],
  ['#949494', 'dark', 'warned 3'],
  ['linear-gradient(to right, #000 0%, #ffffff 100%)', 'dark', 'refused 1'],
] as const)('%s under the ink of "%s" is %s', (background, appearance, verdict) =>
  expect(judge(background, appearance)).toBe(verdict),
)

test('text is readable on every background on offer', () => {
  for (const appearance of ['dark', 'light'] as const)
    for (const tone of Object.values(MODE_APPEARANCES[appearance].presets)) expect(judge(tone, appearance)).toBe('fine')
})

test('a preview wins over the saved theme, and that over the default of its appearance', () => {
  const saved = { color: null, appearance: 'Light' }
  // "red" is not an accepted colour, so the default background of the dark appearance steps in.
  expect(resolveModeTheme({ color: 'red', appearance: null })).toEqual({ appearance: 'dark', background: '#331e2e' })
  expect(resolveModeTheme(saved)).toEqual({ appearance: 'light', background: '#f5eef2' })
  expect(resolveModeTheme(saved, { color: '#123', appearance: 'dark' })).toEqual({
    appearance: 'dark',
    background: '#123',
  })
})

test('the colour field gets a colour that it can show', () => {
  expect(pickerColor({ appearance: 'dark', background: '#a1c' })).toBe('#aa11cc')
  expect(pickerColor({ appearance: 'light', background: 'linear-gradient(#fff, #000)' })).toBe('#f5eef2')
})
