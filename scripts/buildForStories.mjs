import { build, SERVICE_URL } from './prepare.mjs'

/** Stories drive the built program: it must be that of the sources. */
export default function setup() {
  if (!build(SERVICE_URL)) throw new Error('The program could not be built')
}
