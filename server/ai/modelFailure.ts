import { Refusal } from '../refusal';

/** It answers others; whoever can wait asks again. */
export class Saturated extends Refusal {
  /** Seconds until then, where it says so. */
  constructor(readonly after: number | null) {
    super(429, 'El modelo de lenguaje está saturado (429). Probá de nuevo en un minuto.');
  }
}

export const unfinished = () =>
  new Refusal(502, 'El modelo de lenguaje no llegó a terminar: el texto es demasiado largo.');

/** What a provider means by its status, and what can be done about it. */
const known: {
  is: (status: number, body: string) => boolean;
  refusal: (after: number | null) => Refusal;
}[] = [
  {
    // The application shows its notice about credit by this number.
    is: (status, body) => status === 402 || /insufficient[_ ](quota|balance|credit)/i.test(body),
    refusal: () =>
      new Refusal(402, 'El proveedor del modelo de lenguaje dice que no queda saldo (402).'),
  },
  {
    is: (status) => status === 429 || status === 503 || status === 529,
    refusal: (after) => new Saturated(after),
  },
  {
    is: (status) => status === 401 || status === 403,
    refusal: () => new Refusal(502, 'El modelo de lenguaje no acepta la clave: revisá AI_KEY.'),
  },
  {
    is: (status) => status === 404,
    refusal: () =>
      new Refusal(502, 'En esa dirección no hay tal modelo de lenguaje: revisá AI_URL y AI_MODEL.'),
  },
  {
    is: (status, body) =>
      status === 413 || /context_(length|size)|context (length|size)/i.test(body),
    refusal: () =>
      new Refusal(
        413,
        'El texto es demasiado largo para el modelo de lenguaje: revisá AI_CONTEXT.',
      ),
  },
];

/** `after` is the header that says when to ask again: in so many seconds, or at a time. */
export function failureOf(status: number, body: string, after: string | null = null): Refusal {
  console.error(`[ai] the model answered ${status}: ${body.slice(0, 500)}`);
  const found = known.find(({ is }) => is(status, body));
  const seconds = after ? (Number(after) >= 0 ? Number(after) : secondsUntil(after)) : null;
  return (
    found?.refusal(seconds) ?? new Refusal(502, 'El modelo de lenguaje falló. Probá de nuevo.')
  );
}

function secondsUntil(time: string): number | null {
  const seconds = (Date.parse(time) - Date.now()) / 1000;
  return Number.isNaN(seconds) ? null : Math.max(0, seconds);
}
