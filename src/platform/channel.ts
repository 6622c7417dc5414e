type Listener<Payload> = (payload: Payload) => unknown

/** A publish-and-subscribe channel. `Events` maps the name of each event to its payload. */
export class Channel<Events extends object> {
  private readonly listeners = new Map<keyof Events, Set<Listener<never>>>()

  on<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): void {
    const known = this.listeners.get(name) ?? new Set()
    this.listeners.set(name, known.add(listener))
  }

  once<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): void {
    const onlyOnce: Listener<Events[Name]> = (payload) => {
      this.off(name, onlyOnce)
      return listener(payload)
    }
    this.on(name, onlyOnce)
  }

  off<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): void {
    this.listeners.get(name)?.delete(listener)
  }

  /** Calls every listener, also when one throws. */
  emit<Name extends keyof Events>(
    name: Name,
    ...payload: Events[Name] extends undefined ? [] : [payload: Events[Name]]
  ): void {
    for (const listener of [...(this.listeners.get(name) ?? [])]) {
      try {
        ;(listener as Listener<unknown>)(payload[0])
      } catch (error) {
        reportError(error)
      }
    }
  }
}
