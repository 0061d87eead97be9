import './ui/tokens.css'
import { focusManager, QueryClientProvider } from '@tanstack/react-query'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { HashRouter } from 'react-router'
import { AppRoutes, readFirstScreen } from '@/shell/app/AppRoutes'
import { LeaveGuard } from '@/shell/tabs/LeaveGuard'
import { startWindowVisibilityBridge } from './services/desktopAttention'
import { showPendingSessionNotice } from './services/http/sessionEnd'
import { readKeptStores } from './services/offline/keptStores'
import { startOfflineEngine } from './services/offline/sync'
import { createQueryClient, followWork, registerQueryClient } from './services/queryCache'
import { lazyComponents } from './ui/lazyComponent'
import { PageErrorBoundary } from './ui/PageErrorBoundary'
import { installScanGuard } from './ui/scans'
import { Toasts } from './ui/Toasts'
import { askBeforeUnload, pagePlace } from './ui/unsavedChanges'
import { APP_TITLE } from './utils/build'
import { installFieldFaultGuard } from './utils/fieldFaults'
import { installNativeDialogFocusFix } from './utils/nativeDialogs'
import { installNumberInputSeparatorFix } from './utils/numberInputSeparator'
import { pathnameOf } from './utils/paths'
import { installPressGuard } from './utils/pressGuard'

document.title = APP_TITLE

const queryClient = createQueryClient()
registerQueryClient(queryClient)
startWindowVisibilityBridge(focusManager)
followWork()
installNativeDialogFocusFix()
installNumberInputSeparatorFix()
askBeforeUnload()
installFieldFaultGuard()
installPressGuard()
installScanGuard()

function renderApp() {
  const root = document.getElementById('root')
  if (!root) throw new Error('The page has no root element')
  createRoot(root).render(
    <StrictMode>
      <PageErrorBoundary label="root">
        <QueryClientProvider client={queryClient}>
          <HashRouter useTransitions={false}>
            <LeaveGuard place={pagePlace} hasHistory>
              <AppRoutes />
            </LeaveGuard>
            <Toasts />
          </HashRouter>
        </QueryClientProvider>
      </PageErrorBoundary>
    </StrictMode>,
  )
  showPendingSessionNotice()
  startOfflineEngine()
}

/** Loads the code of all other screens while the program is idle, so that each opens without a delay. */
async function loadEveryScreen() {
  for (const part of lazyComponents) {
    do {
      await new Promise(resolve => requestIdleCallback(resolve))
    } while (queryClient.isFetching() > 0)
    await part.preload().catch(() => {})
  }
}

// No top-level `await`: chunks that import from this file's chunk would wait for it to finish, and it waits for them.
Promise.all([readFirstScreen(pathnameOf(location.hash.slice(1))), readKeptStores()])
  .then(renderApp)
  .then(loadEveryScreen)
