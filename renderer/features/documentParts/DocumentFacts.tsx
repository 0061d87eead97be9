export type Fact = readonly [label: string, value: string | null | undefined]

/** Rows of a `dl` with facts about a document or a party. Facts without a value are left out. */
export const DocumentFacts = ({ facts }: { facts: readonly Fact[] }) =>
  facts
    .filter(([, value]) => value)
    .map(([label, value]) => (
      <div key={label} className="flex gap-2">
        <dt className="text-faint">{label}:</dt>
        <dd className="wrap-anywhere">{value}</dd>
      </div>
    ))
