/** What has to be known before a decision; nothing without a text. */
export const Warning = ({ text }: { text?: string }) =>
  text && <p className="mt-3 whitespace-pre-line rounded-md bg-amber-soft px-4 py-2 text-amber-ink">{text}</p>
