/*
 * Checks how an address is sorted into a media type, and how a YouTube id is taken out of it.
 */
import { expect, test } from 'vitest'
import { getMediaType, getYoutubeId } from './media-type'

// A given type wins over the ending and must match in capitals, so 'png' is an error. An empty one
// counts as not given, and then '?v=2' keeps the ending from matching.
test.each([
  ['https://cdn.example/logo.svg', undefined, 'NETWORK_SVG'],
  ['https://cdn.example/logo.svg', 'PNG', 'NETWORK_IMAGE'],
  ['https://cdn.example/logo.svg', 'png', 'ERROR'],
  ['https://cdn.example/logo.svg?v=2', '', 'ERROR'],
  ['https://cdn.example/hello.json', '', 'NETWORK_LOTTIE'],
  ['https://cdn.example/film.MP4', undefined, 'NETWORK_VIDEO'],
  ['https://www.youtube.com/watch?v=abcdefghijk', undefined, 'NETWORK_VIDEO'],
  ['/pictures/logo.svg', undefined, 'NETWORK_SVG'],
  ['logo.svg', undefined, 'ERROR'],
])('%s as %s is %s', (address, named, type) => expect(getMediaType(address, named)).toBe(type))

// An id has exactly 11 characters: the last address carries 12 and yields nothing.
test.each([
  ['https://www.youtube.com/watch?list=x&v=abc_efgh-jk&t=3', 'abc_efgh-jk'],
  ['https://youtu.be/abcdefghijk?si=x', 'abcdefghijk'],
  ['https://www.youtube-nocookie.com/embed/abcdefghijk', 'abcdefghijk'],
  ['https://elsewhere.example/watch?v=abcdefghijk', undefined],
  ['https://youtu.be/abcdefghijkl', undefined],
])('the video of %s is %s', (address, id) => expect(getYoutubeId(address)).toBe(id))
