/*
 * Gives system administrators a summary of outreach chats: active ones, active ones nobody has
 * joined, and ones with unread messages, the last counted whether or not the chat is active.
 */
import { feature, get } from '../../feature'
import { table } from '../../tables'

/** Live chats with visitors who came through an outreach link. */
const outreachChats = table({ isActive: true, isJoined: false, hasUnread: false })

feature({
  for: ['SystemAdmin'],
  routes: get('/admin/outreach-chat/summary', ({ service }) => {
    const active = outreachChats(service).all.filter(chat => chat.isActive)
    return {
      activeCount: active.length,
      waitingCount: active.filter(chat => !chat.isJoined).length,
      unreadSessionCount: outreachChats(service).all.filter(chat => chat.hasUnread).length,
    }
  }),
})
