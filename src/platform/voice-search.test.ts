/*
 * Drives `VoiceSearchController` with a fake recognizer and a fake clock. The controller looks the
 * class up when it starts to listen, so the stub must be in place before that. Each new `Ear` puts
 * itself in `ear`, where the tests send it events.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { VoiceSearchController } from './voice-search'

let ear: EventTarget & { abort: () => void }

class Ear extends EventTarget {
  abort = vi.fn()
  constructor() {
    super()
    ear = this
  }
  start() {
    // Fires at once, so the controller is listening and its silence limit runs when
    // `startListening` returns.
    this.dispatchEvent(new Event('start'))
  }
}

const understand = (words: string) =>
  ear.dispatchEvent(Object.assign(new Event('result'), { results: [[{ transcript: words }]] }))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('webkitSpeechRecognition', Ear)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

it('delivers the first words and stops', () => {
  const voice = new VoiceSearchController()
  const search = vi.fn()
  voice.startListening(search)
  ear.dispatchEvent(new Event('speechstart'))
  expect([voice.isListening.value, voice.soundLevel.value > 0]).toEqual([true, true])
  // The empty words are passed over, "onion" ends the listening, and "onion nashik" comes too late
  // to count.
  for (const words of ['', 'onion', 'onion nashik']) understand(words)
  expect(search.mock.calls).toEqual([['onion']])
  expect([voice.isListening.value, voice.soundLevel.value]).toEqual([false, 0])
  expect(ear.abort).toHaveBeenCalled()
})

it('gives up after three seconds of silence', () => {
  const voice = new VoiceSearchController()
  voice.startListening(() => expect.unreachable())
  vi.advanceTimersByTime(2900)
  expect(voice.isListening.value).toBe(true)
  vi.advanceTimersByTime(200)
  expect(voice.isListening.value).toBe(false)
})
