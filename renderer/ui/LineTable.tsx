import type { ReactNode } from 'react'
import { enterMovesOn } from './enterMovesOn'

interface LineTableProps {
  label: string
  headers: readonly string[]
  /** The index of the first column of figures. Its header and the following ones are right-aligned. */
  figuresFrom?: number
  /** One `tbody`, or one for each line. */
  children: ReactNode
}

/** For typing the lines of a document. Records are shown in a `DataTable`. */
export const LineTable = ({ label, headers, figuresFrom = headers.length, children }: LineTableProps) => (
  // In a spreadsheet Enter ends a cell: a user who is used to that must not send a half-typed document.
  // biome-ignore lint/a11y/noStaticElementInteractions: nothing can be pressed here, a key only ends here
  <div className="overflow-x-auto" onKeyDown={enterMovesOn}>
    <table aria-label={label} className="w-full text-left">
      <thead className="text-faint text-sm">
        <tr>
          {headers.map((header, column) => (
            <th
              key={header}
              scope="col"
              className={`pr-2 pb-1 font-normal ${column < figuresFrom ? '' : 'text-right'}`}
            >
              {header}
            </th>
          ))}
        </tr>
      </thead>
      {children}
    </table>
  </div>
)
