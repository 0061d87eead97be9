import { useCallback } from 'react'

/**
 * Functions that change the lines of a form. `change` and `remove` are stable as long as `onChange` is: if the rows are
 * memoised, a key then renders only one row.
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
