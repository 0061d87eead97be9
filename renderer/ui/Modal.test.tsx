import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { ConfirmDialog } from './ConfirmDialog'
import { ContentArea } from './ContentArea'
import { Modal } from './Modal'
import { RecordDialog } from './RecordDialog'

const pressEscape = () => fireEvent.keyDown(document.body, { key: 'Escape' })

test('Escape reaches only the topmost dialog of the visible tab', () => {
  const [closeBelow, closeAbove, closeHidden] = [vi.fn(), vi.fn(), vi.fn()]
  const tabs = (isConfirming: boolean, isAboveOpen: boolean) => (
    <>
      <ContentArea>
        <Modal title="Alttaki" onClose={closeBelow} />
        <Modal isOpen={isAboveOpen} title="Üstteki" onClose={closeAbove} />
        <ConfirmDialog isOpen={isConfirming} title="Emin misiniz?" message="" onClose={vi.fn()} onConfirm={vi.fn()} />
      </ContentArea>
      <div style={{ display: 'none' }}>
        <ContentArea>
          <Modal title="Gizli sekmede" onClose={closeHidden} />
        </ContentArea>
      </div>
    </>
  )
  const { rerender } = render(tabs(true, true))
  pressEscape()
  expect(closeAbove).not.toHaveBeenCalled()

  rerender(tabs(false, true))
  pressEscape()
  expect(closeAbove).toHaveBeenCalledOnce()
  expect(closeBelow).not.toHaveBeenCalled()

  rerender(tabs(false, false))
  pressEscape()
  expect(closeBelow).toHaveBeenCalledOnce()
  expect(closeHidden).not.toHaveBeenCalled()
})

test('a dialog that must be finished ignores Escape and the backdrop, and Tab enters it from the page', async () => {
  const onClose = vi.fn()
  render(
    <>
      <button type="button">Aç</button>
      <Modal title="Kayıt" dismissible={false} onClose={onClose}>
        <input aria-label="Ad" />
      </Modal>
    </>,
  )
  screen.getByText('Aç').focus()
  await userEvent.tab()
  expect(document.activeElement).toBe(screen.getByLabelText('Ad'))
  pressEscape()
  const backdrop = screen.getByRole('dialog').previousElementSibling
  if (backdrop) fireEvent.click(backdrop)
  expect(onClose).not.toHaveBeenCalled()
  fireEvent.click(screen.getByRole('button', { name: 'Kapat' }))
  expect(onClose).toHaveBeenCalledOnce()
})

test('the page scrolls again as before when the last dialog is gone', () => {
  document.body.style.overflow = 'scroll'
  const dialogs = (first: boolean, second: boolean) => (
    <>
      <Modal isOpen={first} title="Bir" onClose={vi.fn()} />
      <Modal isOpen={second} title="İki" onClose={vi.fn()} />
    </>
  )
  const { rerender, unmount } = render(dialogs(true, true))
  rerender(dialogs(false, true))
  expect(document.body.style.overflow).toBe('hidden')
  unmount()
  expect(document.body.style.overflow).toBe('scroll')
  document.body.style.overflow = ''
})

test('a dialog keeps its clicks and submissions from the form and the row that opened it', async () => {
  const outer = vi.fn()
  render(
    <form onSubmit={outer}>
      <Modal title="Yeni müşteri" onClose={vi.fn()}>
        <form onSubmit={event => event.preventDefault()}>
          <button type="submit">Kaydet</button>
        </form>
      </Modal>
    </form>,
  )
  await userEvent.click(screen.getByText('Kaydet'))
  expect(outer).not.toHaveBeenCalled()
})

test('Enter in a search field looks for something, and sends nothing', async () => {
  const [user, send] = [userEvent.setup(), vi.fn()]
  render(
    <RecordDialog title="Kalem" onSubmit={send} onClose={vi.fn()}>
      <input type="search" />
      <input type="text" />
    </RecordDialog>,
  )
  await user.type(screen.getByRole('searchbox'), 'krem{Enter}')
  expect(send).not.toHaveBeenCalled()
  await user.type(screen.getByRole('textbox'), 'Krem{Enter}')
  expect(send).toHaveBeenCalledOnce()
})
