/*
 * Offers the call center's agents as a filter whose choice the parent holds. Agents that arrive as
 * inactive can still be chosen and are marked "(pasif)".
 */
import { useQuery } from '@tanstack/react-query'
import { callCenterAgentsQuery } from '@/services/api/callCenter'
import { SelectInput } from '@/ui/SelectInput'

interface AgentSelectProps {
  /** Id of the agent's user. Empty for all agents. */
  value: string
  onValueChange: (userId: string) => void
}

export function AgentSelect({ value, onValueChange }: AgentSelectProps) {
  // The list is empty until it has loaded, so a preset value has no matching option at first.
  const { data: agents = [] } = useQuery(callCenterAgentsQuery(true))
  return (
    <SelectInput
      aria-label="Temsilci"
      placeholder="Tüm temsilciler"
      options={agents.map(({ userId, fullName, isActive }) => ({
        value: userId,
        label: isActive ? fullName : `${fullName} (pasif)`,
      }))}
      value={value}
      onChange={event => onValueChange(event.target.value)}
    />
  )
}
