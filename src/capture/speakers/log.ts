/** The steps from a finished recording to its speakers, for whoever looks into why one went wrong. */
export const logDiarFinalize = (...values: unknown[]): void =>
  console.log('%c[diar:finalize]', 'color: #9e58ff; font-weight: 600', ...values);
