import { ipcMain } from 'electron'
import { type SenderTest, serveOperations } from '../serveOperations'
import { fiscalHandlers } from './fiscalHandlers'

/** Once, at start-up: gives the page its only road to the fiscal registers. */
export const registerFiscalHandlers = ({ isTrustedSender }: { isTrustedSender: SenderTest }) =>
  serveOperations(ipcMain, fiscalHandlers, isTrustedSender)
