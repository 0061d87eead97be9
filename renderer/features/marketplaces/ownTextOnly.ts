import type { ErrorText } from '@/utils/apiErrors'

/** Always shows the screen's own text: users wouldn't understand the platforms' error messages. */
export const ownTextOnly: ErrorText = (_error, failed) => failed
