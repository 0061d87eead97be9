/*
 * Draws one topic of the guide as a row that unfolds into its instructions. `GuideTopicRow` gets
 * its state from the caller and mounts `TopicBody` only while open; the body arranges
 * prerequisites, steps, tips and links into blocks. Availability never hides the instructions, it
 * only adds a badge to the row and a note to the body. Buttons in the body lead to the pages
 * concerned through the router.
 */
import { ArrowRight, ChevronRight, Lightbulb, ListChecks, ListOrdered, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { ToneBadge } from '@/ui/ToneBadge'
import type { GuideLink, GuideTopic } from './content/types'

interface GuideTopicRowProps {
  topic: GuideTopic
  isAvailable: boolean
  isOpen: boolean
  onToggle: () => void
}

/**
 * The intent appears once in either state: cut to two lines below the title while closed, in full
 * at the top of the body while open.
 */
export const GuideTopicRow = ({ topic, isAvailable, isOpen, onToggle }: GuideTopicRowProps) => (
  <li>
    <h3>
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex w-full items-start gap-2 px-4 py-3 text-left hover:bg-sunken"
        onClick={onToggle}
      >
        <ChevronRight size={16} aria-hidden className={`mt-0.5 shrink-0 text-faint ${isOpen ? 'rotate-90' : ''}`} />
        <span className="min-w-0 flex-1">
          <span className="flex flex-wrap items-center gap-2 font-semibold">
            {topic.title}
            {!isAvailable && <ToneBadge tone="amber">Modül kapalı</ToneBadge>}
          </span>
          {!isOpen && <span className="line-clamp-2 text-muted">{topic.intent}</span>}
        </span>
      </button>
    </h3>
    {isOpen && <TopicBody topic={topic} isAvailable={isAvailable} />}
  </li>
)

/**
 * Steps and tips use their own text as React key, prerequisites their label and links their route,
 * so each of these must be unique within its list. A link without a route yields no button, unlike
 * a prerequisite, which remains visible as plain text.
 */
function TopicBody({ topic, isAvailable }: Pick<GuideTopicRowProps, 'topic' | 'isAvailable'>) {
  // The defaults let a topic omit these lists; an omitted or empty list leaves out its whole
  // block, title included. `steps` has no default and must be present.
  const { intent, prerequisites = [], steps, tips = [], links = [] } = topic
  const navigate = useNavigate()
  return (
    <div className="space-y-5 pt-1 pr-4 pb-5 pl-10">
      <p className="text-muted">{intent}</p>
      {!isAvailable && <ClosedModuleNote />}
      {prerequisites.length > 0 && (
        <Block icon={ListChecks} title="Önce bunlar tanımlı olmalı">
          <div className="flex flex-wrap gap-2">
            {prerequisites.map(prerequisite => (
              <Prerequisite key={prerequisite.label} {...prerequisite} />
            ))}
          </div>
        </Block>
      )}
      <Block icon={ListOrdered} title="Adımlar">
        <ol className="space-y-3">
          {steps.map((step, index) => (
            <li key={step} className="flex gap-3">
              <span
                aria-hidden
                className="flex size-6 shrink-0 items-center justify-center rounded-full bg-accent-soft text-xs font-semibold text-accent-ink"
              >
                {index + 1}
              </span>
              <span className="pt-0.5">{step}</span>
            </li>
          ))}
        </ol>
      </Block>
      {tips.length > 0 && (
        <Notice tone="amber">
          <Block icon={Lightbulb} title="İpuçları ve sık yapılan hatalar">
            <ul className="list-disc space-y-1 pl-5">
              {tips.map(tip => (
                <li key={tip}>{tip}</li>
              ))}
            </ul>
          </Block>
        </Notice>
      )}
      {links.length > 0 && (
        <div className="flex flex-wrap gap-2">
          {links.map(
            ({ label, route }) =>
              route && (
                <Button key={route} look="secondary" size="sm" onClick={() => navigate(route)}>
                  {label} sayfasına git
                  <ArrowRight size={16} aria-hidden />
                </Button>
              ),
          )}
        </div>
      )}
    </div>
  )
}

/**
 * The heading is an h4 because it sits below the h3 of the topic row. `icon` is renamed to `Icon`
 * since JSX takes a lowercase tag for an HTML element.
 */
const Block = ({ icon: Icon, title, children }: { icon: LucideIcon; title: string; children: ReactNode }) => (
  <section>
    <h4 className="mb-2 flex items-center gap-2 font-semibold">
      <Icon size={16} aria-hidden />
      {title}
    </h4>
    {children}
  </section>
)

/**
 * `isAvailable` does not tell why a topic is closed, so the text names both causes: the module is
 * switched off, or the account lacks the permission. Staff get an extra remark, as switching the
 * module on is not enough for them.
 */
function ClosedModuleNote() {
  const isStaff = useAuthStore(({ user }) => isStaffUser(user))
  const navigate = useNavigate()
  return (
    <Notice tone="amber">
      Bu konunun modülü işletmenizde kapalı ya da hesabınıza yetki verilmemiş. Açmak için:{' '}
      <button type="button" className="font-semibold underline" onClick={() => navigate('/settings')}>
        {'Sistem Ayarları > Aktif Modüller'}
      </button>
      {isStaff && ' (personel hesabında ayrıca yetki gerekir).'}
    </Notice>
  )
}

/**
 * Shared by both forms of a prerequisite, so that they differ in colour and behaviour but not in
 * shape.
 */
const CHIP = 'inline-flex items-center gap-1 rounded-full px-3 py-1 text-sm'

/**
 * Without a route there is nowhere to go, so the label becomes a grey span instead of a green
 * button, and keyboard users do not stop at it.
 */
function Prerequisite({ label, route }: GuideLink) {
  const navigate = useNavigate()
  if (!route) return <span className={`${CHIP} bg-gray-soft text-gray-ink`}>{label}</span>
  return (
    <button
      type="button"
      className={`${CHIP} bg-green-soft text-green-ink hover:underline`}
      onClick={() => navigate(route)}
    >
      {label}
      <ArrowRight size={14} aria-hidden />
    </button>
  )
}
