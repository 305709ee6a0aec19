import { sinClaves } from '../platform/query';
import { CANALES_DE_VINCULO, type MessagingChannel } from '../records/messaging';

/** What the link in a chat bot's reply carries: which chat wants to be linked, and its code. */
export interface VinculoDeMensajeria {
  canal: MessagingChannel;
  codigo: string;
}

export const LARGO_MINIMO_DE_CODIGO = 6;

export const normalizarCodigoDeVinculo = (text: string | null): string =>
  (text ?? '')
    .toUpperCase()
    .replace(/[^A-Z\d]/g, '')
    .slice(0, 8);

export function vinculoDeQuery(query: string): VinculoDeMensajeria | null {
  const params = new URLSearchParams(query);
  const wanted = params.get('vincular')?.toLowerCase();
  const canal = CANALES_DE_VINCULO.find((channel) => channel === wanted);
  const codigo = normalizarCodigoDeVinculo(params.get('codigo'));
  return canal && codigo.length >= LARGO_MINIMO_DE_CODIGO ? { canal, codigo } : null;
}

/** Takes a link out of the page's address, so that neither a reload nor a bookmark repeats it. */
export function leerVinculoDeMensajeria(): VinculoDeMensajeria | null {
  const { pathname, search } = window.location;
  const link = vinculoDeQuery(search);
  if (!link) return null;

  try {
    window.history.replaceState({}, '', pathname + sinClaves(search, ['vincular', 'codigo']));
  } catch {
    // The link counts all the same.
  }
  return link;
}

type Oyente = (link: VinculoDeMensajeria) => void;

const oyentes = new Set<Oyente>();
let pendiente: VinculoDeMensajeria | null = null;

/** For links that reach the application by another way than the page's address. */
export function publicarVinculo(link: VinculoDeMensajeria | null): boolean {
  if (!link) return false;
  pendiente = link;
  for (const oyente of [...oyentes]) {
    try {
      oyente(link);
    } catch (error) {
      console.error('[vinculos]', error);
    }
  }
  return true;
}

export function suscribirVinculos(oyente: Oyente): () => void {
  oyentes.add(oyente);
  return () => void oyentes.delete(oyente);
}

/** The last one published, once. */
export function tomarVinculoPendiente(): VinculoDeMensajeria | null {
  const link = pendiente;
  pendiente = null;
  return link;
}
