/**
 * What a person or a test can change about the sample world while it runs. Each service declares its own; the
 * operator's page shows them all.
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

  /** Answers whether there is such an option. */
  choose(value: unknown): boolean {
    const option = this.options.find((known) => known === value)
    if (option === undefined) return false
    this.value = option
    this.chosenAt = Date.now()
    this.onChosen(option)
    return true
  }

  /** Goes back to the first option. */
  reset(): void {
    if (this.value !== this.options[0]) this.choose(this.options[0])
  }
}
