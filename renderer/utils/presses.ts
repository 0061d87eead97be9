const PRESSES: readonly (string | undefined)[] = [
  'click',
  'keydown',
  'keyup',
  'submit',
  'pointerdown',
  'pointerup',
  'change',
]

let isPassedOn = false

/**
 * Whether somebody's press is being answered right now. What the program does once a server has answered, and a redirect
 * while it draws, are its own steps.
 */
export const isAnsweringPress = () => isPassedOn || PRESSES.includes(window.event?.type)

/** For a press that was made outside this page, such as on a notification of the desktop. */
export function asPress(answer: () => void) {
  isPassedOn = true
  try {
    answer()
  } finally {
    isPassedOn = false
  }
}
