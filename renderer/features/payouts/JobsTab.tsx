/*
 * Lists the background jobs as buttons and runs the chosen one on the server after a confirmation.
 * A press hands the job to `useDecision`, which supplies the question and the sending; the
 * answer's count of affected records then feeds both the success message and the line about the
 * last run. A job's `consequence` text decides how strongly the user is warned.
 */
import { Play } from 'lucide-react'
import { useState } from 'react'
import { marketplaceAdminApi } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { useDecision } from './useDecision'

interface Job {
  /**
   * Sent to the server as the name of the job, so it must match what the server knows. It also
   * identifies the button.
   */
  key: string
  label: string
  /** The warning for a job that moves real money or changes orders. */
  consequence?: string
}

/**
 * Adding a `consequence` does three things at once: the button turns red, the text joins the
 * question, and the question becomes a danger one. Jobs without it are still confirmed, with the
 * milder warning type.
 */
const JOBS: Job[] = [
  { key: 'release', label: 'Serbest bırakma (bekleme süresi dolanlar)' },
  { key: 'fees', label: 'PayTR ücretlerini çek (işlem dökümü)' },
  {
    key: 'transfers',
    label: 'Transferleri çalıştır',
    consequence: "Aktarıma hazır ödemeler için PayTR'ye GERÇEK transfer talimatı gönderilir.",
  },
  { key: 'returned', label: 'Geri dönen ödemeleri kontrol et' },
  { key: 'sweep', label: 'Süresi dolan ödeme bekleyenleri temizle' },
  {
    key: 'refund-sweep',
    label: 'Uzlaştırma taraması (kapanmış siparişlere eksik iade talebi)',
    consequence:
      'Kapanmış (iptal, ret, iade ya da başarısız) siparişlerin iade edilmemiş pazaryeri ödemelerine eksik iade talepleri yazılır. PayTR\'ye çağrı yapılmaz; gerçek iadeleri iade işi yapar. Otomasyon yürürlüğe girmeden kapanan siparişlerin talepleri otomatik iade edilmez, "Yönetici gerekli" durumuna düşer.',
  },
  {
    key: 'refunds',
    label: 'Otomatik iadeleri işle (iade talepleri)',
    consequence:
      "Vadesi gelen iade talepleri için müşteriye PayTR üzerinden GERÇEK iade yapılır. Otomatik iadeler Pazaryeri Ayarları'ndan durdurulmuşsa iş hiçbir şey yapmaz.",
  },
  {
    key: 'timeouts',
    label: 'Onay zaman aşımlarını işle (otomatik iptal + iade)',
    consequence:
      'Süresi içinde kabul edilmemiş ONLINE ÖDENMİŞ restoran / e-ticaret siparişleri İPTAL EDİLİR ve müşteriye iade talebi yazılır (ayarlarda 0 = kapalı).',
  },
]

/**
 * Anything but a number counts as 0, so a missing answer or a text such as "12" reads as no
 * records processed.
 */
const countOf = (affected: unknown) => (typeof affected === 'number' ? affected : 0)

/** Starts jobs by hand that the server otherwise runs on a schedule. */
export function JobsTab() {
  // Holds the job along with its count, because the summary line needs the label after the
  // question has gone. It stays until another job succeeds or the tab unmounts.
  const [last, setLast] = useState<{ job: Job; count: number } | null>(null)
  // One decision serves all the buttons: `isPending` disables every one of them during a run,
  // while `run.asked` picks out the one that shows itself busy.
  const run = useDecision({
    send: ({ key }: Job, { idempotencyKey }) => marketplaceAdminApi.runJob(key, idempotencyKey),
    done: (answer, { label }) => `${label}: ${countOf(answer?.affected)} kayıt işlendi`,
    failed: 'İş çalıştırılamadı.',
    onDone: (answer, job) => setLast({ job, count: countOf(answer?.affected) }),
  })
  return (
    <div className="max-w-240 space-y-4">
      <p className="text-muted text-sm">
        İşler normalde zamanlanmış çalışır (transferler saatlik, otomatik iadeler her dakika). Buradan elle
        başlatabilirsiniz; satır kilitleri bir ödemenin iki kez işlenmesini önler. Acil durdurma anahtarı açıkken
        transfer işi, otomatik iadeler durdurulmuşken iade işi çalışmaz. Aynı iş zaten çalışıyorsa (zamanlanmış ya da
        başka bir yönetici başlatmış) sunucu isteği reddeder; birkaç dakika sonra tekrar deneyin.
      </p>
      <div className="grid gap-3 cw-md:grid-cols-2">
        {JOBS.map(job => (
          <Button
            key={job.key}
            look={job.consequence ? 'danger' : 'secondary'}
            icon={Play}
            disabled={run.isPending}
            busy={run.isPending && run.asked?.key === job.key && job.label}
            className="h-auto whitespace-normal! py-2 text-left justify-start!"
            onClick={() => run.decide(job)}
          >
            {job.label}
          </Button>
        ))}
      </div>
      {last && (
        <p>
          Son çalıştırma: <strong>{last.job.label}</strong> — {last.count} kayıt işlendi.
        </p>
      )}
      {run.question(({ label, consequence }) => ({
        title: 'İşi şimdi çalıştır',
        message: [label, consequence, 'Devam edilsin mi?'].filter(Boolean).join('\n\n'),
        confirmText: 'Çalıştır',
        type: consequence ? 'danger' : 'warning',
      }))}
    </div>
  )
}
