const BOX = 'rounded-lg border border-line bg-surface px-4 py-12 text-center text-muted'

export const ModeDashboardLoading = ({ text = 'Yükleniyor...' }: { text?: string }) => (
  <p role="status" className={BOX}>
    {text}
  </p>
)

/** For a user who may open none of the modules whose data the dashboard shows. */
export const ModeDashboardMessage = ({ text }: { text: string }) => <p className={BOX}>{text}</p>
