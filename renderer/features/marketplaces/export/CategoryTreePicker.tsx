/*
 * Lets the user pick one marketplace category, either by browsing a collapsible tree or by typing
 * part of its path. While the search box holds text, a flat list from findLeaves replaces the
 * tree; clearing the box brings the tree back. Both ways end in onPick with an id, a name and a
 * full path. The search text and the ids of the opened nodes live in the outer component, so the
 * tree returns from a search with the same nodes open.
 */
import { ChevronDown, ChevronRight } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { MarketplaceCategoryNode } from '@/services/api/marketplaceExport'
import { IconButton } from '@/ui/Button'
import { TextInput } from '@/ui/TextInput'
import { toggleChoice } from '@/utils/lists'
import { type CategoryLeaf, findLeaves, leavesOf } from './categoryTree'

type Choice = Pick<CategoryLeaf, 'id' | 'name' | 'path'>

interface CategoryTreePickerProps {
  nodes: readonly MarketplaceCategoryNode[]
  onPick: (choice: Choice) => void
}

/** Chooses a category that takes products, by its name or from the tree. */
export function CategoryTreePicker({ nodes, onPick }: CategoryTreePickerProps) {
  const [search, setSearch] = useState('')
  const [open, setOpen] = useState<readonly number[]>([])
  // Walking the tree and normalizing the paths depends on the nodes alone, so typing a letter only
  // filters the ready list.
  const leaves = useMemo(() => leavesOf(nodes), [nodes])
  return (
    <div className="space-y-2">
      <TextInput
        aria-label="Kategori ara"
        placeholder="Kategori ara (yalnız son seviye seçilebilir)…"
        value={search}
        onChange={event => setSearch(event.target.value)}
      />
      <div className="max-h-72 overflow-y-auto rounded-md border border-line bg-surface p-1">
        {search.trim() ? (
          <FoundLeaves found={findLeaves(leaves, search)} onPick={onPick} />
        ) : (
          <Branch nodes={nodes} above="" open={open} onToggle={id => setOpen(toggleChoice(open, id))} onPick={onPick} />
        )}
      </div>
    </div>
  )
}

const ENTRY = 'min-h-8 rounded-sm px-2 py-1 text-left hover:bg-sunken'

function FoundLeaves({ found, onPick }: { found: readonly CategoryLeaf[]; onPick: (choice: Choice) => void }) {
  if (found.length === 0) return <p className="p-4 text-center text-muted">Eşleşme yok.</p>
  return found.map(leaf => (
    <button key={leaf.path + leaf.id} type="button" className={`${ENTRY} block w-full`} onClick={() => onPick(leaf)}>
      {leaf.name}
      <span className="block text-faint text-xs">{leaf.path}</span>
    </button>
  ))
}

interface BranchProps extends CategoryTreePickerProps {
  /** The path of the parent, with the separator behind it. */
  above: string
  open: readonly number[]
  onToggle: (id: number) => void
}

/**
 * Draws one level and calls itself for an open node's children, passing the path down: under
 * "Kozmetik > " the node "Krem" gets "Kozmetik > Krem", the same text that leavesOf builds for the
 * search. A leaf with children has two controls, as its arrow opens it while its name picks it;
 * the name of any other node just toggles it.
 */
const Branch = ({ nodes, above, open, onToggle, onPick }: BranchProps) => (
  <ul className={above && 'ml-6'}>
    {nodes.map(({ id, name, isLeaf, children }) => {
      const isOpen = open.includes(id)
      const path = above + name
      return (
        <li key={id}>
          <div className="flex items-center">
            {children?.length ? (
              <IconButton
                icon={isOpen ? ChevronDown : ChevronRight}
                label={`${name}: ${isOpen ? 'kapat' : 'aç'}`}
                aria-expanded={isOpen}
                onClick={() => onToggle(id)}
              />
            ) : (
              <span className="w-8" />
            )}
            <button
              type="button"
              className={`${ENTRY} ${isLeaf ? 'text-accent-ink' : 'font-medium'}`}
              onClick={() => (isLeaf ? onPick({ id, name, path }) : onToggle(id))}
            >
              {name}
            </button>
          </div>
          {isOpen && children && (
            <Branch nodes={children} above={`${path} > `} open={open} onToggle={onToggle} onPick={onPick} />
          )}
        </li>
      )
    })}
  </ul>
)
