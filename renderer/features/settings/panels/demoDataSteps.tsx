/*
 * Three dialogs that load sample data, delete it again, or wipe the business's operational data.
 * Their guards grow with the damage: a click, a phrase to type, then the business name with the
 * password. None of them talks to the server: they pass their input to the run function of the
 * save prop, and the same prop gives RecordDialog the state of the write.
 */
import type { ReactNode } from 'react'
import { useAuthStore } from '@/services/session'
import { FormField } from '@/ui/FormField'
import { RecordDialog, type RecordDialogProps } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'

/**
 * Input is what the step collects from the user: nothing, the typed phrase, or a name with a
 * password.
 */
interface StepProps<Input> {
  /**
   * One object with two jobs: RecordDialog follows the write through it, and the step starts the
   * write with run. NonNullable is needed because the dialog itself can do without a save.
   */
  save: NonNullable<RecordDialogProps['save']> & { run: (input: Input) => void }
  onClose: () => void
}

/**
 * Has no fields and therefore no form, so it gives the dialog an onSubmit of its own. The wrapper
 * calls run without arguments, as an Input of void demands.
 */
export const SeedStep = ({ save, onClose }: StepProps<void>) => (
  <RecordDialog
    title="Demo Veri Yükle"
    subtitle="Test / demo amaçlı örnek veri"
    submitLabel="Yükle"
    savingLabel="Yükleniyor..."
    cancelLabel="Vazgeç"
    onSubmit={() => save.run()}
    save={save}
    onClose={onClose}
  >
    <Notice title="Ne yapılacak?" look="bg-indigo-soft text-indigo-ink">
      Tüm modüller için (müşteriler, randevular, ürünler, satışlar, personel vb.) örnek/sahte veri yüklenecek ve işletme{' '}
      <strong>TEST MODUNA</strong> alınacaktır. Bu veriler gerçek değildir ve raporlara dahil olur — test bittikten
      sonra "Test Verilerini Sil" ile temizleyebilirsiniz.
    </Notice>
  </RecordDialog>
)

// With I, not İ: the server compares the phrase letter by letter.
const PURGE_CONFIRM_PHRASE = 'TEST VERILERINI SIL'

/**
 * The button stays disabled until the phrase matches exactly; lower case or a trailing space is
 * enough to keep it so. The field is locked while the write is pending.
 */
export function PurgeStep({ save, onClose }: StepProps<string>) {
  // Passes on the text that the user typed, not the constant.
  const form = useForm({ initialValues: { phrase: '' }, onSubmit: ({ phrase }) => save.run(phrase) })
  return (
    <RecordDialog
      title="Test Verilerini Sil"
      subtitle="Yalnızca test/demo kayıtları silinir"
      submitLabel="Test Verilerini Sil"
      submitLook="warning"
      savingLabel="Siliniyor..."
      cancelLabel="Vazgeç"
      canSubmit={form.values.phrase === PURGE_CONFIRM_PHRASE}
      form={form}
      save={save}
      onClose={onClose}
    >
      <Notice title="Onay gerekli" look="bg-amber-soft text-amber-ink">
        Yüklenen tüm test/demo kayıtları silinecek ve test modu kapanacaktır. Gerçek verileriniz etkilenmez. Devam etmek
        için aşağıya <strong className="font-mono">{PURGE_CONFIRM_PHRASE}</strong> yazın.
      </Notice>
      <FormField label="Onay metni">
        <TextInput
          autoComplete="off"
          placeholder={PURGE_CONFIRM_PHRASE}
          disabled={save.isPending}
          {...form.field('phrase')}
        />
      </FormField>
    </RecordDialog>
  )
}

export function ResetStep({ save, onClose }: StepProps<{ name: string; password: string }>) {
  // Undefined without a tenant and empty for a blank name. In both cases the hint is left out and
  // the placeholder falls back to a general text, which is why that uses || and not ??.
  const businessName = useAuthStore(({ tenant }) => tenant?.name.trim())
  // The form's values have exactly the shape of run's input, so run can be the submit handler
  // itself. Renaming a field here changes what is sent.
  const form = useForm({ initialValues: { name: '', password: '' }, onSubmit: save.run })
  // The name is trimmed for the check but sent as typed. The password isn't trimmed, since spaces
  // may belong to it.
  const { name, password } = form.values
  return (
    <RecordDialog
      title="Tüm Verileri Sıfırla"
      subtitle="Geri alınamaz tehlikeli işlem"
      submitLabel="Tüm Verileri Sıfırla"
      submitLook="danger"
      savingLabel="Sıfırlanıyor..."
      cancelLabel="Vazgeç"
      canSubmit={name.trim() !== '' && password !== ''}
      form={form}
      save={save}
      onClose={onClose}
    >
      <Notice title="Önemli — Geri Alınamaz" look="bg-red-soft text-red-ink">
        İşletmenizin TÜM operasyonel verileri (müşteriler, randevular, ödemeler, ürünler, stok, personel kayıtları vb.)
        kalıcı olarak silinecektir. Bu işlem yalnızca test modundayken yapılabilir.
      </Notice>
      <div className="space-y-4">
        <FormField
          label="İşletme adınızı yazın"
          hint={
            businessName && (
              <>
                Onaylamak için birebir yazın: <strong>{businessName}</strong>
              </>
            )
          }
        >
          <TextInput autoComplete="off" placeholder={businessName || 'İşletme adınız'} {...form.field('name')} />
        </FormField>
        <FormField label="Şifreniz">
          <TextInput
            type="password"
            autoComplete="current-password"
            placeholder="••••••••"
            {...form.field('password')}
          />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/**
 * The look prop carries the background and text colours, so each step can show how serious it is.
 */
const Notice = ({ title, look, children }: { title: string; look: string; children: ReactNode }) => (
  <div className={`mb-4 rounded-md px-4 py-3 ${look}`}>
    <strong className="block">{title}</strong>
    {children}
  </div>
)
