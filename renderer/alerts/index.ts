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
  onRealtimeConnect,
  subscribeMarketplaceOrderReceived,
  subscribeOutreachChat,
  subscribeRealtimeState,
  subscribeRestoAlert,
  subscribeWhatsAppMessageReceived,
} from './hub/connection'
export { isMenuChatAlert } from './hub/payloads'
export { acquireWhatsAppGroup } from './hub/whatsAppGroup'
export { askPrintAgentHealth, isPrintTimeout, postToPrintAgent, printAgentTarget } from './print/agent'
export { hasPrinterTarget, printerTarget } from './print/choose-printer'
export { productGroupRoutes } from './print/documents'
export {
  autoPrintCashierReceipt,
  autoPrintKitchenOrder,
  autoPrintReceipt,
  printCourierKitchenTicket,
} from './print/jobs'
export {
  getPrintAgentToken,
  getPrintAgentUrl,
  getPrinterDeviceOverride,
  getPrinterForcePageSize,
  getPrinterRawEscpos,
  setPrintAgentToken,
  setPrintAgentUrl,
  setPrinterDeviceOverride,
  setPrinterForcePageSize,
  setPrinterRawEscpos,
} from './print/local-settings'
export { notifyPrintOutcome, type PrintOutcome } from './print/outcome-toasts'
export { invalidatePrinterCache } from './print/printer-list'
export { TABLE_QR_HAS_KITCHEN_PRINTER_KEY } from './qr/kitchen-printer-gate'
export { AUTO_KITCHEN_WARNING_TEXT, normalizeQrApprovalMode, QR_ORDER_APPROVAL_MODE_OPTIONS } from './qr/pending'
export {
  clampAlarmRingSeconds,
  DEFAULT_ALARM_RING_SECONDS,
  MAX_ALARM_RING_SECONDS,
  MIN_ALARM_RING_SECONDS,
} from './sound/alarm-state'
export { playAlertBeep } from './sound/player'
export {
  notifyStationPrintChange,
  recordLocalPrintSuccess,
  type StationPrintMode,
  setStationPrintMode,
} from './station/mode'
export { useStationPrintStatus } from './station/useStationPrintStatus'
