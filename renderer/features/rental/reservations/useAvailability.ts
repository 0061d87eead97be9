import { useState } from 'react'
import toast from 'react-hot-toast'
import { type AvailabilityQuestion, type AvailabilityResult, rentalReservationsApi } from '@/services/api/rentacar'
import { useWrite } from '@/ui/useWrite'

/** Asks the server whether a vehicle is available. The result counts only for exactly this question. */
export function useAvailability(question: AvailabilityQuestion) {
  const asked = JSON.stringify(question)
  const [answer, setAnswer] = useState<{ asked: string; result?: AvailabilityResult }>({ asked })
  // Any change discards the result, even if it is undone later: the vehicle may have been taken meanwhile.
  if (answer.asked !== asked) setAnswer({ asked })
  const check = useWrite({
    send: (about: AvailabilityQuestion) => rentalReservationsApi.checkAvailability(about),
    changes: [],
    failed: 'Uygunluk kontrolü başarısız',
    showsFailure: true,
    onDone(result, about) {
      // The choice was changed while the server was looking.
      if (JSON.stringify(about) !== asked) return
      setAnswer({ asked, result })
      if (result.isAvailable) toast.success('Seçilen tarihler için uygun.')
      else toast.error('Seçilen tarihlerde uygun araç yok.')
    },
  })
  return {
    result: answer.result,
    isChecking: check.isPending,
    failure: check.failure,
    check: () => check.run(question),
    /** For a refused reservation: another customer may have taken the vehicle. */
    forget: () => setAnswer({ asked }),
  }
}
