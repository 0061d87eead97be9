import { formatTime } from '@/utils/dates'

/** Shows as much of a message as fits into one line. The tooltip holds the whole text. */
export const MessageText = ({ text }: { text: string }) => (
  <span title={text} className="block max-w-48 truncate cw-lg:max-w-80 cw-xl:max-w-112 cw-2xl:max-w-160">
    {text}
  </span>
)

export const formatMoment = (time: string) => formatTime(time, 'dd MMM yyyy HH:mm')
