import { useState } from 'react'
import { notificationsApi, type SmsSendRequest } from '@/services/api/notifications'
import { createTryStore } from '@/ui/tries'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * One SMS for the tab and the dialog: begun in one, it can be ended in the other, and sent again after a lost answer it
 * goes out once wherever that happens.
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
