import { useQueryClient } from '@tanstack/react-query';
import { X } from 'lucide-react';
import { linkEntityUserRespond, linkEntityUserUnlink } from '../../backend/calls/entityLinks';
import { dejarDeTener, reenviarAviso, revocarAcceso, ubicar } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { entreComillas, traducir } from '../../i18n';
import { PermisoConmutable } from '../../items/share';
import type { InvitacionPendiente } from '../../records/sharing';
import { IconButton } from '../../ui/Button';
import { FilaDeGrupo } from '../Grupo';
import { COMPARTIDOS, useListado } from '../listas';
import {
  Agrupados,
  claveDe,
  cosas,
  deQuien,
  EstadoDeAceptacion,
  FilaDeRecurso,
  porElTeam,
  Renglon,
} from '../piezas';
import { useAccionEnCurso } from '../useAccionEnCurso';
import { Aceptar } from './Aceptar';
import { EstadoVacioDelCentro } from './EstadoVacioDelCentro';
import { Paneles } from './Paneles';
import { Reenviar } from './Reenviar';
import type { Centro } from './tipos';

const NADA: InvitacionPendiente = { para_vos: [], de_vos: [], mis_espacios: [] };

/** What waits for a yes: the user's own, and that of others. */
export function PestaniaPendientes({ centro }: { centro: Centro }) {
  const { data = NADA, isPending, error } = useListado('pendientes');
  const { pendientes: seccion } = centro.eleccion;
  return (
    <Paneles
      centro={centro}
      cargando={isPending}
      fallo={{ error, texto: traducir('No se pudieron cargar las invitaciones.') }}
      lista={
        <>
          <Renglon
            titulo={traducir('Te invitaron')}
            bajada={`${cosas(data.para_vos.length)} ${traducir('por aceptar')}`}
            elegido={seccion === 'para_vos'}
            onClick={() => centro.elegir({ pendientes: 'para_vos' })}
          />
          <Renglon
            titulo={traducir('Esperando que acepten')}
            bajada={cosas(data.de_vos.length)}
            elegido={seccion === 'de_vos'}
            onClick={() => centro.elegir({ pendientes: 'de_vos' })}
          />
        </>
      }
    >
      {seccion === 'para_vos' ? (
        <ParaVos pendientes={data} centro={centro} />
      ) : (
        <DeVos pendientes={data} centro={centro} />
      )}
    </Paneles>
  );
}

interface SeccionProps {
  pendientes: InvitacionPendiente;
  centro: Centro;
}

/** Whatever was answered, everything that lists what is shared is read anew. */
function useRespuestas({ setAviso }: Centro) {
  const client = useQueryClient();
  const { ocupado, hecho, correr } = useAccionEnCurso(setAviso);
  const responder = (clave: string, accion: () => Promise<unknown>) =>
    correr(clave, async () => {
      await accion();
      await client.invalidateQueries({ queryKey: COMPARTIDOS });
    });
  return { ocupado, hecho, correr, responder };
}

function ParaVos({ pendientes: { para_vos, mis_espacios }, centro }: SeccionProps) {
  const { getToken } = useAuth();
  const { ocupado, responder } = useRespuestas(centro);
  if (para_vos.length === 0) {
    return (
      <EstadoVacioDelCentro
        titulo={traducir('No tenés nada por aceptar')}
        texto={traducir(
          'Cuando alguien te comparta algo o te vincule en su Atlas, aparece acá hasta que elijas en qué espacio tuyo ponerlo.',
        )}
      />
    );
  }
  return (
    <Agrupados items={para_vos} por={({ de }) => de} titulo={deQuien}>
      {(item) => {
        const { recurso, recurso_id: id, directo } = item;
        const clave = claveDe(item);
        const responde = (accept: boolean, workspaceId?: string) =>
          linkEntityUserRespond(Number(id), accept, getToken(), workspaceId);
        const aceptar = (workspaceId: string) =>
          recurso === 'atlas'
            ? responde(true, workspaceId)
            : ubicar(recurso, id, workspaceId, getToken());
        const rechazar = () =>
          recurso === 'atlas' ? responde(false) : dejarDeTener(recurso, id, getToken());
        return (
          <FilaDeGrupo key={clave} atenuada={ocupado === clave}>
            <FilaDeRecurso
              {...item}
              detalle={porElTeam(item.via_teams)}
              espacios={[{ nombre: item.origen_workspace, prefijo: traducir('su espacio') }]}
            >
              <PermisoConmutable permission={item.permission} />
              <Aceptar
                espacios={mis_espacios}
                ocupado={ocupado === clave}
                onAceptar={(workspaceId) => responder(clave, () => aceptar(workspaceId))}
              />
              {directo && (
                <IconButton
                  label={traducir('Rechazar')}
                  size="sm"
                  disabled={ocupado === clave}
                  onClick={() => responder(clave, rechazar)}
                >
                  <X size={14} />
                </IconButton>
              )}
            </FilaDeRecurso>
          </FilaDeGrupo>
        );
      }}
    </Agrupados>
  );
}

function DeVos({ pendientes: { de_vos }, centro }: SeccionProps) {
  const { getToken } = useAuth();
  const { ocupado, hecho, correr, responder } = useRespuestas(centro);
  if (de_vos.length === 0) {
    return (
      <EstadoVacioDelCentro
        titulo={traducir('Nadie tiene nada tuyo por aceptar')}
        texto={traducir(
          'Lo que compartís —o las personas que vinculás en tu Atlas— aparece acá mientras la otra persona no lo acepte, con la opción de reenviarle el aviso.',
        )}
      />
    );
  }
  return (
    <Agrupados
      items={de_vos}
      por={({ workspace }) => workspace}
      titulo={(espacio) =>
        espacio
          ? `${traducir('En tu espacio')} ${entreComillas(espacio)}`
          : traducir('Tus tableros')
      }
    >
      {(item) => {
        const { recurso, recurso_id: id, user_id: userId, directo } = item;
        const clave = `${claveDe(item)}:${userId}`;
        const cancelar = () =>
          recurso === 'atlas'
            ? linkEntityUserUnlink(item.workspace_id, Number(id), getToken())
            : revocarAcceso(recurso, id, userId ?? '', getToken());
        const detalle = [`${traducir('a')} ${item.a}`, porElTeam(item.via_teams)];
        return (
          <FilaDeGrupo key={clave} atenuada={ocupado === clave}>
            <FilaDeRecurso {...item} detalle={detalle.filter(Boolean).join(' · ')}>
              <EstadoDeAceptacion estado="pendiente" />
              {userId && (
                <Reenviar
                  hecho={clave in hecho}
                  ocupado={ocupado === clave}
                  onClick={() =>
                    correr(clave, () => reenviarAviso(recurso, id, userId, getToken()), {
                      rotulo: 'reenviado',
                    })
                  }
                />
              )}
              {directo && (
                <IconButton
                  label={
                    recurso === 'atlas'
                      ? traducir('Desvincular')
                      : traducir('Cancelar la invitación')
                  }
                  size="sm"
                  disabled={ocupado === clave}
                  onClick={() => responder(clave, cancelar)}
                >
                  <X size={14} />
                </IconButton>
              )}
            </FilaDeRecurso>
          </FilaDeGrupo>
        );
      }}
    </Agrupados>
  );
}
