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
  if (error instanceof Refusal) {
    const { status, message, code, fields } = error;
    return Response.json(
      { ...fields, success: false, error: message, ...(code ? { code } : {}) },
      { status },
    );
  }
  console.error(`[${where}]`, error);
  const { status, message } = databaseRefusal(error) ?? unexplained;
  return Response.json({ success: false, error: message }, { status });
}

const unexplained = { status: 500, message: 'Algo falló en el servidor. Probá de nuevo.' };

/** What the database can't take in is the sender's fault, and what it has no room for nobody's. */
function databaseRefusal(error: unknown): { status: number; message: string } | null {
  const kind = error instanceof QueryError ? error.code?.slice(0, 2) : undefined;
  if (kind === '22' || kind === '54') {
    return { status: 400, message: 'El pedido trae algo que no se puede guardar.' };
  }
  if (kind !== '53') return null;
  return { status: 507, message: 'El servidor no tiene más lugar: avisale a quien lo administra.' };
}
