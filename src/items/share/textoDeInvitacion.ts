import { ServerFunctionError } from '../../backend/caller';
import { traducir } from '../../i18n';
import { textoDeError } from '../../ui/textoDeError';

/** Why somebody couldn't be let in, and how it goes on where they have no account yet. */
export function textoDeInvitacion(error: unknown, otherwise: string): string {
  const text = textoDeError(error, otherwise);
  if (!(error instanceof ServerFunctionError && error.code === 'sin_cuenta')) return text;
  const address = `${window.location.origin}/signup`;
  return `${text} ${traducir('Pedile que cree la suya en {{address}} y después invitala.', { address })}`;
}
