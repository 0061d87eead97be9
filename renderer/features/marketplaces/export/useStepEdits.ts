import { useState } from 'react'

/**
 * Choices that are kept until they are saved. Once the newly fetched `data` contain a choice, it is dropped: sent again
 * with the next save, it would undo a colleague's later correction.
 */
export function useStepEdits<Edit>(data: unknown, isStored: (edit: Edit) => boolean) {
  const [edits, setEdits] = useState<readonly Edit[]>([])
  const [shownData, setShownData] = useState(data)
  const pending = edits.filter(edit => !isStored(edit))
  if (shownData !== data) {
    setShownData(data)
    setEdits(pending)
  }
  return { edits, pending, setEdits }
}
