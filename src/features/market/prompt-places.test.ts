import { expect, test } from 'vitest'
import { getEndPosition, getPositionAfter } from './prompt-places'

test.each([
  // Between the posts: after how many of them, and what stands at the end.
  [1, [], 1],
  [2, [], 2],
  [3, [4], undefined],
  [4, [4], 6],
  [6, [4, 8], undefined],
  [7, [4, 8], 10],
])('among %i posts the prompts have the positions %j, and %s at the end', (count, between, end) => {
  const positions = Array.from({ length: count }, (_, index) => getPositionAfter(index)).filter(Boolean)
  expect(positions).toEqual(between)
  expect(getEndPosition(count, true)).toBe(end)
  expect(getEndPosition(count, false)).toBe(count + 1)
})
