/*
 * Checks the pure functions behind the build panel and the rename dialog, without rendering
 * anything. Each table row is one case. The expected texts are mostly beginnings or fragments,
 * matched with `stringContaining`, so the rest of a sentence can be reworded freely.
 */
import { expect, test } from 'vitest'
import type { TenantRenamePreview } from '@/services/api/tenants'
import { buildCommand, buildWarning } from './appBuild'
import { nameFault, renameConsequences } from './renamePreview'

// Columns: slug, mode, white label, logo, expected warning. The order of the checks matters: the
// first row lacks both slug and mode, and the slug is reported. The last row shows that a logo
// isn't needed without the white label.
test.each([
  ['', '', true, true, 'Slug gerekli'],
  ['defne', '', true, true, 'Önce mod seçip kaydedin'],
  ['defne', 'beauty', true, false, 'Beyaz etikette işletme logosu'],
  ['defne;reboot', 'beauty', true, true, 'Slug gerekli'],
  ['defne', 'beauty', true, true, undefined],
  ['defne', 'beauty', false, false, undefined],
])('slug "%s", mode "%s", white label %s, logo %s', (slug, forcedMode, whiteLabel, hasLogo, warning) => {
  const told = buildWarning({ slug, hasLogo }, { forcedMode, whiteLabel, settingsVisible: true })
  // For a row without a warning, `&&` yields undefined itself, so the result must be undefined
  // too.
  expect(told).toEqual(warning && expect.stringContaining(warning))
})

// An unsuitable name is replaced as a whole by the placeholder, not trimmed or escaped. The
// command is meant for a shell, where a semicolon, a leading dash, a path or a line break would
// change its meaning.
test.each([
  ['defne-2', 'defne-2'],
  [null, '<slug>'],
  ['defne;reboot', '<slug>'],
  ['../defne', '<slug>'],
  ['--help', '<slug>'],
  ['defne\n', '<slug>'],
])('the public name %j stands in the command as %s', (slug, shown) =>
  expect(buildCommand(slug)).toBe(`./scripts/build-tenant-app.sh ${shown}`),
)

/**
 * A rename in which name and links both change. The cases below override single fields by
 * spreading over it, so a change here shifts the expectations of each of them.
 */
const preview: TenantRenamePreview = {
  name: 'Yeni',
  hasChanges: true,
  nameChanged: true,
  previousName: 'Eski',
  slugChanged: true,
  previousSlug: 'eski',
  bookingUrl: 'randevu/yeni',
  previousBookingUrl: 'randevu/eski',
  menuUrl: 'menu/yeni',
  previousMenuUrl: 'menu/eski',
  shortUrl: 'r/AB',
  menuShortUrl: null,
  shortCodeWillBeGenerated: false,
  printedQrAffected: true,
}

// Columns: title, overridden fields, name, replaced links, short links, notes. In the last case
// `slugChanged` stays true but there is no earlier slug: the empty and the undefined old link both
// come out as undefined, and the note about first links appears.
test.each([
  [
    'everything',
    {},
    { before: 'Eski', now: 'Yeni' },
    ['randevu/eski', 'menu/eski'],
    ['Randevu: r/AB'],
    ['Eski linkler'],
  ],
  [
    'the name alone',
    { slugChanged: false, printedQrAffected: false },
    { before: 'Eski', now: 'Yeni' },
    [undefined, undefined],
    ['Randevu: r/AB'],
    [],
  ],
  [
    'the first links',
    {
      nameChanged: false,
      previousSlug: null,
      previousBookingUrl: '',
      previousMenuUrl: undefined,
      printedQrAffected: false,
      shortCodeWillBeGenerated: true,
    },
    { now: 'Aynı kalıyor' },
    [undefined, undefined],
    ['Randevu: (kaydedince oluşturulacak)', 'QR Menü: (kaydedince oluşturulacak)'],
    ['İşletmenin henüz public linki yoktu', 'Kısa link kodu'],
  ],
])('a new name that changes %s', (_, change, name, replacedLinks, shortLinks, notes) => {
  const told = renameConsequences({ ...preview, ...change })
  expect(told.name).toEqual(name)
  expect(told.links.map(({ before }) => before)).toEqual(replacedLinks)
  expect(told.shortLinks?.lines).toEqual(shortLinks)
  expect(told.notes.map(({ text }) => text)).toEqual(notes.map(text => expect.stringContaining(text)))
})

// The limit is inclusive: 200 characters pass and 201 don't.
test.each([
  ['', 'İşletme adı boş olamaz.'],
  ['a'.repeat(200), undefined],
  ['a'.repeat(201), 'İşletme adı en fazla 200 karakter olabilir.'],
])('the name "%s"', (name, fault) => expect(nameFault(name)).toBe(fault))
