/*
 * Builds the menu as one HTML string, without a browser or any script. `PreviewDocument` lays down
 * the head with fonts and styles, then `Menu` draws the header, the category links and one section
 * per category, each with its items. Picture addresses are checked by `readPictureAddress` at the
 * point where they are drawn, so callers may pass any string. Names and descriptions are passed as
 * React text, which escapes them.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { WEB_FONTS_URL } from '@/utils/build'
import { formatMoney } from '@/utils/money'
import { PREVIEW_ROOT_ID, previewBaseStyles, previewCustomStyles, previewFonts } from './previewStyles'
import { CUSTOM_TEMPLATE_FONTS, type CustomMenuTemplateConfig } from './templates'

interface PreviewCategory {
  id: string
  name: string
  description?: string | null
  imageUrl?: string | null
}

/**
 * Items share the text and picture fields of categories and are tied to one by `categoryId`.
 */
interface PreviewItem extends PreviewCategory {
  categoryId: string
  price?: number | null
}

export interface CustomTemplatePreviewInput {
  config: CustomMenuTemplateConfig
  /** In the order in which guests see them. */
  categories: readonly PreviewCategory[]
  items: readonly PreviewItem[]
  salonName?: string
  /**
   * An address that `readPictureAddress` refuses has the same effect as null: the plain header.
   */
  heroImageUrl?: string | null
}

/** The public menu as a guest's phone shows it, with a design that may not be saved yet: a whole document. */
export const buildCustomTemplatePreviewHtml = (input: CustomTemplatePreviewInput): string =>
  `<!doctype html>${renderToStaticMarkup(<PreviewDocument {...input} />)}`

/** In the business's own network the server's public files have no https address. */
const PICTURE_ADDRESS_PATTERN = /^(?:https:\/\/|data:image\/|http:\/\/[^/?#]+\/api\/files\/public\/preview\/)/i

/** The address if guests may load it as a picture, otherwise null. */
export function readPictureAddress(address: string | null | undefined): string | null {
  // Null, undefined and blank text all become an empty string, which the pattern refuses. A bare
  // object name such as hero.jpg is refused too; `useTemplateMenu` relies on that null to build an
  // address from the name. Plain http passes only if /api/files/public/preview/ follows the host
  // directly.
  const trimmed = address?.trim() ?? ''
  return PICTURE_ADDRESS_PATTERN.test(trimmed) ? trimmed : null
}

/**
 * The custom styles come after the base styles, so that of two rules with equal specificity the
 * custom one wins. Without categories the whole menu, including the hero, gives way to a short
 * note.
 */
function PreviewDocument(input: CustomTemplatePreviewInput) {
  const { config, categories } = input
  const fontsAddress = webFontsAddress(config)
  const customStyles = previewCustomStyles(config)
  return (
    <html lang="tr">
      <head>
        <meta charSet="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
        {fontsAddress && <link rel="stylesheet" href={fontsAddress} />}
        <style>{previewBaseStyles(config)}</style>
        {customStyles && <style>{customStyles}</style>}
      </head>
      <body>
        <div id={PREVIEW_ROOT_ID}>
          {categories.length > 0 ? (
            <Menu {...input} />
          ) : (
            <PlainHeader title="Menü" subtitle="Henüz kategori eklenmemiş." />
          )}
        </div>
      </body>
    </html>
  )
}

function webFontsAddress(config: CustomMenuTemplateConfig) {
  const { heading, body } = previewFonts(config)
  // The set keeps a font used for both headings and text from being requested twice. Names outside
  // `CUSTOM_TEMPLATE_FONTS` are left out of the request. In the query a space is written as a plus
  // sign: "Open Sans" would become `family=Open+Sans`.
  const families = [...new Set([heading, body])]
    .filter(name => CUSTOM_TEMPLATE_FONTS.includes(name))
    .map(name => `family=${encodeURIComponent(name).replaceAll('%20', '+')}:wght@400;600;700;800`)
  // False if no family is left, so the document gets no font link at all.
  return families.length > 0 && `${WEB_FONTS_URL}/css2?${families.join('&')}&display=swap`
}

/**
 * Used for both the section's id and the link to it, which must match. Encoding keeps spaces and
 * slashes out: main/1 gives mc-cat-main%2F1.
 */
const sectionId = ({ id }: PreviewCategory) => `mc-cat-${encodeURIComponent(id)}`

/**
 * Items are sorted into sections by `categoryId` and keep their given order within each. An item
 * whose category isn't in the list appears nowhere. The first link is marked as active once and
 * for all, as the markup carries no script that could move the mark.
 */
const Menu = ({ config, categories, items, salonName, heroImageUrl }: CustomTemplatePreviewInput) => (
  <>
    <Header hero={config.hero} salonName={salonName} picture={readPictureAddress(heroImageUrl)} />
    <nav className="mc-nav">
      <div className="mc-nav-inner">
        {categories.map((category, index) => (
          // The frame's base is the program's own address: a link with nothing but a fragment would load the program.
          <a
            key={category.id}
            className={`mc-nav-pill${index === 0 ? ' mc-nav-pill--active' : ''}`}
            href={`about:srcdoc#${sectionId(category)}`}
          >
            {category.name}
          </a>
        ))}
      </div>
    </nav>
    <div className="mc-body">
      {categories.map(category => (
        <Section
          key={category.id}
          category={category}
          items={items.filter(({ categoryId }) => categoryId === category.id)}
          config={config}
        />
      ))}
    </div>
    <footer className="mc-footer">
      <p className="mc-powered">Lorvik ile hazırlandı</p>
    </footer>
  </>
)

interface HeaderProps extends Pick<CustomMenuTemplateConfig, 'hero'> {
  salonName?: string
  picture: string | null
}

function Header({ hero, salonName, picture }: HeaderProps) {
  // Two different fallbacks: `??` keeps an empty title as a deliberate choice, while `||` lets an
  // empty business name give way to "Menü".
  const title = hero.title ?? (salonName || 'Menü')
  if (!picture) return <PlainHeader title={title} subtitle={hero.subtitle} />
  return (
    <header className="mc-hero">
      <img className="mc-hero-bg" src={picture} alt="" aria-hidden />
      <div className="mc-hero-overlay" aria-hidden />
      <div className="mc-hero-content">
        <h1 className="mc-hero-title">{title}</h1>
        {hero.subtitle && <p className="mc-hero-subtitle">{hero.subtitle}</p>}
      </div>
    </header>
  )
}

/**
 * Stands in for the hero when there is no usable picture, and carries the note when there are no
 * categories.
 */
const PlainHeader = ({ title, subtitle }: { title: string; subtitle: string | null }) => (
  <header className="mc-header">
    <h1 className="mc-header-title">{title}</h1>
    {subtitle && <p className="mc-header-subtitle">{subtitle}</p>}
  </header>
)

interface SectionProps extends Pick<CustomTemplatePreviewInput, 'items' | 'config'> {
  category: PreviewCategory
}

/**
 * The card style becomes part of the class names, so its values must match the style sheet.
 * Masonry and carousel need a cell around each item, and the key then belongs on that cell, the
 * outermost element of the list.
 */
function Section({ category, items, config }: SectionProps) {
  const { name, description } = category
  const picture = readPictureAddress(category.imageUrl)
  const { categoryCardStyle } = config.layout
  // A description of nothing but spaces counts as none, so it affects neither the heading's class
  // nor the text below.
  const hasDescription = Boolean(description?.trim())
  return (
    <section className="mc-section" id={sectionId(category)}>
      <div className={`mc-cat-head${hasDescription ? ' mc-cat-head--desc' : ''}`}>
        {picture && <img className="mc-cat-img" src={picture} alt={name} loading="lazy" />}
        <h2 className="mc-cat-name">{name}</h2>
      </div>
      {hasDescription && <p className="mc-cat-desc">{description}</p>}
      <div className={`mc-items mc-items--${categoryCardStyle}`}>
        {items.map(item =>
          categoryCardStyle === 'masonry' || categoryCardStyle === 'carousel' ? (
            <div key={item.id} className={`mc-${categoryCardStyle}-cell`}>
              <Item item={item} config={config} />
            </div>
          ) : (
            <Item key={item.id} item={item} config={config} />
          ),
        )}
      </div>
    </section>
  )
}

/** The preview leaves parallax out. */
const ANIMATION_CLASSES = { none: '', parallax: '', fade: ' mc-anim-fade', reveal: ' mc-anim-reveal' }

/**
 * Without a usable picture the item shows its initial. Spreading the name splits it by code
 * points, so an emoji at the start isn't cut in half; the Turkish locale turns i into İ, and a
 * blank name gives a dot. The price is tested by type because 0 is a real price and must be shown,
 * while null and undefined show nothing.
 */
function Item({ item, config }: { item: PreviewItem; config: CustomMenuTemplateConfig }) {
  const { name, description, price } = item
  const picture = readPictureAddress(item.imageUrl)
  // Only the list style lays items out as rows; the other styles use cards.
  const isRow = config.layout.categoryCardStyle === 'list'
  return (
    <div className={`mc-item mc-item--${isRow ? 'row' : 'card'}${ANIMATION_CLASSES[config.animation]}`}>
      {picture ? (
        <img className="mc-item-img" src={picture} alt={name} loading="lazy" />
      ) : (
        <div className="mc-item-img mc-item-img--empty">
          <span>{[...name.trim()][0]?.toLocaleUpperCase('tr') ?? '•'}</span>
        </div>
      )}
      <div className={isRow ? 'mc-item-main' : 'mc-item-body'}>
        <h3 className="mc-item-name">{name}</h3>
        {description?.trim() && <p className="mc-item-desc">{description}</p>}
        {typeof price === 'number' && <span className="mc-item-price">{formatMoney(price)}</span>}
      </div>
    </div>
  )
}
