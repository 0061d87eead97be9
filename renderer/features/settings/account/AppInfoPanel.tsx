/*
 * Shows which version and build of the program is running, and offers the same facts as text to
 * copy. The build facts are constants of the bundle, while the version comes later from the
 * desktop bridge, so the panel renders at once and fills in the version when it arrives.
 */
import { useEffect, useState } from 'react'
import { CopyIconButton } from '@/ui/CopyIconButton'
import { BUILD_INFO } from '@/utils/build'
import { errorSummary } from '@/utils/errorSummary'
import { formatBuildDate, formatVersionClipboardText, formatVersionLine } from './versionText'

/** Version of the installed program. Empty in a browser, and until the host process has answered. */
function useAppVersion() {
  const [version, setVersion] = useState('')
  useEffect(() => {
    // Belongs to one run of the effect. The cleanup sets it to false, so an answer that arrives
    // after the panel has closed no longer touches the state.
    let isWanted = true
    // The optional chain covers `.then` too: without a bridge, or with one that lacks this method,
    // nothing is called and the version stays empty.
    window.desktopBridge?.getAppVersion?.().then(
      answer => isWanted && setVersion(answer.trim()),
      // Without an answer, the panel still shows everything else.
      () => {},
    )
    return () => {
      isWanted = false
    }
  }, [])
  return version
}

/** The program's version and build, for questions to support. */
export function AppInfoPanel() {
  const version = useAppVersion()
  const isDesktop = window.desktopBridge !== undefined
  const { commit, commitDate, buildTime } = BUILD_INFO
  // Empty if the build time doesn't begin like an ISO date; the line below then leaves out this
  // part with its separator.
  const builtAt = formatBuildDate(buildTime)
  // The keys are the visible labels, and their order here is the order on the screen. An empty
  // version reads '…' on the desktop, where an answer may still come, and 'Web paneli' in a
  // browser, where none will.
  const facts = {
    Versiyon: version || (isDesktop ? '…' : 'Web paneli'),
    Platform: isDesktop ? 'Desktop' : 'Web',
    Ortam: 'Production',
    'Kod Tarihi': formatBuildDate(commitDate) || 'bilinmiyor',
  }
  return (
    <div className="rounded-lg border border-line bg-surface p-4">
      <dl className="grid grid-cols-2 gap-4 cw-sm:grid-cols-4">
        {Object.entries(facts).map(([label, value]) => (
          <div key={label}>
            <dt className="text-faint text-sm">{label}</dt>
            <dd className="select-text font-medium">{value}</dd>
          </div>
        ))}
      </dl>
      <div className="mt-4 flex items-center gap-2 border-line border-t pt-4">
        <div className="min-w-0 wrap-anywhere">
          <p
            className="select-all font-mono"
            title="Bu paketin derlendiği kod (commit) — destek için kopyalayabilirsiniz"
          >
            {formatVersionLine(version, BUILD_INFO)}
          </p>
          <p className="text-faint text-xs">
            Commit {commit}
            {builtAt && ` · Derleme ${builtAt}`}
          </p>
        </div>
        <CopyIconButton
          text={formatVersionClipboardText(version, BUILD_INFO)}
          label="Sürüm bilgisini kopyala"
          onRefused={error => console.error('Sürüm bilgisi kopyalanamadı:', errorSummary(error))}
        />
      </div>
    </div>
  )
}
