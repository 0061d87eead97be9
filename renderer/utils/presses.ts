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
 * Whether the running code handles a user's press. Code that runs after a server's answer doesn't, and neither does a
 * redirect during a render: those are the program's own steps.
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

/** For a press outside the page, such as on a desktop notification. */
export const asPress = (answer: () => void) => runAs(true, answer)

/** For a step that only follows from a press which was already handled. */
export const asOwnStep = (step: () => void) => runAs(false, step)
