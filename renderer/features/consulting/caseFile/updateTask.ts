import { type CaseTask, type CaseTaskInput, caseTasksApi, consultingCasesApi } from '@/services/api/consulting'

const taskInput = ({ title, description, status, priority, assignedStaffId, dueDate }: CaseTask): CaseTaskInput => ({
  title,
  description: description || null,
  status,
  priority,
  assignedStaffId: assignedStaffId || null,
  dueDate: dueDate || null,
})

/** The server takes a task whole: fields that weren't changed here are sent with their current values. */
export async function updateTask(caseId: string, shown: CaseTask, changes: Partial<CaseTaskInput>) {
  const { tasks } = await consultingCasesApi.getById(caseId)
  const current = tasks.find(({ id }) => id === shown.id) ?? shown
  await caseTasksApi.update(shown.id, { ...taskInput(current), ...changes })
}
