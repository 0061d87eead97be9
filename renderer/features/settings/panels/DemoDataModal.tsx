/*
 * One window shows either the overview or one of three steps, and the step state decides which.
 * Each step gets a write built by useDataChange, which keeps the session's test mode in line with
 * the server's answer and then refetches the data. The writes and the steps get goBack as their
 * onClose, so leaving a step leads to the overview, and the window itself is closed from there.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { demoDataApi, demoDataQuery } from '@/services/api/settings'
import { useAuthStore } from '@/services/session'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { refreshEverything } from '@/ui/refreshEverything'
import { useWrite } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { DemoDataOverview } from './DemoDataOverview'
import { PurgeStep, ResetStep, SeedStep } from './demoDataSteps'

type Step = 'overview' | 'seed' | 'purge' | 'reset'

const ERROR_TEXT = createErrorText({
  RESET_REQUIRES_TEST_MODE: 'Bu işlem yalnızca test modundayken yapılabilir. Gerçek verileriniz korunmaktadır.',
})

/** Creates invented records to try the program with, and deletes them again. */
export function DemoDataModal({ onClose }: { onClose: () => void }) {
  const status = useQuery(demoDataQuery())
  const [step, setStep] = useState<Step>('overview')
  const goBack = () => setStep('overview')
  // All three writes are set up before the early returns below, because React needs the same hooks
  // in the same order on every render, whichever step is shown.
  const seed = useDataChange({
    send: demoDataApi.seed,
    done: 'Demo veriler yüklendi. İşletme artık TEST MODUNDA. Sayfa yenilendiğinde veriler görünür olacaktır.',
    onClose: goBack,
  })
  const purge = useDataChange({
    send: demoDataApi.purgeTest,
    done: 'Test verileri silindi. Sayfa/veriler tazelenecektir.',
    onClose: goBack,
  })
  const reset = useDataChange({
    // Blanks around the name are dropped, but the password goes out exactly as typed, since a
    // blank can belong to it.
    send: ({ name, password }: { name: string; password: string }) => demoDataApi.resetAll(name.trim(), password),
    done: 'Tüm veriler sıfırlandı. Veriler tazeleniyor…',
    onClose: goBack,
  })
  if (step === 'seed') return <SeedStep save={seed} onClose={goBack} />
  if (step === 'purge') return <PurgeStep save={purge} onClose={goBack} />
  if (step === 'reset') return <ResetStep save={reset} onClose={goBack} />
  return (
    <Modal title="Test / Demo Veri Yönetimi" size="2xl" onClose={onClose}>
      <QueryView query={status} errorText="Test/demo veri durumu yüklenemedi.">
        {known => <DemoDataOverview status={known} onChoose={setStep} />}
      </QueryView>
    </Modal>
  )
}

interface DataChange<Input> {
  /**
   * The answer has to tell the mode, because onDone stores it without asking the server again.
   */
  send: (input: Input) => Promise<{ isTestMode: boolean }>
  done: string
  onClose: () => void
}

/** Refetches everything, because all records are replaced. The window's frame shows whether they are invented. */
function useDataChange<Input>(change: DataChange<Input>) {
  const client = useQueryClient()
  return useWrite({
    ...change,
    changes: ['settings'],
    failed: 'İşlem gerçekleştirilemedi.',
    errorText: ERROR_TEXT,
    // The mode is stored before the refetch starts, so the frame needn't wait for the new records.
    onDone({ isTestMode }) {
      useAuthStore.getState().setTestMode(isTestMode)
      refreshEverything(client)
    },
  })
}
