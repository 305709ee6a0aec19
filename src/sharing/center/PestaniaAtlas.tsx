import { useQueryClient } from '@tanstack/react-query';
import { Unlink } from 'lucide-react';
import { linkEntityUserRespond, linkEntityUserUnlink } from '../../backend/calls/entityLinks';
import { reenviarAviso } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { entreComillas, traducir } from '../../i18n';
import { PermisoConmutable } from '../../items/share';
import type { VinculosDelAtlas } from '../../records/sharing';
import { IconButton } from '../../ui/Button';
import { FilaDeGrupo } from '../Grupo';
import { COMPARTIDOS, useListado } from '../listas';
import { Agrupados, cuenta, deQuien, EstadoDeAceptacion, FilaDeRecurso, Renglon } from '../piezas';
import { useAccionEnCurso } from '../useAccionEnCurso';
import { Aceptar } from './Aceptar';
import { EstadoVacioDelCentro } from './EstadoVacioDelCentro';
import { Paneles } from './Paneles';
import { Reenviar } from './Reenviar';
import type { Centro } from './tipos';

const NADA: VinculosDelAtlas = { mios: [], conmigo: [], mis_espacios: [] };

/** People of atlases that are somebody with an account. */
export function PestaniaAtlas({ centro }: { centro: Centro }) {
  const { data, isPending, error } = useListado('atlas');
  const { atlas: seccion } = centro.eleccion;
  const Seccion = seccion === 'mios' ? Mios : Conmigo;
  return (
    <Paneles
      centro={centro}
      cargando={isPending}
      fallo={{ error, texto: traducir('No se pudieron cargar los vínculos del Atlas.') }}
      lista={
        <>
          <Renglon
            titulo={traducir('Personas de tu Atlas')}
            bajada={
              data && cuenta(data.mios.length, traducir('1 vinculada'), traducir('vinculadas'))
            }
            elegido={seccion === 'mios'}
            onClick={() => centro.elegir({ atlas: 'mios' })}
          />
          <Renglon
            titulo={traducir('Te vincularon')}
            bajada={
              data && cuenta(data.conmigo.length, traducir('1 vínculo'), traducir('vínculos'))
            }
            elegido={seccion === 'conmigo'}
            onClick={() => centro.elegir({ atlas: 'conmigo' })}
          />
        </>
      }
    >
      <Seccion vinculos={data ?? NADA} centro={centro} />
    </Paneles>
  );
}

interface SeccionProps {
  vinculos: VinculosDelAtlas;
  centro: Centro;
}

function useVinculos({ setAviso }: Centro) {
  const client = useQueryClient();
  const { ocupado, hecho, correr } = useAccionEnCurso(setAviso);
  const cambiar = (id: number, accion: () => Promise<unknown>) =>
    correr(String(id), async () => {
      await accion();
      await client.invalidateQueries({ queryKey: COMPARTIDOS });
    });
  return { ocupado, hecho, correr, cambiar };
}

function Mios({ vinculos: { mios }, centro }: SeccionProps) {
  const { getToken } = useAuth();
  const { ocupado, hecho, correr, cambiar } = useVinculos(centro);
  if (mios.length === 0) {
    return (
      <EstadoVacioDelCentro
        titulo={traducir('Ninguna persona de tu Atlas está vinculada')}
        texto={traducir(
          'Vincular una persona del Atlas a su cuenta de Quorvanelle le deja ver las tareas y documentos asociados a esa persona. Se hace desde la ficha de la persona en el Atlas.',
        )}
      />
    );
  }
  return (
    <Agrupados
      items={mios}
      por={({ workspace }) => workspace}
      titulo={(espacio) => `${traducir('En tu espacio')} ${entreComillas(espacio)}`}
    >
      {({ id, nombre, email, user_id: userId, workspace, estado, ...link }) => {
        const isRunning = ocupado === String(id);
        return (
          <FilaDeGrupo key={id} atenuada={isRunning}>
            <FilaDeRecurso recurso="atlas" nombre={nombre} detalle={email} workspace={workspace}>
              <EstadoDeAceptacion estado={estado} />
              <PermisoConmutable permission={link.permission} />
              {estado !== 'aceptado' && userId && (
                <Reenviar
                  hecho={String(id) in hecho}
                  ocupado={isRunning}
                  onClick={() =>
                    correr(String(id), () => reenviarAviso('atlas', id, userId, getToken()), {
                      rotulo: 'reenviado',
                    })
                  }
                />
              )}
              <IconButton
                label={traducir('Desvincular')}
                size="sm"
                disabled={isRunning}
                onClick={() =>
                  cambiar(id, () => linkEntityUserUnlink(link.workspace_id, id, getToken()))
                }
              >
                <Unlink size={14} />
              </IconButton>
            </FilaDeRecurso>
          </FilaDeGrupo>
        );
      }}
    </Agrupados>
  );
}

function Conmigo({ vinculos: { conmigo, mis_espacios }, centro }: SeccionProps) {
  const { getToken } = useAuth();
  const { ocupado, cambiar } = useVinculos(centro);
  if (conmigo.length === 0) {
    return (
      <EstadoVacioDelCentro
        titulo={traducir('Nadie te vinculó en su Atlas')}
        texto={traducir(
          'Si alguien te vincula a una persona de su Atlas, ves acá de quién es, desde qué espacio, y lo aceptás o lo rechazás.',
        )}
      />
    );
  }
  return (
    <Agrupados items={conmigo} por={({ de }) => de} titulo={deQuien}>
      {({ id, nombre, origen_workspace, workspace, estado }) => {
        const isRunning = ocupado === String(id);
        const isAccepted = estado === 'aceptado';
        return (
          <FilaDeGrupo key={id} atenuada={isRunning}>
            <FilaDeRecurso
              recurso="atlas"
              nombre={`${traducir('Te vinculó como')} ${entreComillas(nombre)}`}
              espacios={[
                { nombre: origen_workspace, prefijo: traducir('su espacio') },
                { nombre: isAccepted ? workspace : null, prefijo: traducir('→ tu espacio') },
              ]}
            >
              <EstadoDeAceptacion estado={estado} />
              {!isAccepted && (
                <Aceptar
                  espacios={mis_espacios}
                  ocupado={isRunning}
                  onAceptar={(workspaceId) =>
                    cambiar(id, () => linkEntityUserRespond(id, true, getToken(), workspaceId))
                  }
                />
              )}
              <IconButton
                label={isAccepted ? traducir('Desvincularme') : traducir('Rechazar')}
                size="sm"
                disabled={isRunning}
                onClick={() => cambiar(id, () => linkEntityUserRespond(id, false, getToken()))}
              >
                <Unlink size={14} />
              </IconButton>
            </FilaDeRecurso>
          </FilaDeGrupo>
        );
      }}
    </Agrupados>
  );
}
