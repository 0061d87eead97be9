const PRESSES: readonly (string | undefined)[] = [
  'click',
  'keydown',
  'keyup',
  'submit',
  'pointerdown',
  'pointerup',
  'change',
]

let known: boolean | undefined

/**
 * Whether somebody's press is being answered right now. What the program does once a server has answered, and a redirect
 * while it draws, are its own steps.
 */
export const isAnsweringPress = () => known ?? PRESSES.includes(window.event?.type)

function runAs(isPress: boolean, step: () => void) {
  const before = known
  known = isPress
  try {
    step()
  } finally {
    known = before
  }
}

/** For a press that was made outside the page, such as on a notification of the desktop. */
export const asPress = (answer: () => void) => runAs(true, answer)

/** For what only follows from a press that was dealt with already. */
export const asOwnStep = (step: () => void) => runAs(false, step)
