/**
 * What the call with which a change begins has to know, and whoever stands between needn't hand on. The call comes at
 * once, and never after an `await`: by then another change could take it for its own.
 */
export class HandedOver<Told> {
  #told: { value: Told } | null = null;

  during<Result>(value: Told, begin: () => Result): Result {
    const told = { value };
    this.#told = told;
    try {
      const result = begin();
      if (this.#told === told) throw new Error('A change has to begin with its call to the server');
      return result;
    } finally {
      this.#told = null;
    }
  }

  /** For that call. */
  take(): Told | undefined {
    const value = this.#told?.value;
    this.#told = null;
    return value;
  }
}
