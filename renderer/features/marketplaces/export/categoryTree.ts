import type { MarketplaceCategoryNode } from '@/services/api/marketplaceExport'
import { normalizeSearchText } from '@/utils/text'

export interface CategoryLeaf {
  id: number
  name: string
  /** The names from the root down: "Kozmetik > Cilt Bakımı > Krem". */
  path: string
  /** The path as a search compares it. */
  searched: string
}

const SEPARATOR = ' > '
const MOST_FOUND = 50

/** Every category that takes products, in the tree's order. One of them may have children that do too. */
export function leavesOf(nodes: readonly MarketplaceCategoryNode[], above = ''): CategoryLeaf[] {
  const leaves: CategoryLeaf[] = []
  const walk = (level: readonly MarketplaceCategoryNode[], prefix: string) => {
    for (const { id, name, isLeaf, children } of level) {
      const path = prefix + name
      if (isLeaf) leaves.push({ id, name, path, searched: normalizeSearchText(path) })
      if (children) walk(children, path + SEPARATOR)
    }
  }
  walk(nodes, above)
  return leaves
}

/** Finds categories whose path contains the text: a parent's name finds all categories below it. */
export function findLeaves(leaves: readonly CategoryLeaf[], text: string): CategoryLeaf[] {
  const wanted = normalizeSearchText(text)
  const found: CategoryLeaf[] = []
  for (const leaf of leaves) {
    if (found.length === MOST_FOUND) break
    if (leaf.searched.includes(wanted)) found.push(leaf)
  }
  return found
}
