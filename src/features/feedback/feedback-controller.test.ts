import { beforeEach, expect, it } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { FeedbackController } from './feedback-controller'

beforeEach(() => localStorage.clear())

it.each([
  [null, 1, false],
  [4, 3, true],
  [4, 4, false],
  [4, 0, false],
])('with the threshold %s, %s stars ask what should be better: %s', (threshold, stars, isAsked) => {
  AppPreferences.ratingThreshold = threshold
  const controller = new FeedbackController(undefined)
  controller.rating.value = stars
  expect(controller.isCritical.value).toBe(isAsked)
})

it('criticism needs a tag, or words where something else is meant; words that were taken back are gone', () => {
  const controller = new FeedbackController(undefined)
  expect(controller.findMistake()).toBe('errorMsgTags')
  controller.turnTag('Orders')
  expect(controller.findMistake()).toBeUndefined()
  controller.turnComment()
  controller.comment.value = ' '
  expect(controller.findMistake()).toBe('errorMsgCommentBox')
  controller.comment.value = 'Too slow'
  expect(controller.findMistake()).toBeUndefined()
  controller.turnComment()
  controller.turnTag('Orders')
  expect([controller.comment.value, controller.findMistake()]).toEqual(['', 'errorMsgTags'])
})
