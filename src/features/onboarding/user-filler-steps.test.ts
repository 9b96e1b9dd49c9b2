/*
 * Checks at which step an interrupted registration goes on, given the filled steps, the photo and
 * the business name. The first gap in the order of the steps decides, whatever is filled in after
 * it.
 */
import { expect, test } from 'vitest'
import { getStartingStep } from './user-filler-steps'

/**
 * Holds profile_status too, which no step depends on.
 */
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
  expect(getStartingStep({ userFilledSteps, profileImage, businessName: 'Kumar Traders' })).toBe(step)
})

test.each([
  [true, 'location'],
  [false, 'name'],
])('a business called "Farmer" is one for a farmer alone: %s leads to %s', (isFarmer, step) => {
  // Leaves out the last entry, district, so a farmer lacks just his location. Anybody else is sent
  // back to give his business a name, though business_name counts as filled in.
  const progress = { userFilledSteps: all.slice(0, -1), profileImage: photo, isFarmer, businessName: 'farmer' }
  expect(getStartingStep(progress)).toBe(step)
})
