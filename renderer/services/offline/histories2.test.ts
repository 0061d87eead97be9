// @vitest-environment happy-dom
import { testHistories } from './testHistories'

testHistories(51, 100)
