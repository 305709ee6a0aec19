import { QueryError } from './database/database';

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
  const refusal = error instanceof Refusal ? error : failure(error, where);
  const { status, message, code, fields } = refusal;
  return Response.json(
    { ...fields, success: false, error: message, ...(code ? { code } : {}) },
    { status },
  );
}

function failure(error: unknown, where: string): Refusal {
  const { code = '' } = error as { code?: string };
  if (error instanceof QueryError) {
    console.error(`[${where}]`, error);
    // The first two signs of PostgreSQL's codes tell whose fault it is: what was sent, or the disk.
    if (/^(22|54)/.test(code))
      return new Refusal(400, 'El pedido trae algo que no se puede guardar.');
    if (/^53/.test(code)) return new Refusal(507, 'El servidor se quedó sin lugar para guardar.');
  } else if (code === 'ECONNRESET') {
    return new Refusal(400, 'El envío se cortó.');
  } else {
    console.error(`[${where}]`, error);
  }
  return new Refusal(500, 'Algo falló en el servidor. Probá de nuevo.');
}
