// @vitest-environment happy-dom
import { testHistories } from './testHistories'

testHistories(151, 200)
