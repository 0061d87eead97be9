interface PlatformNoticeProps {
  title: string
  text?: string | null
}

/** Shown in place of a platform's menu that isn't there. */
export const PlatformNotice = ({ title, text }: PlatformNoticeProps) => (
  <div className="rounded-md bg-amber-soft px-4 py-6 text-center text-amber-ink">
    <p className="font-semibold">{title}</p>
    {text && <p className="mt-1 text-sm">{text}</p>}
  </div>
)
