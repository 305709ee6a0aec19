import { useQueryClient } from '@tanstack/react-query';
import {
  cambiarPermisoDirecto,
  compartirConEmail,
  revocarAcceso,
  revocarTodo,
} from '../../backend/calls/sharing';
import { rowsKey, showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { entreComillas, traducir } from '../../i18n';
import { MIOS, ofrecerDevolver, TEAMS } from '../../items/share';
import type { Permission, PersonaConLaQueComparto } from '../../records/sharing';
import { useCambioRapido } from '../../ui/kit';
import { claveDeLista } from '../listas';
import { claveDe } from '../piezas';
import { useAccionEnCurso } from '../useAccionEnCurso';
import type { Centro } from './tipos';

type Item = PersonaConLaQueComparto['items'][number];

/** What can be done about what one person has. */
export function useDeUnaPersona(
  { user_id: userId, email }: PersonaConLaQueComparto,
  { setAviso }: Centro,
) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { ocupado, correr } = useAccionEnCurso(setAviso);
  const cambiarPermiso = useCambioRapido<Permission>(setAviso);
  const releer = () => client.invalidateQueries({ queryKey: claveDeLista('personas') });

  function mostrarPermiso(item: Item, permission: Permission) {
    void showInReading<PersonaConLaQueComparto[]>(client, claveDeLista('personas'), (people) =>
      people?.map((person) =>
        person.user_id === userId
          ? {
              ...person,
              items: person.items.map((each) =>
                claveDe(each) === claveDe(item) ? { ...each, permiso_directo: permission } : each,
              ),
            }
          : person,
      ),
    );
  }

  async function alternarPermiso(item: Item) {
    const from = item.permiso_directo ?? item.permission;
    const isSettled = await cambiarPermiso(claveDe(item), {
      from,
      to: from === 'view' ? 'edit' : 'view',
      show: (permission) => mostrarPermiso(item, permission),
      save: (value) =>
        cambiarPermisoDirecto(item.recurso, item.recurso_id, userId, value, getToken()),
      error: traducir('No se pudo.'),
    });
    if (isSettled) await releer();
  }

  function quitar(item: Item) {
    const { recurso, recurso_id: id, include_tree, via_teams } = item;
    return correr(claveDe(item), async () => {
      const { sigue_por_team } = await revocarAcceso(recurso, id, userId, getToken());
      if (sigue_por_team) {
        const names = via_teams.map(({ nombre }) => entreComillas(nombre)).join(', ');
        setAviso(`${traducir('Sacaste el acceso directo, pero lo sigue viendo por')} ${names}.`);
      }
      const permission = item.permiso_directo ?? item.permission;
      ofrecerDevolver(recurso, { email, permission, include_tree }, async (to, options) => {
        await compartirConEmail(recurso, id, to, options, getToken());
        await releer();
      });
      await releer();
    });
  }

  return {
    ocupado,
    alternarPermiso,
    quitar,
    async revocarTodo() {
      await revocarTodo(userId, getToken());
      await Promise.all([releer(), client.invalidateQueries({ queryKey: rowsKey(TEAMS, MIOS) })]);
    },
  };
}
