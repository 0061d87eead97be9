import type { ReactNode } from 'react'
import { enterMovesOn } from './enterMovesOn'

interface LineTableProps {
  label: string
  headers: readonly string[]
  /** The first column of figures, which stand at the right as their headers do. */
  figuresFrom?: number
  /** One body, or one for each line. */
  children: ReactNode
}

/** Where the lines of a document are typed. Records to read stand in a `DataTable`. */
export const LineTable = ({ label, headers, figuresFrom = headers.length, children }: LineTableProps) => (
  // In a spreadsheet Enter ends a cell: whoever is used to that must not send a half-typed document.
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
