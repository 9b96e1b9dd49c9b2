import { AppPreferences } from '../core/app-preferences'

/** The notes of a sound, one after another: pitch in hertz and length in seconds. */
const sounds = {
  positive: [
    [659, 0.09],
    [988, 0.2],
  ],
  negative: [
    [330, 0.14],
    [220, 0.28],
  ],
} as const

let playing: AudioContext | undefined

function stopPlaying() {
  void playing?.close()
  playing = undefined
}

async function play(sound: keyof typeof sounds) {
  stopPlaying()
  const audio = new AudioContext()
  playing = audio
  const tone = new OscillatorNode(audio, { type: 'triangle' })
  const volume = new GainNode(audio, { gain: 0 })
  tone.connect(volume).connect(audio.destination)
  let time = audio.currentTime
  tone.start(time)
  for (const [pitch, seconds] of sounds[sound]) {
    tone.frequency.setValueAtTime(pitch, time)
    // Each note swells and fades: a tone that is cut off cracks in a small speaker.
    volume.gain.setValueAtTime(0, time)
    volume.gain.linearRampToValueAtTime(0.6, time + 0.01)
    volume.gain.linearRampToValueAtTime(0, time + seconds)
    time += seconds
  }
  tone.stop(time)
  tone.onended = () => {
    if (playing === audio) stopPlaying()
  }
}

/** Shakes the phone, whatever the settings for feedback say. Phones whose browser can't stay still. */
export const vibrate = (milliseconds = 500) => void navigator.vibrate?.(milliseconds)

/** Something important has worked: a payment, a new bank account. */
export function playSuccessSound() {
  if (AppPreferences.hapticAudioFlag) void play('positive')
}

/** Something important has failed. */
export function playNegativeSound() {
  if (AppPreferences.hapticVibrationFlag) vibrate(AppPreferences.hapticVibrationDuration)
  if (AppPreferences.hapticAudioFlag) void play('negative')
}
