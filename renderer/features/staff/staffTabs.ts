export const STAFF_DETAIL_TABS = [
  { key: 'permissions', label: 'Modül Yetkileri' },
  { key: 'info', label: 'Bilgi Düzenle' },
  { key: 'salary', label: 'Maaş Bilgileri' },
  { key: 'leaves', label: 'İzin Bilgileri' },
  { key: 'shifts', label: 'Vardiya' },
  { key: 'templates', label: 'Vardiya Şablonları' },
] as const
export type StaffTab = (typeof STAFF_DETAIL_TABS)[number]['key']

export const STAFF_TAB_PARAM = 'tab'

export const readStaffTab = (text: string | null): StaffTab =>
  STAFF_DETAIL_TABS.find(({ key }) => key === text)?.key ?? 'permissions'

export const staffPath = (id: string, tab?: StaffTab) =>
  `/staff/${encodeURIComponent(id)}${tab ? `?${STAFF_TAB_PARAM}=${tab}` : ''}`
