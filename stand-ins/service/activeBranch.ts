import { AsyncLocalStorage } from 'node:async_hooks'

/** The branch in which the sender of the request works. */
const branch = new AsyncLocalStorage<string>()

export const inBranch = <Answer>(branchId: string, work: () => Answer) => branch.run(branchId, work)

/** The branch that a new record of money, goods or time belongs to; null where the business has no branches. */
export const activeBranchId = () => branch.getStore() || null
