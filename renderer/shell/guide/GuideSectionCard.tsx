/*
 * Draws one section of the guide as a card with a heading that folds its topics in and out. The
 * card holds no state of its own: the caller says what is open and receives the toggles, for the
 * section as well as for each topic row.
 */
import {
  Bed,
  Bike,
  Box,
  Briefcase,
  CalendarDays,
  Car,
  ChartColumn,
  ChevronDown,
  Construction,
  FileText,
  GalleryVerticalEnd,
  type LucideIcon,
  MessagesSquare,
  Rocket,
  ShoppingBag,
  Tags,
  Users,
  Utensils,
  Wallet,
  Wrench,
} from 'lucide-react'
import type { GuideIcon, GuideSection, GuideTopic } from './content/types'
import { GuideTopicRow } from './GuideTopicRow'

/**
 * The guide's content names its icons by string and needs no components. The Record type makes the
 * type check fail when a name in `GuideIcon` has no entry here.
 */
const GUIDE_SECTION_ICONS: Record<GuideIcon, LucideIcon> = {
  'rocket-outline': Rocket,
  'calendar-outline': CalendarDays,
  'bag-handle-outline': ShoppingBag,
  'cube-outline': Box,
  'restaurant-outline': Utensils,
  'construct-outline': Construction,
  'build-outline': Wrench,
  'bed-outline': Bed,
  'car-outline': Car,
  'pricetags-outline': Tags,
  'briefcase-outline': Briefcase,
  'bicycle-outline': Bike,
  'wallet-outline': Wallet,
  'document-text-outline': FileText,
  'albums-outline': GalleryVerticalEnd,
  'chatbubbles-outline': MessagesSquare,
  'people-outline': Users,
  'stats-chart-outline': ChartColumn,
}

interface GuideSectionCardProps {
  section: GuideSection
  isOpen: boolean
  onToggle: () => void
  /**
   * Keyed by `topic.id`, so ids must be unique among all topics that share this object. Folding
   * the section unmounts its rows, but does not by itself change which topics count as open.
   */
  openTopics: { has: (id: string) => boolean; toggle: (id: string) => void }
  /**
   * Affects only how a topic is presented: an unavailable one is still listed, can be opened and
   * is included in the number beside the title.
   */
  isAvailable: (topic: GuideTopic) => boolean
}

export function GuideSectionCard({ section, isOpen, onToggle, openTopics, isAvailable }: GuideSectionCardProps) {
  const Icon = GUIDE_SECTION_ICONS[section.icon]
  return (
    <section className="overflow-hidden rounded-lg border border-line bg-surface shadow-card">
      <h2>
        <button
          type="button"
          aria-expanded={isOpen}
          className="flex w-full items-center gap-4 p-4 text-left hover:bg-sunken"
          onClick={onToggle}
        >
          <span className="flex size-10 shrink-0 items-center justify-center rounded-md bg-accent-soft text-accent-ink">
            <Icon size={20} aria-hidden />
          </span>
          <span className="min-w-0 flex-1">
            <span className="block text-lg font-semibold">
              {section.title} ({section.topics.length})
            </span>
            <span className="block text-muted">{section.summary}</span>
          </span>
          <ChevronDown size={20} aria-hidden className={`shrink-0 text-faint ${isOpen ? 'rotate-180' : ''}`} />
        </button>
      </h2>
      {isOpen && (
        <ul className="divide-y divide-line border-t border-line">
          {section.topics.map(topic => (
            <GuideTopicRow
              key={topic.id}
              topic={topic}
              isAvailable={isAvailable(topic)}
              isOpen={openTopics.has(topic.id)}
              onToggle={() => openTopics.toggle(topic.id)}
            />
          ))}
        </ul>
      )}
    </section>
  )
}
