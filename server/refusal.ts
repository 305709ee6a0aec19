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
  const { status, message, code, fields } = refusalOf(error, where);
  return Response.json(
    { ...fields, success: false, error: message, ...(code ? { code } : {}) },
    { status },
  );
}

/** What may be told of a failure; what happened inside is written to the log. */
export const refusalOf = (error: unknown, where: string): Refusal =>
  error instanceof Refusal ? error : failure(error, where);

/** What people hear of a failed query, by the first signs of PostgreSQL's code for it. */
const ofDatabase = [
  // Somebody took away or made the same thing between two steps.
  {
    codes: /^(23503|23505|40)/,
    status: 409,
    message: 'Alguien cambió lo mismo a la vez. Probá de nuevo.',
  },
  { codes: /^(22|23|54)/, status: 400, message: 'El pedido trae algo que no se puede guardar.' },
  { codes: /^53/, status: 507, message: 'El servidor se quedó sin lugar para guardar.' },
];

function failure(error: unknown, where: string): Refusal {
  const { code = '' } = error as { code?: string };
  const isOfDatabase = error instanceof QueryError;
  // Whoever sent it is gone.
  if (code === 'ECONNRESET' && !isOfDatabase) return new Refusal(400, 'El envío se cortó.');

  console.error(`[${where}]`, error);
  if (code === 'ENOSPC') return new Refusal(507, 'El servidor se quedó sin lugar para guardar.');
  if (isOfDatabase && !error.isAnswer) {
    const message = 'La base de datos no responde. Probá de nuevo en un momento.';
    return new Refusal(503, message, 'base_caida');
  }
  const known = isOfDatabase && ofDatabase.find(({ codes }) => codes.test(code));
  if (known) return new Refusal(known.status, known.message);
  return new Refusal(500, 'Algo falló en el servidor. Probá de nuevo.');
}
