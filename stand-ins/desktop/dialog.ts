/*
 * Shows a message box as a small Chromium window and resolves to the index of the chosen button.
 * `boxPage` writes the HTML, whose buttons and Escape key call `answer`. That function is a
 * protocol binding, so the call comes back to `showMessageBox` as an event, which it races against
 * the closing of the window.
 */
import { escapeHtml } from '@/utils/text'
import { program } from './options'
import { sessionOf } from './session'
import { strict } from './strict'

const STYLE = `
  body { font: 14px system-ui; margin: 20px 24px; background: #fff; color: #1a1a2e }
  h1 { font-size: 16px } p { white-space: pre-line; color: #444 }
  div { display: flex; gap: 8px; justify-content: end; margin-top: 24px } button { font: inherit; padding: 6px 18px }`

/** Enter presses the button with the focus; Escape gives the answer that changes nothing. */
function boxPage({
  buttons = ['OK'],
  defaultId = 0,
  cancelId = 0,
  title,
  message,
  detail = '',
}: Electron.MessageBoxOptions) {
  // The index travels as a string because a binding accepts nothing else; `Number` turns it back
  // below.
  const button = (text: string, index: number) =>
    `<button onclick="answer('${index}')" ${index === defaultId ? 'autofocus' : ''}>${escapeHtml(text)}</button>`
  return `<!doctype html><title>${escapeHtml(title ?? program.productName)}</title><style>${STYLE}</style>
    <body role="alertdialog" onkeydown="if (event.key === 'Escape') answer('${cancelId}')">
    <h1>${escapeHtml(message)}</h1><p>${escapeHtml(detail)}</p><div>${buttons.map(button).join('')}</div>`
}

async function showMessageBox(...args: [...window: unknown[], options: Electron.MessageBoxOptions]) {
  // The window before the options is optional, so the options are found from the end.
  const options = args.at(-1) as Electron.MessageBoxOptions
  const { browser } = sessionOf()
  const page = await browser.open({ width: 480, height: 260 })
  const { channel, closed } = page
  const answered = new Promise<string>(resolve =>
    channel.on('Runtime.bindingCalled', ({ payload }) => resolve(payload)),
  )
  await channel.tell('Runtime.enable')
  await channel.tell('Runtime.addBinding', { name: 'answer' })
  page.start()
  await channel.tell('Page.setDocumentContent', { frameId: page.id, html: boxPage(options) })
  const answer = await Promise.race([answered, closed])
  browser.close(page)
  // Pressing the second button sends '1' and gives 1. Closing the window leaves `answer`
  // undefined, so `cancelId` counts, or 0 without one.
  return { response: Number(answer ?? options.cancelId ?? 0), checkboxChecked: false }
}

export const dialog = strict('dialog', { showMessageBox })
