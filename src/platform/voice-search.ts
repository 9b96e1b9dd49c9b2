import { signal } from '@preact/signals'
import { hideSoftKeyboard } from './keyboard'

/** The part of the browser's speech recognition that is used here; not every browser has it. */
interface Recognizer extends EventTarget {
  lang: string
  interimResults: boolean
  continuous: boolean
  start(): void
  abort(): void
}

type RecognizerClass = new () => Recognizer

const findRecognizer = () => {
  const { SpeechRecognition, webkitSpeechRecognition } = globalThis as {
    SpeechRecognition?: RecognizerClass
    webkitSpeechRecognition?: RecognizerClass
  }
  return SpeechRecognition ?? webkitSpeechRecognition
}

/** A search bar shows its microphone only where this is true. */
export const isVoiceSearchAvailable = () => findRecognizer() !== undefined

const longestSpeech = 30_000
const longestSilence = 3000
/** The browser only tells whether it hears something, not how loud: the ring is either wide or gone. */
const heardLevel = 8

/** The phone has one ear: whoever starts to listen ends what another search bar had begun. */
let listener: VoiceSearchController | undefined

/** Puts spoken words into a search field. */
export class VoiceSearchController {
  readonly isListening = signal(false)
  /** How far the ring around the microphone spreads. */
  readonly soundLevel = signal(0)
  /** Set with each result. A screen that treats spoken words in its own way clears it. */
  hasResult = false
  private recognizer?: Recognizer | undefined
  private speechLimit?: ReturnType<typeof setTimeout>
  private silenceLimit?: ReturnType<typeof setTimeout>

  /** The first words that are understood are the result; there is none after three seconds of silence. */
  readonly startListening = (onResult: (words: string) => void) => {
    const Recognizer = findRecognizer()
    if (!Recognizer) return
    void hideSoftKeyboard()
    listener?.stopListening()
    listener = this

    const recognizer = new Recognizer()
    this.recognizer = recognizer
    recognizer.lang = 'en-IN'
    recognizer.interimResults = true
    recognizer.continuous = true
    const on = (event: string, act: (event: Event) => void) =>
      recognizer.addEventListener(event, (happened) => {
        if (this.recognizer === recognizer) act(happened)
      })
    on('start', () => {
      this.isListening.value = true
      this.speechLimit = setTimeout(this.stopListening, longestSpeech)
      this.hear(false)
    })
    on('speechstart', () => this.hear(true))
    on('speechend', () => this.hear(false))
    on('end', this.stopListening)
    on('result', (event) => {
      const words = Array.from((event as SpeechRecognitionEvent).results, (result) => result[0]?.transcript ?? '')
      const text = words.join(' ').trim()
      if (!text) return
      this.stopListening()
      this.hasResult = true
      onResult(text)
    })
    recognizer.start()
  }

  readonly stopListening = () => {
    clearTimeout(this.speechLimit)
    clearTimeout(this.silenceLimit)
    const { recognizer } = this
    this.recognizer = undefined
    recognizer?.abort()
    this.isListening.value = false
    this.soundLevel.value = 0
  }

  private hear(isSpeech: boolean) {
    this.soundLevel.value = isSpeech ? heardLevel : 0
    clearTimeout(this.silenceLimit)
    if (!isSpeech) this.silenceLimit = setTimeout(this.stopListening, longestSilence)
  }
}
