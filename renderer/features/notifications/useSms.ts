import { useState } from 'react'
import { notificationsApi, type SmsSendRequest } from '@/services/api/notifications'
import { createTryStore } from '@/ui/tries'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * The tab and the dialog share one SMS: its text can be started in one and finished in the other. After a lost answer,
 * a retry from either of them doesn't send it twice.
 */
export function useSms(onSent: () => void) {
  const [draft] = useState(createTryStore)
  const save = useWrite({
    send: (sms: SmsSendRequest, { idempotencyKey }) => notificationsApi.sendSms(sms, idempotencyKey),
    about: draft,
    changes: ['messages'],
    failed: 'SMS gönderilemedi',
    onDone() {
      form.clearSent()
      onSent()
    },
  })
  const form = useForm({ initialValues: { phone: '', message: '' }, onSubmit: save.run })
  return { form, save }
}
export type Sms = ReturnType<typeof useSms>
