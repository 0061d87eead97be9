/** What other folders use of the alarm, the realtime hub and automatic printing. */

export { useCourierKitchenPrintSetting } from './centre/useAlertSettings'
export {
  isMenuChatPanelMounted,
  isMenuChatThreadVisible,
  onOpenMenuChatThreadRequest,
  registerMenuChatPanel,
  requestOpenMenuChatThread,
  setVisibleMenuChatThread,
} from './chat/panels'
export { MENU_CHAT_GUEST_NAME } from './chat/tellOfChat'
export {
  acquireRealtimeConnection,
  getRealtimeState,
  subscribeMarketplaceOrderReceived,
  subscribeOutreachChat,
  subscribeRealtimeState,
  subscribeRestoAlert,
  subscribeWhatsAppMessageReceived,
} from './hub/connection'
export { isMenuChatAlert } from './hub/payloads'
export { acquireWhatsAppGroup } from './hub/whatsAppGroup'
export {
  autoPrintCashierReceipt,
  autoPrintKitchenOrder,
  autoPrintReceipt,
  printCourierKitchenTicket,
} from './print/jobs'
export { notifyPrintOutcome, type PrintOutcome } from './print/outcome-toasts'
export {
  clampAlarmRingSeconds,
  DEFAULT_ALARM_RING_SECONDS,
  MAX_ALARM_RING_SECONDS,
  MIN_ALARM_RING_SECONDS,
} from './sound/alarm-state'
export { playAlertBeep } from './sound/player'
