/*
 * Turns stored data of unknown shape into a complete configuration, and applies its category order
 * to the menu's categories. Fields are judged one by one, so a bad value costs that field alone:
 * it falls back to the default, to null or to an empty value, or is cut to its limit. The result
 * is a new object, and fields of the stored one that the configuration doesn't know are left
 * behind at the top level.
 */
import { isHexColor } from '@/utils/colors'
import { fieldsOf, isRecord } from '@/utils/foreignData'
import {
  ANIMATIONS,
  CATEGORY_CARD_STYLES,
  type CustomMenuTemplateConfig,
  DEFAULT_CUSTOM_TEMPLATE_CONFIG as DEFAULTS,
  GRID_COLUMNS,
  SPACINGS,
} from './templates'

export const HERO_TITLE_MAX_LENGTH = 150
export const HERO_SUBTITLE_MAX_LENGTH = 300
const HERO_OBJECT_NAME_MAX_LENGTH = 1024
export const CUSTOM_CSS_MAX_LENGTH = 20_000
export const RADIUS_MAX_PX = 40

/** Cuts a text to its first `max` characters, but never an emoji in half. */
export function truncateText(text: string | null, max: number): string | null {
  if (text === null || text.length <= max) return text
  // Lengths count UTF-16 units, of which an emoji takes at least two. Cutting 'ab🍲' at 3 leaves
  // the first half of the pair at the end, and the pattern removes it, so the result is 'ab'.
  return text.slice(0, max).replace(/[\uD800-\uDBFF]$/, '')
}

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null)
/**
 * Numbers are moved to the nearest bound, but other types get the default: with a most of 40, -3
 * becomes 0, while '8' isn't converted.
 */
const clampedOr = (otherwise: number, value: unknown, most: number) =>
  typeof value === 'number' ? Math.min(most, Math.max(0, value)) : otherwise

/**
 * Compares strictly, so the text '3' doesn't match the number 3.
 */
const choiceOr = <Value>(otherwise: Value, choices: readonly { value: Value }[], value: unknown) =>
  choices.find(choice => choice.value === value)?.value ?? otherwise

/** A valid configuration from a stored one of any age, or from none. */
export function normalizeCustomTemplateConfig(stored: unknown): CustomMenuTemplateConfig {
  // Callers may change what they get, so the shared defaults are copied in depth.
  if (!isRecord(stored)) return structuredClone(DEFAULTS)
  // Both lists are matched by position and must keep the same order. A group may be missing
  // afterwards, hence the optional access below.
  const [palette, fonts, layout, hero] = [stored.palette, stored.fonts, stored.layout, stored.hero].map(fieldsOf)
  const colors = Object.entries(palette ?? {}).filter((field): field is [string, string] => isHexColor(field[1]))
  // A name over the limit becomes null instead of being cut, since a shortened one would no longer
  // name the same object.
  const objectName = textOrNull(hero?.imageObjectName)
  return {
    version: 1,
    palette: { ...DEFAULTS.palette, ...Object.fromEntries(colors) },
    fonts: {
      heading: textOrNull(fonts?.heading) || DEFAULTS.fonts.heading,
      body: textOrNull(fonts?.body) || DEFAULTS.fonts.body,
    },
    layout: {
      gridColumns: choiceOr(DEFAULTS.layout.gridColumns, GRID_COLUMNS, layout?.gridColumns),
      categoryCardStyle: choiceOr(DEFAULTS.layout.categoryCardStyle, CATEGORY_CARD_STYLES, layout?.categoryCardStyle),
      radius: clampedOr(DEFAULTS.layout.radius, layout?.radius, RADIUS_MAX_PX),
      spacing: choiceOr(DEFAULTS.layout.spacing, SPACINGS, layout?.spacing),
    },
    animation: choiceOr(DEFAULTS.animation, ANIMATIONS, stored.animation),
    hero: {
      imageObjectName: objectName && objectName.length > HERO_OBJECT_NAME_MAX_LENGTH ? null : objectName,
      imageUrl: textOrNull(hero?.imageUrl),
      title: truncateText(textOrNull(hero?.title), HERO_TITLE_MAX_LENGTH),
      subtitle: truncateText(textOrNull(hero?.subtitle), HERO_SUBTITLE_MAX_LENGTH),
      overlayOpacity: clampedOr(DEFAULTS.hero.overlayOpacity, hero?.overlayOpacity, 1),
    },
    categoryOrder: Array.isArray(stored.categoryOrder) ? stored.categoryOrder.filter(id => typeof id === 'string') : [],
    advancedCss: (textOrNull(stored.advancedCss) ?? '').slice(0, CUSTOM_CSS_MAX_LENGTH),
  }
}

/** The categories in the template's order; those that it doesn't name follow in the menu's own. */
export function orderTemplateCategories<Category extends { id: string; displayOrder?: number }>(
  categories: readonly Category[],
  categoryOrder: readonly string[],
): Category[] {
  // The Set keeps the first place of a repeated id, and an id without a category yields an empty
  // array, which flatMap drops.
  const chosen = [...new Set(categoryOrder)].flatMap(id => categories.find(category => category.id === id) ?? [])
  const others = categories.filter(category => !chosen.includes(category))
  // Sorting in place is fine here because filter has made a new array. A missing displayOrder
  // counts as 0, and equal ones keep their given order.
  return [...chosen, ...others.sort((a, b) => (a.displayOrder ?? 0) - (b.displayOrder ?? 0))]
}
