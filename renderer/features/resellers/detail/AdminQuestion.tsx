import { type ResellerAdminUser, resellersApi } from '@/services/api/resellers'
import { ConfirmWrite } from '@/ui/ConfirmWrite'

const CHANGES = {
  switchOff: {
    title: 'Bayi Admin Kullanıcısını Pasifleştir',
    question: 'kullanıcısı panele giriş yapamayacak ve açık oturumları hemen sonlandırılacak. Emin misiniz?',
    confirmText: 'Pasifleştir',
    type: 'danger',
    done: 'Bayi admin kullanıcısı pasifleştirildi, açık oturumları sonlandırıldı',
    send: (id: string, adminId: string) => resellersApi.setAdminStatus(id, adminId, false),
  },
  switchOn: {
    title: 'Bayi Admin Kullanıcısını Aktifleştir',
    question: 'kullanıcısı yeniden panele giriş yapabilecek. Emin misiniz?',
    confirmText: 'Aktifleştir',
    type: 'info',
    done: 'Bayi admin kullanıcısı aktifleştirildi',
    send: (id: string, adminId: string) => resellersApi.setAdminStatus(id, adminId, true),
  },
  remove: {
    title: 'Bayi Admin Kullanıcısını Sil',
    question: 'kullanıcısı silinecek ve açık oturumları sonlandırılacak. Emin misiniz?',
    confirmText: 'Sil',
    type: 'danger',
    done: 'Bayi admin kullanıcısı silindi',
    send: resellersApi.deleteAdmin,
  },
} as const

export type AdminChange = keyof typeof CHANGES

interface AdminQuestionProps {
  resellerId: string
  admin: ResellerAdminUser
  change: AdminChange
  onClose: () => void
}

export function AdminQuestion({ resellerId, admin, change, onClose }: AdminQuestionProps) {
  const { question, send, ...texts } = CHANGES[change]
  return (
    <ConfirmWrite
      {...texts}
      message={`"${admin.email}" ${question}`}
      send={() => send(resellerId, admin.id)}
      changes={['businesses']}
      failed="İşlem sırasında hata oluştu"
      onClose={onClose}
    />
  )
}
