import type { OpcionesDeCompartir } from '../../backend/calls/sharing';
import { traducir } from '../../i18n';
import type { Permission, Recurso } from '../../records/sharing';
import { ofrecerDeshacer } from '../../ui/kit';

interface Quitado {
  email: string;
  permission: Permission;
  include_tree?: boolean;
}

/** Says that somebody doesn't have a thing any more, and offers to give it back as they had it. */
export function ofrecerDevolver(
  recurso: Recurso,
  { email, permission, include_tree: includeTree = false }: Quitado,
  devolver: (email: string, options: OpcionesDeCompartir) => Promise<unknown>,
): void {
  const options = {
    permission,
    ...(recurso === 'document' && { includeTree }),
    // Its owner agreed to whatever a board shows when it was shared first.
    ...(recurso === 'board' && { confirmarTodo: true, confirmarExternas: true }),
  };
  ofrecerDeshacer({
    message: `${traducir('Acceso revocado a')} ${email}`,
    onUndo: async () => void (await devolver(email, options)),
  });
}
