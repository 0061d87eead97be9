import { queryOptions, useQueries, useQuery } from '@tanstack/react-query'
import { filesApi } from '@/services/api/files'
import type { ViewedFile } from './AttachmentViewer'

/** An address expires after an hour, but workspace tabs stay open all day. */
const RENEWED_AFTER_MS = 50 * 60_000

export const filePreviewQuery = (objectName: string) =>
  queryOptions({
    queryKey: ['file-preview', objectName],
    queryFn: async () => {
      const answer = await filesApi.getPreviewUrl(objectName)
      return (typeof answer === 'string' ? answer : (answer.previewUrl ?? answer.url)) || null
    },
    meta: { shows: [] },
    staleTime: RENEWED_AFTER_MS,
    refetchInterval: RENEWED_AFTER_MS,
    refetchIntervalInBackground: true,
  })

/** The address under which a stored file can be shown now. */
export const useFilePreview = (objectName: string | null | undefined): string | undefined =>
  useQuery({ ...filePreviewQuery(objectName ?? ''), enabled: Boolean(objectName) }).data ?? undefined

/** Stored files by their object names: "checks/2026/cek.pdf" is shown as cek.pdf. */
export const toViewedFile = (objectName: string, address?: string | null): ViewedFile => ({
  name: objectName.slice(objectName.lastIndexOf('/') + 1),
  address: address ?? undefined,
  isPicture: !/\.pdf$/i.test(objectName),
})

export const useStoredFiles = (objectNames: readonly string[]): ViewedFile[] =>
  useQueries({ queries: objectNames.map(filePreviewQuery) }).map(({ data }, index) =>
    toViewedFile(objectNames[index] ?? '', data),
  )
