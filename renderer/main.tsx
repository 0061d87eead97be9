import './ui/tokens.css'
import { focusManager, QueryClientProvider } from '@tanstack/react-query'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { Toaster } from 'react-hot-toast'
import { HashRouter } from 'react-router'
import { AppRoutes, loadFirstScreen } from '@/shell/app/AppRoutes'
import { startWindowVisibilityBridge } from './services/desktopAttention'
import { showPendingSessionNotice } from './services/http/sessionEnd'
import { startOfflineEngine } from './services/offline/sync'
import { createQueryClient, registerQueryClient } from './services/queryCache'
import { PageErrorBoundary } from './ui/PageErrorBoundary'
import { APP_TITLE } from './utils/build'
import { installNativeDialogFocusFix } from './utils/nativeDialogs'
import { installNumberInputSeparatorFix } from './utils/numberInputSeparator'
import { pathnameOf } from './utils/paths'

document.title = APP_TITLE

loadFirstScreen(pathnameOf(location.hash.slice(1)))
const queryClient = createQueryClient()
registerQueryClient(queryClient)
startWindowVisibilityBridge(focusManager)
installNativeDialogFocusFix()
installNumberInputSeparatorFix()

const root = document.getElementById('root')
if (!root) throw new Error('The page has no root element')
createRoot(root).render(
  <StrictMode>
    <PageErrorBoundary label="root">
      <QueryClientProvider client={queryClient}>
        <HashRouter>
          <AppRoutes />
          <Toaster
            position="top-right"
            containerStyle={{ top: 'calc(52px + var(--alert-column-height, 0px))' }}
            // A page's buttons stay within reach under a toast.
            toastOptions={{ style: { pointerEvents: 'none' } }}
          />
        </HashRouter>
      </QueryClientProvider>
    </PageErrorBoundary>
  </StrictMode>,
)
showPendingSessionNotice()
startOfflineEngine()
