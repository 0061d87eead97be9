/** The fields that the user changed in a form. The others may have been changed elsewhere meanwhile. */
export const onlyChanged = <Values extends object>(shown: Values, typed: Values): Partial<Values> => {
  const changed: Partial<Values> = {}
  for (const name in typed) if (typed[name] !== shown[name]) changed[name] = typed[name]
  return changed
}
