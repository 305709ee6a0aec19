export const logDiar = (...values: unknown[]): void =>
  console.log('%c[diar]', 'color: #9e58ff; font-weight: 600', ...values);
