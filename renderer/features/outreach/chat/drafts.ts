import { keptTextDrafts } from '@/ui/textDraft'

/** What an administrator is writing, for each session. */
export const chatDraft = keptTextDrafts({ title: 'Canlı Görüşmeler', page: '/admin/outreach-chat' })
