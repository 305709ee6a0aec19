import { Refusal } from '../refusal';

/** What a provider means by its status, and what can be done about it. */
const known: { is: (status: number, body: string) => boolean; refusal: () => Refusal }[] = [
  {
    // The application shows its notice about credit by this number.
    is: (status, body) => status === 402 || /insufficient[_ ](quota|balance|credit)/i.test(body),
    refusal: () =>
      new Refusal(402, 'El proveedor del modelo de lenguaje dice que no queda saldo (402).'),
  },
  {
    is: (status) => status === 429,
    refusal: () =>
      new Refusal(429, 'El modelo de lenguaje está saturado (429). Probá de nuevo en un minuto.'),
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
    is: (status) => status === 413,
    refusal: () => new Refusal(413, 'El texto es demasiado largo para el modelo de lenguaje.'),
  },
];

export function failureOf(status: number, body: string): Refusal {
  console.error(`[ai] the model answered ${status}: ${body.slice(0, 500)}`);
  const found = known.find(({ is }) => is(status, body));
  return found?.refusal() ?? new Refusal(502, 'El modelo de lenguaje falló. Probá de nuevo.');
}
