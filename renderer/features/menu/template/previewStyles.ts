/*
 * Builds the preview's CSS as text from a template configuration. The base sheet puts colours,
 * radius and font stacks into custom properties on the root element, and the class rules read them
 * back through var(), while distances and column counts are written straight into the rules.
 * Colours and font names are free text, so they pass a check first and give way to the defaults if
 * they fail it; spacing and carousel widths are looked up in tables. The business's own CSS takes
 * a separate path, sanitized first and then scoped to the root's id.
 */
import { isHexColor } from '@/utils/colors'
import { sanitizeCustomCss, scopeCustomCss } from './customCss'
import { type CustomMenuTemplateConfig, DEFAULT_CUSTOM_TEMPLATE_CONFIG as DEFAULTS } from './templates'

/** Businesses name this element and the classes below in their own style sheets: none of them may be renamed. */
export const PREVIEW_ROOT_ID = 'menu-custom-root'

/** In pixels. */
const CUSTOM_TEMPLATE_SPACING = {
  compact: { page: 12, itemGap: 8, sectionGap: 26, cardPad: 10 },
  comfortable: { page: 16, itemGap: 12, sectionGap: 38, cardPad: 13 },
  spacious: { page: 22, itemGap: 18, sectionGap: 52, cardPad: 16 },
}

/**
 * Carousels have no columns, so the chosen number sets how much of the row a cell takes. With 2,
 * one cell fills 64% and part of the next stays in sight, which shows that the row scrolls. The
 * cap of 320px in the sheet takes over on wide rows: at 64%, as soon as the row is wider than
 * 500px.
 */
const CAROUSEL_CELL_WIDTHS = { 1: '82%', 2: '64%', 3: '46%' }

/**
 * These get Georgia as the fallback, other fonts the system's sans-serif. The comparison is exact,
 * so the spelling and case have to be those of CUSTOM_TEMPLATE_FONTS.
 */
const CUSTOM_TEMPLATE_SERIF_FONTS = ['Playfair Display', 'Cormorant', 'Roboto Slab', 'DM Serif Display']

/** The server may offer further fonts; their names become part of the style sheet. */
const fontOr = (fallback: string, name: string) => (/^[a-z\d -]+$/i.test(name) ? name : fallback)

/**
 * These are the names that the sheet asks for, which may differ from those in the configuration. A
 * name with a quote or a comma is replaced as a whole, not repaired: a heading font "Foo's"
 * becomes Playfair Display. An empty name fails too, because the pattern needs at least one
 * character.
 */
export const previewFonts = ({ fonts }: CustomMenuTemplateConfig) => ({
  heading: fontOr(DEFAULTS.fonts.heading, fonts.heading),
  body: fontOr(DEFAULTS.fonts.body, fonts.body),
})

/**
 * Puts the name between quotes without escaping it, so it must have come through previewFonts,
 * which lets just letters, digits, spaces and hyphens pass.
 */
const fontStack = (name: string) =>
  CUSTOM_TEMPLATE_SERIF_FONTS.includes(name)
    ? `'${name}', Georgia, serif`
    : `'${name}', system-ui, -apple-system, sans-serif`

/** A colour that is still being typed is shown as the default one. */
function previewPalette({ palette }: CustomMenuTemplateConfig) {
  // Bad fields are left out rather than replaced, so that the spread below leaves the default in
  // their place. An accent of ' #123456', with its leading space, is dropped and shows as
  // '#c0392b'.
  const valid = Object.entries(palette).filter(([, color]) => isHexColor(color))
  // The defaults have to come first: later fields win, and a palette that lacks some still ends up
  // with all six.
  return { ...DEFAULTS.palette, ...Object.fromEntries(valid) }
}

/** Goes into a second style element, so that it wins over the menu's own. */
export const previewCustomStyles = ({ advancedCss }: CustomMenuTemplateConfig) =>
  scopeCustomCss(sanitizeCustomCss(advancedCss), `#${PREVIEW_ROOT_ID}`)

/**
 * The rules for *, html, body and the headings aren't bound to the root, so they reach the whole
 * document that the text is put into. Order matters among rules of equal weight: .mc-footer sets
 * its bottom padding after the shared shorthand has set it to 0, and the rule for reduced motion
 * must stay behind .mc-anim-fade and .mc-anim-reveal to win on an item that has one of them.
 */
export function previewBaseStyles(config: CustomMenuTemplateConfig): string {
  const { layout, hero } = config
  // The table needs a row for every spacing, or this destructuring throws. With 'comfortable',
  // page is 16 and cardPad 13, so the hero's text gets a padding of 28px by 16px, the body starts
  // 22px down and a card's text is padded by 14px.
  const { page, itemGap, sectionGap, cardPad } = CUSTOM_TEMPLATE_SPACING[layout.spacing]
  // Colours and fonts are read from these checked copies below, not from the configuration: a
  // stray brace or semicolon in one would end its declaration and spoil the rules that follow.
  const colors = previewPalette(config)
  const fonts = previewFonts(config)
  // A row's picture is rounded 4px less than its card: a radius of 16 gives 12px. A radius of 2
  // would give -2px, which CSS rejects, hence the floor of 0. The root's isolation keeps the
  // z-index of the sticky navigation within the preview, and the scroll margin of a section keeps
  // its heading from ending up beneath that bar after a jump.
  return `
*, *::before, *::after { box-sizing: border-box }
html, body { margin: 0 }
h1, h2, h3, p { margin: 0 }
#${PREVIEW_ROOT_ID} {
  --mc-bg: ${colors.bg}; --mc-surface: ${colors.surface}; --mc-text: ${colors.text};
  --mc-text-muted: ${colors.textMuted}; --mc-accent: ${colors.accent}; --mc-accent-text: ${colors.accentText};
  --mc-radius: ${layout.radius}px;
  --mc-font-heading: ${fontStack(fonts.heading)}; --mc-font-body: ${fontStack(fonts.body)};
  min-height: 100vh; isolation: isolate;
  background: var(--mc-bg); color: var(--mc-text); font-family: var(--mc-font-body);
}
.mc-hero { position: relative; display: flex; align-items: flex-end; min-height: 240px; overflow: hidden }
.mc-hero-bg, .mc-hero-overlay { position: absolute; inset: 0; width: 100%; height: 100% }
.mc-hero-bg { object-fit: cover }
.mc-hero-overlay { background: #000; opacity: ${hero.overlayOpacity} }
.mc-hero-content { position: relative; width: 100%; padding: ${page + 12}px ${page}px; color: #fff }
.mc-hero-title { font: 800 30px/1.15 var(--mc-font-heading); text-shadow: 0 2px 12px rgba(0, 0, 0, .35) }
.mc-hero-subtitle { margin-top: 6px; font-size: 14px }
.mc-header {
  padding: ${page + 4}px ${page}px; border-bottom: 1px solid rgba(128, 128, 128, .2);
  background: var(--mc-surface); text-align: center;
}
.mc-header-title { font: 800 24px/1.2 var(--mc-font-heading) }
.mc-header-subtitle { margin-top: 4px; color: var(--mc-text-muted); font-size: 13px }
.mc-nav { position: sticky; top: 0; z-index: 25; background: var(--mc-bg) }
.mc-nav-inner { display: flex; gap: 8px; padding: 10px ${page}px; overflow-x: auto; scrollbar-width: none }
.mc-nav-pill {
  flex-shrink: 0; padding: 7px 14px; border-radius: 999px;
  background: var(--mc-surface); color: var(--mc-text); font: 600 13px var(--mc-font-body); text-decoration: none;
}
.mc-nav-pill--active { background: var(--mc-accent); color: var(--mc-accent-text) }
.mc-body, .mc-footer { max-width: 760px; margin: 0 auto; padding: ${page + 6}px ${page}px 0 }
.mc-footer { padding-bottom: ${page + 6}px; color: var(--mc-text-muted); font-size: 11px; text-align: center; opacity: .7 }
.mc-section { margin-bottom: ${sectionGap}px; scroll-margin-top: 70px }
.mc-cat-head { display: flex; align-items: center; gap: 12px; margin-bottom: 12px }
.mc-cat-head--desc { margin-bottom: 4px }
.mc-cat-img { width: 48px; height: 48px; border-radius: 50%; object-fit: cover; box-shadow: 0 0 0 3px var(--mc-surface) }
.mc-cat-name { font: 800 22px/1.2 var(--mc-font-heading) }
.mc-cat-desc { margin-bottom: 12px; color: var(--mc-text-muted); font-size: 13px }
.mc-items--list { display: grid; gap: ${itemGap}px }
.mc-items--grid { display: grid; grid-template-columns: repeat(${layout.gridColumns}, minmax(0, 1fr)); gap: ${itemGap}px }
.mc-items--masonry { columns: ${layout.gridColumns}; column-gap: ${itemGap}px }
.mc-masonry-cell { margin-bottom: ${itemGap}px; break-inside: avoid }
.mc-items--carousel { display: flex; gap: ${itemGap}px; overflow-x: auto; scroll-snap-type: x mandatory }
.mc-carousel-cell { flex: 0 0 ${CAROUSEL_CELL_WIDTHS[layout.gridColumns]}; max-width: 320px; scroll-snap-align: start }
.mc-item {
  overflow: hidden; border: 1px solid rgba(128, 128, 128, .16); border-radius: var(--mc-radius);
  background: var(--mc-surface);
}
.mc-item--row { display: flex; gap: 12px; padding: ${cardPad}px }
.mc-item-img { display: block; object-fit: cover }
.mc-item--row .mc-item-img { flex-shrink: 0; width: 104px; height: 104px; border-radius: ${Math.max(0, layout.radius - 4)}px }
.mc-item--card .mc-item-img { width: 100%; aspect-ratio: 4 / 3 }
.mc-item-img--empty { position: relative; display: grid; place-items: center; color: var(--mc-accent); font-size: 26px; font-weight: 700 }
.mc-item-img--empty::before { content: ''; position: absolute; inset: 0; background: currentColor; opacity: .14 }
.mc-item-main { min-width: 0 }
.mc-item-body { padding: ${cardPad + 1}px }
.mc-item-name { font: 700 15.5px/1.3 var(--mc-font-heading); overflow-wrap: anywhere; hyphens: auto }
.mc-item--row .mc-item-name { font-size: 16px }
.mc-item-desc {
  display: -webkit-box; margin-top: 4px; overflow: hidden; -webkit-box-orient: vertical; -webkit-line-clamp: 2;
  color: var(--mc-text-muted); font-size: 12.5px; line-height: 1.4;
}
.mc-item-price { display: block; margin-top: 6px; color: var(--mc-accent); font: 700 14px var(--mc-font-heading) }
@keyframes mc-fade { from { opacity: 0 } }
@keyframes mc-reveal { from { opacity: 0; transform: translateY(16px) } }
.mc-anim-fade { animation: mc-fade .5s both }
.mc-anim-reveal { animation: mc-reveal .6s both }
@media (prefers-reduced-motion: reduce) { .mc-item { animation: none } }`
}
