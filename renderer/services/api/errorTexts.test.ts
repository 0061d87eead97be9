/*
 * Checks that error codes from failed requests become the right Turkish texts, and that a code
 * without a text of its own yields the caller's fallback.
 */
import { expect, test } from 'vitest'
import { supportErrorText } from './supportErrors'
import { whatsAppErrorText } from './whatsAppErrors'

const failure = (status: number, data: object) => ({ response: { status, data } })
const tooOften = failure(429, { errorCode: 'RATE_LIMITED' })

// Each row expects only a fragment, so the rest of the wording may change. 'Olmadı' is the
// fallback passed in.
test.each([
  [whatsAppErrorText, failure(400, { errorCode: 'PAYMENT_LINK_EXPIRED', error: 'expired' }), 'süresi dolmuş.'],
  [whatsAppErrorText, failure(400, { error: 'refused: WINDOW_CLOSED' }), '24 saatlik'],
  // Only some screens have a text of their own for this code.
  [supportErrorText, tooOften, 'saatte en fazla 10'],
  [whatsAppErrorText, tooOften, 'Olmadı'],
])('%o turns %o into a text with "%s"', (errorText, error, text) => expect(errorText(error, 'Olmadı')).toContain(text))
