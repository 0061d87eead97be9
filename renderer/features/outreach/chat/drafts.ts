import { keptTextDrafts } from '@/ui/textDraft'

/** Unsent texts of the administrator, one for each session. */
export const chatDraft = keptTextDrafts({ title: 'Canlı Görüşmeler', page: '/admin/outreach-chat' })
