// @vitest-environment happy-dom
import { testHistories } from './testHistories'

testHistories(101, 150)
