/*
 * Lists the business modes as cards and lets the owner activate, create, edit or delete them, or
 * return to the classic panel. The page first checks whether the business may customize modes;
 * only then does ModesOverview mount and start its queries. Creating, editing and deleting run
 * through the shared record dialogs, while useModeChanges holds the two writes that switch modes
 * and brings the mode store in line afterwards.
 */
import { useQuery } from '@tanstack/react-query'
import { LayoutDashboard, Lock, Plus } from 'lucide-react'
import { businessModesApi } from '@/services/api/businessModes'
import { moduleSettingsQuery } from '@/services/api/modules'
import { useAuthStore } from '@/services/session'
import { useMayCloseAllTabs } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { useWrite } from '@/ui/useWrite'
import { BusinessModeCard } from './BusinessModeCard'
import { BusinessModeForm, EDIT_MODE } from './BusinessModeForm'
import { useDashboardModeStore } from './modeStore'
import { businessModesQuery } from './useModeMenu'

/** The owner's list of business modes: choose one, or build one from the modules that the business has. */
export default function BusinessModesPage() {
  // Only an explicit false closes the page: a missing tenant or a missing flag counts as
  // permission.
  const mayCustomize = useAuthStore(session => session.tenant?.canCustomizeBusinessModes !== false)
  return mayCustomize ? (
    <ModesOverview />
  ) : (
    <EmptyState
      icon={Lock}
      title="İşletme Modları"
      description="Mod özelleştirme bu işletmeniz için kapalı. Modlarınızda değişiklik yapmak isterseniz lütfen sistem yöneticinizle iletişime geçin."
    />
  )
}

function ModesOverview() {
  const modes = useQuery(businessModesQuery)
  // The page doesn't wait for the module settings. Until they arrive, or if they fail, cards and
  // form work with an empty list.
  const moduleSettings = useQuery(moduleSettingsQuery()).data ?? []
  const { activate, deactivate } = useModeChanges()
  const mayCloseAllTabs = useMayCloseAllTabs()
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    // The record is looked up by id in the same query that fills the list.
    queryOf: id => recordIn(businessModesQuery, id),
    title: EDIT_MODE,
    errorText: 'Mod yüklenemedi',
    // For a new record `mode` is undefined, which makes the form create instead of update.
    form: (mode, onClose) => <BusinessModeForm mode={mode} moduleSettings={moduleSettings} onClose={onClose} />,
    deletionOf: ({ id, name }) => ({
      title: 'Modu Sil',
      message: `"${name}" modunu silmek istediğinize emin misiniz?`,
      confirmText: 'Sil',
      send: () => businessModesApi.remove(id),
      changes: ['settings'],
      done: 'Mod silindi',
      failed: 'Mod silinemedi',
    }),
  })

  if (modes.isPending) return <PageLoader />
  // True only if the first load failed. When a later refetch fails, the data already loaded stays
  // on screen. Past this check, `modes.data` is defined.
  if (modes.isLoadingError)
    return (
      <ErrorState
        title="Modlar yüklenemedi"
        message="İşletme modları yüklenirken bir hata oluştu."
        onRetry={modes.refetch}
      />
    )
  // Leaving for the classic panel first asks mayCloseAllTabs, and a refusal stops the write.
  // `isActivating` goes to each card, so a second activation can't start while one is under way.
  return (
    <>
      <PageHeader
        title="İşletme Modları"
        subtitle="Bir tema seçip kullanacağınız modülleri belirleyerek kendi çalışma modunuzu oluşturun."
      >
        <Button look="secondary" icon={LayoutDashboard} onClick={() => mayCloseAllTabs() && deactivate.run()}>
          Klasik Panel
        </Button>
        <Button icon={Plus} onClick={create}>
          Yeni Mod Oluştur
        </Button>
      </PageHeader>
      <div className="card-grid">
        {modes.data.map(mode => (
          <BusinessModeCard
            key={mode.id}
            mode={mode}
            moduleSettings={moduleSettings}
            isActivating={activate.isPending}
            onActivate={() => activate.run(mode.id)}
            onEdit={() => edit(mode)}
            onRemove={() => askToDelete(mode)}
          />
        ))}
      </div>
      {dialogs}
    </>
  )
}

function useModeChanges() {
  // getState takes the two functions without subscribing, so changes in the mode store don't
  // render the page again.
  const { hydrateFromServer, restoreFromServer } = useDashboardModeStore.getState()
  const activate = useWrite({
    send: (id: string) => businessModesApi.activate(id),
    changes: ['settings'],
    done: 'Mod etkinleştirildi',
    failed: 'Mod etkinleştirilemedi',
    onDone: restoreFromServer,
    // After a lost answer, the list shows the mode as active, and its button can't be pressed again.
    onFailed: restoreFromServer,
  })
  const deactivate = useWrite<void, unknown>({
    send: businessModesApi.deactivate,
    changes: ['settings'],
    done: 'Mod pasifleştirildi (klasik panel)',
    failed: 'İşlem başarısız',
    // After a deactivation no mode is active, so the store is set to null directly. An activation
    // instead reads the new state from the server.
    onDone: () => hydrateFromServer(null),
  })
  return { activate, deactivate }
}
