import { CP857_HIGH, CP1254_HIGH } from '@bridge/escposEncoding'

/** The printer's code pages, by their numbers in the command ESC t. Without that command, it reads text as UTF-8. */
const CODE_PAGES: Record<number, string> = { 13: CP857_HIGH, 48: CP1254_HIGH }

/** Until the command FS . and after each reset, two bytes of a code page's text print as one Chinese sign. */
const CHINESE = new TextDecoder('gbk')

/** Commands with one parameter that change how the text looks but not what it says. */
const LOOKS = ['\x1BE', '\x1Ba', '\x1D!']

/** The text on the paper. A cut shows as a line of its own, an unknown command as its bytes. */
export function readEscPos(bytes: Uint8Array): string {
  let codePage: string | undefined
  let isChinese = true
  let paper = ''
  let text: number[] = []
  const endText = () => {
    if (codePage === undefined) paper += Buffer.from(text).toString()
    else paper += isChinese ? CHINESE.decode(Buffer.from(text)) : text.map(readByte).join('')
    text = []
  }
  const readByte = (byte: number) => (byte < 0x80 ? String.fromCharCode(byte) : (codePage?.[byte - 0x80] ?? '?'))

  for (let at = 0; at < bytes.length; at++) {
    const byte = bytes[at] ?? 0
    if (byte !== 0x1b && byte !== 0x1c && byte !== 0x1d) {
      text.push(byte)
      continue
    }
    endText()
    const command = String.fromCharCode(byte, bytes[++at] ?? 0)
    if (command === '\x1C.') {
      isChinese = false
      continue
    }
    if (command === '\x1B@') {
      codePage = undefined
      isChinese = true
      continue
    }
    const parameter = bytes[++at] ?? 0
    if (command === '\x1Bt') codePage = CODE_PAGES[parameter] ?? ''
    else if (command === '\x1DV') paper += '✂\n'
    else if (!LOOKS.includes(command))
      paper += `‹${Buffer.from(command + String.fromCharCode(parameter), 'latin1').toString('hex')}›`
  }
  endText()
  return paper
}
