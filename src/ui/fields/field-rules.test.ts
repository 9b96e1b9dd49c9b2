/*
 * Runs each text through `getPlainText` and `getFieldError` together, to pin down which message
 * wins under which rules.
 */
import { expect, test } from 'vitest'
import { type FieldRules, getFieldError, getPlainText } from './field-rules'

const texts = { maxError: 'too much', minError: 'too little', emptyError: 'missing' }
/**
 * With a least value an empty text counts as 0, which is below 1, so "too little" comes out
 * although `emptyError` is set.
 */
const amount = { ...texts, isRequired: true, minValue: 1, maxValue: 10_000_000 }

test.each<[string, FieldRules, string | undefined]>([
  ['0', amount, 'too little'],
  ['', amount, 'too little'],
  ['1,00,00,001', amount, 'too much'],
  ['10,000,000', amount, undefined],
  ['0', { ...amount, minError: undefined }, 'too much'],
  ['', { ...texts, isRequired: true }, 'missing'],
  ['', texts, undefined],
  ['ABCDE1234FG', { ...texts, maxTextLength: 10 }, 'too much'],
  ['101', { ...texts, maxValue: 100 }, 'too much'],
])('"%s" under %o', (text, rules, error) => {
  expect(getFieldError(getPlainText(text), rules)).toBe(error)
})
