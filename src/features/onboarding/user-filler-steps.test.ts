import { expect, test } from 'vitest'
import { getStartingStep } from './user-filler-steps'

const all = ['role', 'profile_status', 'first_name', 'business_name', 'business_items', 'district']
const photo = 'https://store/photo.jpg'

test.each([
  [[], '', 'role'],
  [['first_name'], photo, 'role'],
  [['role', 'first_name', 'business_name'], '', 'picture'],
  [all, '', 'picture'],
  [['role', 'first_name'], photo, 'name'],
  [['role', 'business_name'], photo, 'name'],
  [['role', 'first_name', 'business_name'], photo, 'commodities'],
  [['role', 'first_name', 'business_name', 'business_items'], photo, 'location'],
  [all, photo, undefined],
])('with %j and the photo "%s" a registration goes on at %s', (userFilledSteps, profileImage, step) => {
  expect(getStartingStep({ userFilledSteps, profileImage })).toBe(step)
})
