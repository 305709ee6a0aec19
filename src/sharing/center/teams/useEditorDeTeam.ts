import { useQueryClient } from '@tanstack/react-query';
import {
  actualizarTeam,
  cambiarPermisoEnTeam,
  compartirConTeam,
  quitarDeTeam,
  sacarDelTeam,
  sumarAlTeam,
} from '../../../backend/calls/sharing';
import { changeRows, rowsKey, showChoice } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import { entreComillas, traducir } from '../../../i18n';
import { MIOS, TEAMS, textoDeInvitacion } from '../../../items/share';
import type {
  CompartidoConTeam,
  DetalleDeTeam,
  MiembroDeTeam,
  Permission,
  Team,
} from '../../../records/sharing';
import { ofrecerDeshacer, useCambioRapido } from '../../../ui/kit';
import { textoDeError } from '../../../ui/textoDeError';
import { COMPARTIDOS } from '../../listas';
import { claveDe } from '../../piezas';
import { useAccionEnCurso } from '../../useAccionEnCurso';
import type { Centro } from '../tipos';
import { TEAM } from './useTeams';

/** What the owner of a team changes in it. */
export function useEditorDeTeam({ id }: DetalleDeTeam['team'], { setAviso }: Centro) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { ocupado, correr } = useAccionEnCurso(setAviso);
  const cambiarPermiso = useCambioRapido<Permission>(setAviso);

  const cambiar = <Saved>(
    save: () => Promise<Saved>,
    settle: (detalle: DetalleDeTeam, saved: Saved) => DetalleDeTeam,
  ) =>
    changeRows(client, TEAM, id, {
      save,
      settle: (rows, saved) => rows.map((detalle) => settle(detalle, saved)),
    });
  /** The team as it is now, its line in the list, and what its people have. */
  const releer = () =>
    Promise.all(
      [rowsKey(TEAM, id), rowsKey(TEAMS, MIOS), COMPARTIDOS].map((queryKey) =>
        client.invalidateQueries({ queryKey }),
      ),
    );

  const alternar = (
    clave: string,
    from: Permission,
    con: (detalle: DetalleDeTeam, permission: Permission) => DetalleDeTeam,
    save: (permission: Permission) => Promise<unknown>,
  ) =>
    cambiarPermiso(clave, {
      from,
      save,
      to: from === 'view' ? 'edit' : 'view',
      show: (permission) =>
        showChoice(client, TEAM, id, `permission of ${clave}`, (rows) =>
          rows.map((detalle) => con(detalle, permission)),
        ),
      error: traducir('No se pudo.'),
    });

  return {
    ocupado,
    /** Answers whether it was saved. */
    async guardar(change: Partial<Pick<Team, 'nombre' | 'descripcion'>>): Promise<boolean> {
      try {
        await cambiar(
          () => actualizarTeam(id, change, getToken()),
          (detalle, { team }) => ({ ...detalle, team }),
        );
        await client.invalidateQueries({ queryKey: rowsKey(TEAMS, MIOS) });
        return true;
      } catch (error) {
        setAviso(textoDeError(error, traducir('No se pudo.')));
        return false;
      }
    },
    async sumar(email: string, permission: Permission): Promise<boolean> {
      setAviso('');
      try {
        await cambiar(
          () => sumarAlTeam(id, email, permission, getToken()),
          (detalle, { miembro }) => ({
            ...detalle,
            miembros: [...sinMiembro(detalle, miembro.user_id), miembro],
          }),
        );
        await releer();
        return true;
      } catch (error) {
        setAviso(textoDeInvitacion(error, traducir('No se pudo.')));
        return false;
      }
    },
    alternarMiembro: ({ user_id: userId, permission: from }: MiembroDeTeam) =>
      alternar(
        userId,
        from,
        (detalle, permission) => ({
          ...detalle,
          miembros: detalle.miembros.map((each) =>
            each.user_id === userId ? { ...each, permission } : each,
          ),
        }),
        (permission) => cambiarPermisoEnTeam(id, userId, permission, getToken()),
      ),
    sacar: ({ user_id: userId, email, permission }: MiembroDeTeam) =>
      correr(`m:${userId}`, async () => {
        await cambiar(
          () => sacarDelTeam(id, userId, getToken()),
          (detalle) => ({ ...detalle, miembros: sinMiembro(detalle, userId) }),
        );
        if (email) {
          ofrecerDeshacer({
            message: `${email} ${traducir('ya no está en el team')}`,
            onUndo: async () => {
              await sumarAlTeam(id, email, permission, getToken());
              await releer();
            },
          });
        }
        await releer();
      }),
    alternarCosa: (item: CompartidoConTeam) =>
      alternar(
        claveDe(item),
        item.permission,
        (detalle, permission) => ({
          ...detalle,
          compartidos: detalle.compartidos.map((each) =>
            claveDe(each) === claveDe(item) ? { ...each, permission } : each,
          ),
        }),
        (permiso) => compartirConTeam(id, item.recurso, item.recurso_id, { permiso }, getToken()),
      ),
    quitar: (item: CompartidoConTeam) =>
      correr(`c:${claveDe(item)}`, async () => {
        const { recurso, recurso_id: thing, permission: permiso, include_tree } = item;
        await cambiar(
          () => quitarDeTeam(id, recurso, thing, getToken()),
          (detalle) => ({
            ...detalle,
            compartidos: detalle.compartidos.filter((each) => claveDe(each) !== claveDe(item)),
          }),
        );
        ofrecerDeshacer({
          message: `${entreComillas(item.nombre)} ${traducir('ya no está compartido con el team')}`,
          onUndo: async () => {
            const tree = recurso === 'document' ? { incluirArbol: include_tree } : {};
            await compartirConTeam(id, recurso, thing, { permiso, ...tree }, getToken());
            await releer();
          },
        });
        await releer();
      }),
  };
}

const sinMiembro = ({ miembros }: DetalleDeTeam, userId: string) =>
  miembros.filter(({ user_id }) => user_id !== userId);

export type EdicionDeTeam = ReturnType<typeof useEditorDeTeam>;
