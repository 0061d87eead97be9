/*
 * Lets the user enter the print agent's address and token, saves both and shows whether the agent
 * answered. The fields start from the locally stored values, and one submit both stores them and
 * tests the connection. The test result then decides on the badge and on the warning about a
 * missing token.
 */
import { CircleCheck, CircleX } from 'lucide-react'
import { useState } from 'react'
import { getPrintAgentToken, getPrintAgentUrl } from '@/print/localSettings'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { TextInput } from '@/ui/TextInput'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { type AgentState, savePrintAgentConnection } from './printAgentConnection'

/** Address and token of the print agent, a program that prints for this computer. */
export function PrintAgentCard() {
  // The initial values are read from the local settings once, on the first render. Nothing stored
  // gives an empty field, which keeps the input controlled.
  const [address, setAddress] = useState(() => getPrintAgentUrl() ?? '')
  const [token, setToken] = useState(() => getPrintAgentToken() ?? '')
  // Changes only when a test ends, so the badge keeps the earlier result while the fields are
  // edited. The token warning also checks the current field and disappears as soon as a token is
  // typed.
  const [agent, setAgent] = useState<AgentState>('untested')
  const { busy, run } = useSingleFlight()
  const save = async () => {
    // Not awaited yet, so that the address can be read back while the test is still running.
    const test = savePrintAgentConnection(address, token)
    // Shows the address as it was saved. After the test, this could overwrite a correction typed since.
    setAddress(getPrintAgentUrl() ?? '')
    setAgent(await test)
  }
  return (
    <form
      className="flex flex-col gap-3 rounded-lg border border-line bg-surface p-5"
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault()
        run(save)
      }}
    >
      <h2 className="font-semibold text-lg">Print Agent Baglantisi</h2>
      <p className="text-muted">
        Restoran bilgisayarinda calisan print agent adresi. Tum cihazlardan yaziciya erisim saglar.
      </p>
      <FormField label="Agent Adresi">
        <TextInput
          placeholder="http://192.168.1.100:9632"
          value={address}
          onChange={event => setAddress(event.target.value)}
        />
      </FormField>
      <FormField label="Agent Token">
        <TextInput
          type="password"
          autoComplete="off"
          placeholder="Agent Token (opsiyonel)"
          value={token}
          onChange={event => setToken(event.target.value)}
        />
      </FormField>
      <div className="flex items-center gap-3">
        <Button type="submit" look="secondary" busy={busy && 'Kaydet & Test'}>
          Kaydet & Test
        </Button>
        <AgentBadge agent={agent} />
      </div>
      {agent === 'connectedWithToken' && !token.trim() && (
        <Notice tone="amber" role="alert">
          Bu agent token istiyor (KRVT_AGENT_TOKEN tanimli). Agent'i baslatirken kullandiginiz token'i "Agent Token"
          alanina girip tekrar kaydedin; aksi halde tum yazdirma istekleri reddedilir.
        </Notice>
      )}
    </form>
  )
}

function AgentBadge({ agent }: { agent: AgentState }) {
  if (agent === 'untested') return null
  // Also true for an agent that demands a token, so "Bagli" can appear together with the warning
  // that printing will be refused.
  const isConnected = agent !== 'unreachable'
  const Icon = isConnected ? CircleCheck : CircleX
  return (
    <span role="status" className={`inline-flex items-center gap-1 ${isConnected ? 'text-green-ink' : 'text-red-ink'}`}>
      <Icon size={16} aria-hidden />
      {isConnected ? 'Bagli' : 'Baglanti yok'}
    </span>
  )
}
