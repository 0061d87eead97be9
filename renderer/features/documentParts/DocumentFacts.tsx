export type Fact = readonly [label: string, value: string | null | undefined]

/** Lines of a `dl` with what is known of a document or a party. What is missing is left out. */
export const DocumentFacts = ({ facts }: { facts: readonly Fact[] }) =>
  facts
    .filter(([, value]) => value)
    .map(([label, value]) => (
      <div key={label} className="flex gap-2">
        <dt className="text-faint">{label}:</dt>
        <dd className="wrap-anywhere">{value}</dd>
      </div>
    ))
