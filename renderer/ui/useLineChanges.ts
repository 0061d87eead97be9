import { useCallback } from 'react'

/**
 * What a form does to its lines. `change` and `remove` stay the same functions as long as `onChange` does: where the rows
 * are `memo`, a key draws one row only.
 */
export function useLineChanges<Line extends { key: number }>(
  onChange: (change: (lines: readonly Line[]) => readonly Line[]) => void,
) {
  return {
    change: useCallback(
      (key: number, changed: Partial<Line>) =>
        onChange(lines => lines.map(line => (line.key === key ? { ...line, ...changed } : line))),
      [onChange],
    ),
    remove: useCallback((key: number) => onChange(lines => lines.filter(line => line.key !== key)), [onChange]),
    add: (line: Line) => onChange(lines => [...lines, line]),
  }
}
