/** Problems that don't stop the scan. */
export const Warnings = ({ texts }: { texts: readonly string[] }) =>
  texts.length > 0 && (
    <ul role="status" className="space-y-1 rounded-md bg-amber-soft px-4 py-3 text-amber-ink text-sm">
      {texts.map(text => (
        <li key={text}>{text}</li>
      ))}
    </ul>
  )
