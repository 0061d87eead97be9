/*
 * Writes points with their unit, so 5 becomes "5 puan".
 */
import { formatInteger } from '@/utils/numbers'

export const formatPoints = (points: number) => `${formatInteger(points)} puan`
