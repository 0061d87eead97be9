interface MappingStateProps {
  /** Name of the marketplace's brand or category. Empty if none is mapped. */
  label: string | null | undefined
  /** True if the mapping isn't saved yet. */
  isEdit: boolean
}

export function MappingState({ label, isEdit }: MappingStateProps) {
  const tone = !label ? 'text-amber-ink' : isEdit ? 'text-blue-ink' : 'text-green-ink'
  return (
    <span title={label ?? undefined} className={`min-w-0 flex-1 truncate ${tone}`}>
      {label ? `${isEdit ? '✎ ' : ''}${label}` : 'eşli değil'}
    </span>
  )
}
