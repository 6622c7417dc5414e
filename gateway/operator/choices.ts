/**
 * A setting of the sample world that a person or a test can change while it runs. Each service declares its own, and the
 * control page shows them all.
 */
export class Choice<Option extends string> {
  static readonly all = new Map<string, Choice<string>>()

  value: Option
  chosenAt = 0

  constructor(
    readonly name: string,
    readonly options: readonly [Option, ...Option[]],
    private readonly onChosen: (option: string) => void = () => {},
  ) {
    this.value = options[0]
    Choice.all.set(name, this)
  }

  /** Returns false if there is no such option. */
  choose(value: unknown): boolean {
    const option = this.options.find((known) => known === value)
    if (option === undefined) return false
    this.value = option
    this.chosenAt = Date.now()
    this.onChosen(option)
    return true
  }

  /** Selects the first option. */
  reset(): void {
    if (this.value !== this.options[0]) this.choose(this.options[0])
  }
}
