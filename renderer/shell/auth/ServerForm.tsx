/*
 * Edits a copy of the saved connection settings, probes the address on request and stores it on
 * saving. The fields report partial changes to `change`, which replaces the `edited` object; the
 * address, the warnings and the visibility of a test result are derived from that object on each
 * render. Testing and saving both have to pass `isUsable` first. The parent hears of the settings
 * only after they have been stored.
 */
import { PlugZap, Save, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  buildApiBaseUrl,
  type ConnectionSettings,
  saveConnectionSettings,
  validateConnectionSettings,
} from '@/services/connection'
import { connectionWarnings, type HealthProbeResult, probeServerHealth } from '@/services/serverCheck'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { APP_TITLE } from '@/utils/build'

/**
 * `as const` keeps 'cloud' and 'local' as literal types, which `onChoose` requires.
 */
const MODES = [
  { mode: 'cloud', title: 'Bulut (Cloud)', description: `Varsayılan ${APP_TITLE} sunucusu (internet)` },
  { mode: 'local', title: 'Yerel (Local / LAN)', description: 'Kendi ağınızdaki sunucu (host:port)' },
] as const

const SCHEMES = [
  { value: 'http', label: 'http' },
  { value: 'https', label: 'https' },
]

interface ServerFormProps {
  /**
   * Read only as the initial state: a later change of this prop does not reset a form that is
   * already mounted.
   */
  saved: ConnectionSettings
  onSaved: (settings: ConnectionSettings) => void
}

/** Chooses the server, tries it out and saves it. */
export function ServerForm({ saved, onSaved }: ServerFormProps) {
  const [edited, setEdited] = useState(saved)
  const [isRiskAccepted, setRiskAccepted] = useState(false)
  // The result is stored with the very object that was probed, and the two are compared by
  // identity. Typing "kasa2" and then going back to "kasa" makes new objects, so the result for
  // the first "kasa" stays hidden until the next test.
  const [tested, setTested] = useState<{ settings: ConnectionSettings; result: HealthProbeResult }>()
  /** An answer that comes after a change belongs to the former address. */
  const result = tested?.settings === edited && tested.result
  const { busy: isTesting, run } = useSingleFlight()
  const warnings = connectionWarnings(edited)
  // Warnings without `requiresAck` are only displayed; one that has it blocks saving until the box
  // is ticked.
  const isRisky = warnings.some(warning => warning.requiresAck)

  // Call it once per event with all changed fields, since it merges into the `edited` of the
  // current render. A part with a `port` key, even { port: 0 }, keeps the accepted risk, while {
  // host: 'kasa2' } or a new scheme or mode withdraws it.
  const change = (part: Partial<ConnectionSettings>) => {
    setEdited({ ...edited, ...part })
    // The risk was accepted for one server, not for the next.
    if (part.port === undefined) setRiskAccepted(false)
  }
  // Runs on a press and not while typing, so a half-typed address raises no error toast.
  const isUsable = () => {
    const problem = validateConnectionSettings(edited)
    if (problem) toast.error(problem)
    return !problem
  }
  const test = async () => {
    // Without this the former result would stay visible during a second test of the same settings,
    // because `edited` is still the same object.
    setTested(undefined)
    const answer = await probeServerHealth(edited)
    // After the wait, `edited` is still the object from the render in which the button was
    // pressed, so the answer is filed under the address that was really probed.
    setTested({ settings: edited, result: answer })
    if (answer.ok) toast.success(`Bağlantı başarılı (${answer.latencyMs} ms)`)
    else toast.error(answer.error)
  }
  // The accepted risk is enforced by the disabled button and not in here, so any other caller
  // would have to check it first.
  const save = () => {
    if (!isUsable()) return
    saveConnectionSettings(edited)
    onSaved(edited)
    setTested(undefined)
    toast.success('Ağ ayarları kaydedildi. Yeni adres tüm isteklerde kullanılacak.')
  }
  return (
    <section className="grid gap-5">
      <ModeChoice mode={edited.mode} onChoose={mode => change({ mode })} />
      {edited.mode === 'local' && <LocalServerFields settings={edited} onChange={change} />}
      <div>
        <h3 className="text-muted text-sm">Oluşturulacak adres</h3>
        <p className="mt-1 font-medium wrap-anywhere">{buildApiBaseUrl(edited)}</p>
        {result && <TestResult result={result} />}
      </div>
      {warnings.map(({ message }) => (
        <Notice key={message} tone="amber" className="flex gap-2">
          <TriangleAlert size={18} aria-hidden className="mt-0.5 shrink-0" /> {message}
        </Notice>
      ))}
      {isRisky && (
        <Checkbox checked={isRiskAccepted} onChange={event => setRiskAccepted(event.target.checked)}>
          Riski anladım. Oturum anahtarının şifrelenmemiş (http) gönderileceğini kabul ediyorum ve yalnızca güvendiğim
          yerel ağda kullanacağım.
        </Checkbox>
      )}
      <div className="flex flex-wrap gap-3">
        <Button
          look="secondary"
          icon={PlugZap}
          busy={isTesting && 'Bağlantıyı Test Et'}
          onClick={() => isUsable() && run(test)}
        >
          Bağlantıyı Test Et
        </Button>
        <Button icon={Save} disabled={isRisky && !isRiskAccepted} onClick={save}>
          Kaydet
        </Button>
      </div>
    </section>
  )
}

interface ModeChoiceProps {
  mode: ConnectionSettings['mode']
  onChoose: (mode: ConnectionSettings['mode']) => void
}

/**
 * Choosing a mode changes nothing but `mode`: host and port survive a switch to the cloud and
 * back.
 */
const ModeChoice = ({ mode: chosen, onChoose }: ModeChoiceProps) => (
  <fieldset className="grid gap-3 cw-sm:grid-cols-2">
    <legend className="mb-3 font-semibold text-lg">Sunucu Modu</legend>
    {MODES.map(({ mode, title, description }) => (
      <label
        key={mode}
        className={`flex cursor-pointer items-start gap-3 rounded-md border px-4 py-3 ${mode === chosen ? 'border-accent bg-accent-soft' : 'border-line-strong'}`}
      >
        <input
          type="radio"
          name="server-mode"
          className="mt-1 accent-accent"
          checked={mode === chosen}
          onChange={() => onChoose(mode)}
        />
        <span>
          <span className="block font-medium">{title}</span>
          <span className="text-muted text-sm">{description}</span>
        </span>
      </label>
    ))}
  </fieldset>
)

interface LocalServerFieldsProps {
  settings: ConnectionSettings
  onChange: (part: Partial<ConnectionSettings>) => void
}

/**
 * Port 0 stands for an empty field: clearing the input gives Number('') = 0, which is displayed as
 * '' again, while '5000' becomes 5000. The `max` does not stop typing, so 70000 is passed on as it
 * is. The scheme comparison narrows the plain string of the event to the two permitted values.
 */
const LocalServerFields = ({ settings: { scheme, host, port }, onChange }: LocalServerFieldsProps) => (
  <div className="grid gap-4 cw-sm:grid-cols-[7rem_1fr_8rem]">
    <FormField label="Şema">
      <SelectInput
        options={SCHEMES}
        value={scheme}
        onChange={event => onChange({ scheme: event.target.value === 'https' ? 'https' : 'http' })}
      />
    </FormField>
    <FormField label="Sunucu Adresi (IP / Host)">
      <TextInput
        placeholder="örn. 192.168.1.50"
        spellCheck={false}
        value={host}
        onChange={event => onChange({ host: event.target.value })}
      />
    </FormField>
    <FormField label="Port">
      <TextInput
        type="number"
        min={1}
        max={65535}
        placeholder="5000"
        value={port || ''}
        onChange={event => onChange({ port: Number(event.target.value) || 0 })}
      />
    </FormField>
  </div>
)

/**
 * The time is shown for failures too, so that a slow failure can be told from an immediate one.
 */
const TestResult = ({ result }: { result: HealthProbeResult }) => (
  <p role="status" className={`mt-2 ${result.ok ? 'text-green-ink' : 'text-red-ink'}`}>
    {result.ok ? `Bağlantı başarılı — ${result.latencyMs} ms` : `${result.error} (${result.latencyMs} ms)`}
  </p>
)
