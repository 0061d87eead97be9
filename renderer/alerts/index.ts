/** What other folders use of the alarm, the realtime hub and automatic printing. */

export { KITCHEN_ALERTS_KEY } from './centre/decide'
export { hubListInterval } from './centre/feeds'
export { guestOrderGates } from './centre/gates'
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
export { hasPrinterTarget, printerTarget } from './print/choosePrinter'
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
} from './print/localSettings'
export { notifyPrintOutcome, type PrintOutcome } from './print/outcomeToasts'
export { invalidatePrinterCache } from './print/printerList'
export { dismissQrKitchenPrintIssue, reprintQrKitchenTicket } from './qr/claims'
export {
  CANCELLED_ISSUE_TEXT,
  type KitchenPrintIssue,
  kitchenPrintIssueText,
  RETRY_LABEL,
  tableQrKitchenPrintIssuesQuery,
  tellDismissal,
  tellReprintOutcome,
} from './qr/issues'
export { TABLE_QR_HAS_KITCHEN_PRINTER_KEY } from './qr/kitchenPrinterGate'
export {
  AUTO_KITCHEN_WARNING_TEXT,
  canActivateTable,
  canCloseEmptyTable,
  groupByRestoTable,
  isTableOpenStatus,
  minutesAgoText,
  normalizeQrApprovalMode,
  pendingQrOrdersByTable,
  priceChangedNotice,
  QR_APPROVAL_ERROR_TEXTS,
  QR_ORDER_APPROVAL_MODE_OPTIONS,
  QR_REJECT_QUICK_REASONS,
  QR_REJECT_REASON_MAX,
  qrApprovalState,
} from './qr/pending'
export {
  clampAlarmRingSeconds,
  DEFAULT_ALARM_RING_SECONDS,
  MAX_ALARM_RING_SECONDS,
  MIN_ALARM_RING_SECONDS,
} from './sound/alarmState'
export { playAlertBeep } from './sound/player'
export {
  notifyStationPrintChange,
  recordLocalPrintSuccess,
  type StationPrintMode,
  setStationPrintMode,
} from './station/mode'
export { useStationPrintStatus } from './station/useStationPrintStatus'
