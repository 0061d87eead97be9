import { build, SERVICE_URL } from './prepare.mjs'

/** Stories run the built program, so it has to be built from the sources as they are now. */
export default function setup() {
  if (!build(SERVICE_URL)) throw new Error('The program could not be built')
}
