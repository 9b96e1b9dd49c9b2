import { expect, it } from 'vitest'
import { getMapCheckedInt, getMapCheckedTruth } from './json-readers'

it.each([
  [true, true],
  ['True', true],
  [1, true],
  ['1', true],
  [false, false],
  ['FALSE', false],
  [0, false],
  ['0', false],
  ['', undefined],
  ['maybe', undefined],
  [2, undefined],
  [null, undefined],
  [{}, undefined],
])('%j says %s', (value, truth) => {
  expect(getMapCheckedTruth({ value }, 'value', undefined)).toBe(truth)
  expect(getMapCheckedTruth({ value }, 'value', true)).toBe(truth ?? true)
})

it.each([
  ['0', 0],
  ['3.9', 3],
  ['many', 50],
  [null, 50],
])('%j stands for the whole number %i', (value, number) => {
  expect(getMapCheckedInt({ value }, 'value', 50)).toBe(number)
})
