import { ipcMain } from 'electron'
import { type SenderTest, serveOperations } from '../serveOperations'
import { fiscalHandlers } from './fiscalHandlers'

/** Called once, at start-up. The page reaches the fiscal registers only through these handlers. */
export const registerFiscalHandlers = ({ isTrustedSender }: { isTrustedSender: SenderTest }) =>
  serveOperations(ipcMain, fiscalHandlers, isTrustedSender)
