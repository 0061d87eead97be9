/*
 * Shows the stages of one case type in their working order and lets the user move a stage up or
 * down, on top of the adding, editing and deleting that PartList provides. A move sends the
 * complete new order of ids to the server and then writes the same order into the query cache.
 * PartList reads that cache entry and sorts by sortOrder, so the rows change place without waiting
 * for another fetch. A notice appears while no stage is marked as initial.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ChevronDown, ChevronUp, GripVertical } from 'lucide-react'
import { type CaseStage, caseStagesApi, caseStagesQuery } from '@/services/api/consultingSetup'
import { IconButton } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { moveEntry } from '@/utils/lists'
import { ColorDot } from '../badges'
import { consultingErrorText } from '../errorText'
import { CaseStageModal } from './CaseStageModal'
import { PartList } from './PartList'

export function CaseStageList({ caseTypeId }: { caseTypeId: string }) {
  const client = useQueryClient()
  // One query object serves both PartList and the cache write below. They have to share the key,
  // or the new order would land in an entry the list does not read.
  const query = caseStagesQuery(caseTypeId)
  const reorder = useWrite({
    async send(stageIds: string[]) {
      // The cache is touched after the server has accepted the order. If the request fails, the
      // await throws and the rows keep their old places. New positions count from 0, and stageIds
      // must name each stage of the type: indexOf gives -1 for a missing one, which would sort it
      // to the front.
      await caseStagesApi.reorder(caseTypeId, stageIds)
      // The next move may come before the list is fetched again. Based on the old order, it would undo this one.
      client.setQueryData(query.queryKey, stages =>
        stages?.map(stage => ({ ...stage, sortOrder: stageIds.indexOf(stage.id) })),
      )
    },
    changes: ['cases'],
    done: 'Aşama sırası güncellendi',
    failed: 'Sıralama güncellenemedi',
    errorText: consultingErrorText,
  })
  return (
    <PartList
      title="Aşama Hattı"
      note="Dosya bu sırayla ilerler. Ok tuşlarıyla sıralayın."
      addLabel="Aşama Ekle"
      empty={'Aşama tanımlı değil. En az bir "Başlangıç" aşaması ekleyin.'}
      query={query}
      warning={stages =>
        !stages.some(({ isInitial }) => isInitial) && (
          <Notice tone="amber" role="status" className="mb-3">
            Bu tipte <strong>başlangıç aşaması</strong> yok — dosya açılamaz. Bir aşamayı "Başlangıç" olarak
            işaretleyin.
          </Notice>
        )
      }
      row={(stage, { index, parts }) => {
        // Works on the sorted rows PartList passes in, so index is the visible position. In the
        // third row, index is 2 and the up button calls move(1). The buttons are disabled at both
        // ends, which keeps the target inside the list, and during a running write, so that two
        // orders do not overlap.
        const move = (to: number) => reorder.run(moveEntry(parts, index, to).map(({ id }) => id))
        return (
          <>
            <span className="flex items-center">
              <IconButton
                icon={ChevronUp}
                label="Yukarı"
                disabled={index === 0 || reorder.isPending}
                onClick={() => move(index - 1)}
              />
              <GripVertical size={16} aria-hidden className="text-faint" />
              <IconButton
                icon={ChevronDown}
                label="Aşağı"
                disabled={index === parts.length - 1 || reorder.isPending}
                onClick={() => move(index + 1)}
              />
            </span>
            <ColorDot color={stage.color} />
            <StageText stage={stage} />
          </>
        )
      }}
      deletion={({ id, name }) => ({
        title: 'Aşamayı Sil',
        message: `"${name}" aşamasını silmek istediğinize emin misiniz? Bu aşamada bekleyen dosya varsa silinemez.`,
        done: 'Aşama silindi',
        failed: 'Aşama silinemedi',
        send: () => caseStagesApi.delete(id),
      })}
      editTitle="Aşamayı Düzenle"
      form={props => <CaseStageModal caseTypeId={caseTypeId} {...props} />}
    />
  )
}

/**
 * An slaDays of 0 reads the same as none at all, because both are falsy. A missing caseCount is
 * taken as 0, which hides the count.
 */
const StageText = ({
  stage: { name, isInitial, isFinal, isSuccessStage, slaDays, caseCount = 0 },
}: {
  stage: CaseStage
}) => (
  <div className="min-w-0">
    <p className="flex flex-wrap items-center gap-2 font-medium">
      {name}
      {isInitial && <ToneBadge tone="blue">Başlangıç</ToneBadge>}
      {isFinal && <ToneBadge tone="gray">Final</ToneBadge>}
      {isSuccessStage && <ToneBadge tone="green">Başarı</ToneBadge>}
    </p>
    <p className="text-faint text-sm">
      {slaDays ? `SLA: ${slaDays} gün` : 'SLA yok'}
      {caseCount > 0 && ` • ${caseCount} dosya bu aşamada`}
    </p>
  </div>
)
