/*
 * Loads the reseller's mail account and lets it be edited and saved as a whole. `EmailSection`
 * runs the query and renders `EmailForm` with the loaded record; `useWorkingCopy` then holds the
 * edited values beside it. `mailFormOf` and `mailRequest` convert at either end. The stored
 * password doesn't enter the form: the user learns only whether there is one, from `hasPassword`.
 */
import { useQuery } from '@tanstack/react-query'
import type { SyntheticEvent } from 'react'
import { type ResellerEmailConfig, resellerEmailQuery, resellerPanelApi } from '@/services/api/resellerPanel'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { PasswordInput } from '@/ui/PasswordInput'
import { LastTest } from '@/ui/ProviderTest'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { mailFormOf, mailRequest, USUAL_PORT } from './mailForm'

/**
 * The hook may be called inside the JSX because that expression runs on each render, without a
 * condition around it.
 */
export const EmailSection = () => (
  <Panel title="E-posta (SMTP) Konfigürasyonu">
    <QueryView query={useQuery(resellerEmailQuery())} errorText="E-posta ayarları yüklenirken hata oluştu.">
      {stored => <EmailForm stored={stored} />}
    </QueryView>
  </Panel>
)

/**
 * The keys that hold plain strings, as `field` writes the input's text straight into the values.
 * The port is a number and the two switches are booleans, so they have their own controls, and so
 * does the password.
 */
type TextName = 'smtpHost' | 'smtpUsername' | 'fromEmail' | 'fromName'

function EmailForm({ stored }: { stored: ResellerEmailConfig }) {
  const { values, change, save, isSaving } = useWorkingCopy({
    stored,
    query: resellerEmailQuery(),
    valuesOf: mailFormOf,
    areOneUnit: true,
    // A password left empty becomes the mask in `mailRequest`, so a save that only changes the
    // port doesn't send an empty password.
    send: form => resellerPanelApi.updateEmailConfig(mailRequest(form)),
    // Lays the saved values over the current record. The password is split off first so that the
    // typed text isn't copied into that record; only its presence is noted. With `hasPassword`
    // false, typing "abc" makes it true, while an empty input leaves the flag as it was.
    savedAs: (now, { smtpPassword, ...saved }) => ({
      ...now,
      ...saved,
      hasPassword: now.hasPassword || smtpPassword !== '',
    }),
    changes: ['settings'],
    done: 'E-posta ayarları kaydedildi',
    failed: 'E-posta ayarları kaydedilirken hata oluştu',
  })
  const submit = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault()
    save()
  }
  // Reading and writing go by the same key, so the input for `fromName` shows `values.fromName`
  // and reports a change of that key alone.
  const field = (name: TextName, label: string, placeholder = '', type = 'text') => (
    <FormField label={label}>
      <TextInput
        type={type}
        autoComplete="off"
        placeholder={placeholder}
        value={values[name]}
        onChange={event => change({ [name]: event.target.value })}
      />
    </FormField>
  )
  // The disabled fieldset locks the inputs during a save, so nothing can be typed that the running
  // request doesn't contain. The submit button stands outside it and shows its own busy state. The
  // password hint reads `stored`, as `hasPassword` isn't among the form's values.
  return (
    <form noValidate className="space-y-4" onSubmit={submit}>
      <fieldset disabled={isSaving} className="space-y-4">
        <div className="flex flex-wrap gap-6">
          <Checkbox checked={values.isEnabled} onChange={event => change({ isEnabled: event.target.checked })}>
            E-posta Gönderimi Aktif
          </Checkbox>
          <Checkbox checked={values.useSsl} onChange={event => change({ useSsl: event.target.checked })}>
            SSL Kullan
          </Checkbox>
        </div>
        <div className="grid grid-cols-2 items-start gap-4">
          {field('smtpHost', 'SMTP Sunucusu', 'smtp.ornekbayi.example')}
          <FormField label="SMTP Port">
            <WholeNumberInput
              grouping={false}
              value={values.smtpPort}
              emptyWhenZero
              whenEmpty={USUAL_PORT}
              onValueChange={smtpPort => change({ smtpPort })}
            />
          </FormField>
          {field('smtpUsername', 'SMTP Kullanıcı Adı')}
          <FormField label="SMTP Şifresi" hint={stored.hasPassword ? '(kayıtlı — değiştirmek için yazın)' : undefined}>
            <PasswordInput
              autoComplete="new-password"
              placeholder=""
              value={values.smtpPassword}
              onChange={event => change({ smtpPassword: event.target.value })}
            />
          </FormField>
          {field('fromEmail', 'Gönderici E-posta', 'bildirim@ornekbayi.example', 'email')}
          {field('fromName', 'Gönderici Adı', 'Örnek Bayi')}
        </div>
      </fieldset>
      <LastTest last={stored} />
      <div className="flex justify-end">
        <Button type="submit" busy={isSaving && 'E-posta Ayarlarını Kaydet'}>
          E-posta Ayarlarını Kaydet
        </Button>
      </div>
    </form>
  )
}
