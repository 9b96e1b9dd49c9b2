type Stored = string | number | boolean | readonly string[]

/**
 * The settings that stay on the phone when the app is closed. Reads come from memory and never wait; each value lies
 * under its exact key as JSON. A second tab sees what the first one writes.
 */
class PreferencesStore {
  private readonly values = new Map<string, unknown>()

  constructor(private readonly storage: Storage = localStorage) {
    for (let i = 0; i < storage.length; i++) this.load(storage.key(i)!)
    if (typeof window === 'undefined') return
    window.addEventListener('storage', ({ key }) => {
      if (key === null) this.values.clear()
      else this.load(key)
    })
  }

  get(key: string): unknown {
    return this.values.get(key)
  }

  set(key: string, value: Stored) {
    this.values.set(key, value)
    try {
      this.storage.setItem(key, JSON.stringify(value))
    } catch {
      // On a full phone the value holds only until the app is closed.
    }
  }

  remove(key: string) {
    this.values.delete(key)
    this.storage.removeItem(key)
  }

  private load(key: string) {
    try {
      this.values.set(key, JSON.parse(this.storage.getItem(key)!))
    } catch {
      this.values.delete(key)
    }
  }
}

export const preferencesStore = new PreferencesStore()
