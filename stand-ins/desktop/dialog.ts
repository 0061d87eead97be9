import { strict } from './strict'
export const dialog = strict('dialog', {})
