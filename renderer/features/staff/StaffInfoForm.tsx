import { useQuery, useQueryClient } from '@tanstack/react-query'
import { allBranchesQuery, branchesApi, staffBranchesQuery } from '@/services/api/branches'
import { type StaffMember, staffApi } from '@/services/api/staff'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { SentFields } from '@/ui/SentFields'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { applyEdits, useEdits } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { StaffBranchPicker } from './StaffBranchPicker'
import { StaffProfileFields } from './StaffProfileFields'
import { PROFILE_RULES, type StaffFormValues, staffFormValues } from './staffForm'

/** The "Bilgi Düzenle" tab: profile, services and branches. */
export function StaffInfoForm({ staff }: { staff: StaffMember }) {
  const { data: branches = [] } = useQuery(allBranchesQuery())
  const assigned = useBranchChoice(staff.id)
  const save = useWrite({
    async send({ email: _email, password: _password, ...profile }: StaffFormValues) {
      const { isActive, monthlySalary = 0, salaryPaymentDay = 1 } = staff
      await staffApi.update(staff.id, { ...profile, isActive, monthlySalary, salaryPaymentDay })
      await staffApi.updateServices(staff.id, profile.serviceIds)
      if (branches.length > 0) await assigned.save()
    },
    changes: ['staff'],
    done: 'Personel guncellendi',
    failed: 'Guncelleme sirasinda hata olustu',
    onDone() {
      form.keepSent()
      useAuthStore.getState().loadMyBranches()
    },
  })
  const form = useForm({ initialValues: staffFormValues(staff), validationRules: PROFILE_RULES, onSubmit: save.run })
  const isSaving = save.isPending || form.isReading
  return (
    <form noValidate className="max-w-3xl space-y-4" onSubmit={form.handleSubmit}>
      <SentFields isSending={isSaving} className="min-w-0 space-y-4">
        <StaffProfileFields
          form={form}
          account={
            <FormField label="Email" hint="E-posta bu ekrandan degistirilemez" className="cw-sm:col-span-2">
              <TextInput type="email" disabled readOnly value={form.values.email} />
            </FormField>
          }
          accessNote='Bilgi amacli etiketlerdir; personelin erisimini "Modul Yetkileri" sekmesi belirler.'
          withoutServices="Henuz hizmet tanimlanmamis."
        />
        <StaffBranchPicker
          branches={branches}
          selectedIds={assigned.branchIds}
          onChange={assigned.choose}
          loaded={assigned.isLoaded}
        />
      </SentFields>
      <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
        Kaydet
      </Button>
    </form>
  )
}

/** The member's branches as they are stored, until the owner chooses others. */
function useBranchChoice(staffId: string) {
  const queryClient = useQueryClient()
  const query = staffBranchesQuery(staffId)
  const { data: stored } = useQuery(query)
  // A failed refetch must not count as not loaded: the chosen branches would be left out of the save.
  const isLoaded = stored !== undefined
  const { values, change, isTouched, edits, drop, noteTry } = useEdits({ branchIds: stored ?? [] })
  return {
    branchIds: values.branchIds,
    isLoaded,
    choose: (branchIds: string[]) => change({ branchIds }),
    async save() {
      if (!isLoaded || !isTouched) return
      const { branchIds } = applyEdits(edits, { branchIds: await queryClient.fetchQuery({ ...query, staleTime: 0 }) })
      noteTry(edits)
      // The server leaves a member without branches only when told that the list was emptied on purpose.
      await branchesApi.assignStaffBranches(staffId, branchIds, branchIds.length === 0)
      queryClient.setQueryData(query.queryKey, branchIds)
      drop(edits)
    },
  }
}
