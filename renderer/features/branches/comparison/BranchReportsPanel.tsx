export const BranchReportsPanel = () => null
