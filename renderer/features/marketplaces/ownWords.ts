import type { ErrorText } from '@/utils/apiErrors'

/** Platforms answer in words that nobody here understands. */
export const ownWords: ErrorText = (_error, failed) => failed
