/** An answer other than success, in words that the person asking can use. It never leaves the server as a 2xx. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly code?: string,
    /** Further fields of the reply, for instance how many attempts are left. */
    readonly fields: Record<string, unknown> = {},
  ) {
    super(message);
    if (status < 400) throw new Error(`A refusal cannot have status ${status}`);
  }
}

export function refuse(
  status: number,
  message: string,
  code?: string,
  fields?: Record<string, unknown>,
): never {
  throw new Refusal(status, message, code, fields);
}

/** What any failure looks like from outside: always JSON, and nothing of the server's insides. */
export function refusalReply(error: unknown, where: string): Response {
  if (error instanceof Refusal) {
    const { status, message, code, fields } = error;
    return Response.json(
      { ...fields, success: false, error: message, ...(code ? { code } : {}) },
      { status },
    );
  }
  console.error(`[${where}]`, error);
  return Response.json(
    { success: false, error: 'Algo falló en el servidor. Probá de nuevo.' },
    { status: 500 },
  );
}
