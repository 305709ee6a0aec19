/** The query without some of its keys; empty when none is left. */
export function sinClaves(query: string, claves: readonly string[]): string {
  const params = new URLSearchParams(query);
  for (const clave of claves) params.delete(clave);
  return comoQuery(params);
}

export function comoQuery(params: URLSearchParams): string {
  const text = params.toString();
  return text && `?${text}`;
}
