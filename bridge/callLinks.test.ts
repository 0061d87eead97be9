/*
 * Checks which texts pass as phone links, and which addresses open as recordings, built from the
 * configured domain.
 */
import { expect, test } from 'vitest'
import { normalizeRecordingUrl, RECORDING_URL_DOMAIN, TEL_URI_PATTERN } from './callLinks'

// Between 3 and 20 digits pass, so 21 fail. Without the m flag, `$` doesn't match before a final
// line feed.
test.each([
  ['tel:+905321234567', true],
  ['tel:112', true],
  ['tel:12', false],
  [`tel:${'1'.repeat(21)}`, false],
  ['TEL:112', false],
  ['tel:0532 123', false],
  ['tel:++90532', false],
  ['tel:112\n', false],
  ['mailto:112', false],
])('%j is a phone link: %s', (uri, expected) => expect(TEL_URI_PATTERN.test(uri)).toBe(expected))

const domain = RECORDING_URL_DOMAIN

test.each([
  [`https://${domain}/kayit?id=ş`, `https://${domain}/kayit?id=%C5%9F`],
  [`HTTPS://SES.${domain.toUpperCase()}:443/a`, `https://ses.${domain}/a`],
  [`https://${domain}:8443/a`, `https://${domain}:8443/a`],
])('%s opens as %s', (address, expected) => expect(normalizeRecordingUrl(address)).toBe(expected))

// A bare suffix test would accept the host with `x` before the domain; the dot put before both
// names refuses it.
test.each([
  `http://${domain}/a`,
  `https://x${domain}/a`,
  `https://${domain}.example.com/a`,
  `https://user@${domain}/a`,
  `https://${domain}:00/a`,
  `https://example.com\\.${domain}/a`,
  `https://${domain}/a\u00a0b`,
  `https://${domain}/\t`,
  undefined,
])('%j is refused', address => expect(normalizeRecordingUrl(address)).toBeUndefined())
