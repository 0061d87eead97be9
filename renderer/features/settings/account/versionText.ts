import type { BuildInfo } from '@/utils/build'
import { formatTime } from '@/utils/dates'

/** The first seven characters, by which a revision is usually named. Empty if `commit` is no hash. */
const shortCommitHash = (commit: string) => /^[0-9a-f]{7,64}$/.exec(commit.trim().toLowerCase())?.[0].slice(0, 7) ?? ''

/** In Turkish time on every computer. */
export const formatBuildDate = (text: string) =>
  /^\d{4}-\d\d-\d\d/.test(text.trim())
    ? formatTime(text.trim(), 'dd.MM.yyyy HH:mm', { zone: 'turkey', missing: '' })
    : ''

const withoutGaps = (texts: readonly string[], separator: string) => texts.filter(Boolean).join(separator)

/** "Sürüm 1.4.2 · 0a1b2c3 · 05.03.2026 14:30". */
export const formatVersionLine = (version: string, { commit, commitDate }: BuildInfo) =>
  withoutGaps(
    [version && `Sürüm ${version}`, shortCommitHash(commit) || 'commit bilinmiyor', formatBuildDate(commitDate)],
    ' · ',
  )

/** The text that the user copies and sends to support. */
export function formatVersionClipboardText(version: string, build: BuildInfo) {
  const buildDate = formatBuildDate(build.buildTime)
  return withoutGaps(
    [
      formatVersionLine(version, build),
      shortCommitHash(build.commit) && `Commit: ${build.commit.trim().toLowerCase()}`,
      buildDate && `Derleme: ${buildDate}`,
    ],
    '\n',
  )
}
