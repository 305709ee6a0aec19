import { useQueryClient } from '@tanstack/react-query';
import { ExternalLink, LogOut } from 'lucide-react';
import { useState } from 'react';
import { dejarDeTener } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { PermisoConmutable } from '../../items/share';
import { searchBy } from '../../records/search';
import type { CompartidoConmigo, Recurso } from '../../records/sharing';
import { IconButton } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import { CajaDeGrupo, FilaDeGrupo } from '../Grupo';
import { claveDeLista, useListado } from '../listas';
import { agruparPor, pestaniaElegida, usePaginaDeLista } from '../lists';
import {
  claveDe,
  cosas,
  FilaDeRecurso,
  MostrarMas,
  Renglon,
  SeccionConTitulo,
  Subpestanias,
} from '../piezas';
import { RECURSOS_COMPARTIDOS } from '../sharedKinds';
import { useAccionEnCurso } from '../useAccionEnCurso';
import styles from './Centro.module.css';
import { EstadoVacioDelCentro } from './EstadoVacioDelCentro';
import { Buscador, Paneles } from './Paneles';
import type { Centro } from './tipos';

/** "Compartido con vos": what others let the user have, by who and by kind. */
export function PestaniaConmigo({ centro }: { centro: Centro }) {
  const { data = [], isPending, error } = useListado('conmigo');
  const [texto, setTexto] = useState('');
  const { quien } = centro.eleccion;
  const query = texto.trim();
  const senders = agruparPor(data, ({ de }) => de).sort((one, other) =>
    one.clave.localeCompare(other.clave),
  );
  const pagina = usePaginaDeLista(senders, '');
  const shown = data
    .filter((item) => quien === null || (item.de ?? '') === quien)
    .filter(byText(query));

  return (
    <Paneles
      centro={centro}
      cargando={isPending}
      fallo={{ error, texto: traducir('No se pudo cargar lo que te compartieron.') }}
      lista={
        <>
          <Buscador
            texto={texto}
            onTexto={setTexto}
            placeholder={traducir('Buscar archivo, persona o team…')}
          />
          <Renglon
            titulo={traducir('Todo')}
            bajada={cosas(data.length)}
            elegido={quien === null}
            onClick={() => centro.elegir({ quien: null })}
          />
          {data.length > 0 && <h3>{traducir('De')}</h3>}
          {pagina.visibles.map(({ clave, items }) => (
            <Renglon
              key={clave}
              titulo={clave || traducir('Otra persona')}
              bajada={cosas(items.length)}
              inicial={clave}
              elegido={quien === clave}
              onClick={() => centro.elegir({ quien: clave })}
            />
          ))}
          <MostrarMas pagina={pagina} />
        </>
      }
    >
      {data.length === 0 ? (
        <EstadoVacioDelCentro
          titulo={traducir('Nadie te compartió nada todavía')}
          texto={traducir(
            'Cuando alguien te comparta un documento, un recap o un tablero —directo o por un team—, aparece acá, en todos tus espacios.',
          )}
        />
      ) : (
        <Recibidos items={shown} centro={centro} filtro={`${quien}:${query}`} />
      )}
    </Paneles>
  );
}

const byText = searchBy<CompartidoConmigo>(({ nombre, de, via_teams }) => [
  nombre,
  de,
  ...via_teams.map((team) => team.nombre),
]);

interface RecibidosProps {
  items: readonly CompartidoConmigo[];
  centro: Centro;
  filtro: string;
}

function Recibidos({ items, centro, filtro }: RecibidosProps) {
  const [wanted, setWanted] = useState<string | null>(null);
  const clases = RECURSOS_COMPARTIDOS.map(({ recurso, titulo, ayuda }) => ({
    id: recurso,
    label: titulo,
    ayuda,
    n: items.filter((item) => item.recurso === recurso).length,
  }));
  const clase = pestaniaElegida(clases, wanted as Recurso | null);
  const ofKind = items.filter(({ recurso }) => recurso === clase);
  const pagina = usePaginaDeLista(ofKind, `${filtro}:${clase}`);
  return (
    <>
      <Subpestanias opciones={clases} elegida={clase} onElegir={setWanted} />
      <SeccionConTitulo ayuda={clases.find(({ id }) => id === clase)?.ayuda}>
        {ofKind.length === 0 ? (
          <p className={styles.quiet}>
            {items.length === 0
              ? traducir('Nada coincide con la búsqueda.')
              : traducir('Nada de este tipo.')}
          </p>
        ) : (
          <CajaDeGrupo>
            {pagina.visibles.map((item) => (
              <Recibido key={claveDe(item)} item={item} centro={centro} />
            ))}
          </CajaDeGrupo>
        )}
        <MostrarMas pagina={pagina} />
      </SeccionConTitulo>
    </>
  );
}

function Recibido({ item, centro }: { item: CompartidoConmigo; centro: Centro }) {
  const { recurso, de, workspace, directo, via_teams: teams } = item;
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { ocupado, correr } = useAccionEnCurso(centro.setAviso);
  const details = [
    de && `${traducir('de')} ${de}`,
    !workspace && traducir('sin ubicar todavía'),
  ].filter(Boolean);

  function abrir() {
    centro.cerrar();
    sendWindowEvent('qv:abrir-en-workspace', {
      ws: item.workspace_id,
      evento: recurso === 'meeting' ? 'qv:chat-open-recap' : 'qv:chat-open-document',
      detail: { id: Number(item.recurso_id) },
    });
  }
  const dejar = () =>
    correr('dejar', () =>
      dejarDeTener(recurso, item.recurso_id, getToken()).finally(() =>
        client.invalidateQueries({ queryKey: claveDeLista('conmigo') }),
      ),
    );

  return (
    <FilaDeGrupo atenuada={ocupado !== null}>
      <FilaDeRecurso
        {...item}
        detalle={details.join(' · ')}
        espacios={[
          { nombre: item.origen_workspace, prefijo: traducir('su espacio') },
          { nombre: workspace, prefijo: traducir('→ tu espacio') },
        ]}
      >
        {teams.map(({ id, nombre }) => (
          <button
            key={id}
            type="button"
            className={styles.teamLink}
            title={traducir('Te llega por este team')}
            onClick={() => centro.irATeam(id)}
          >
            {nombre}
          </button>
        ))}
        <PermisoConmutable permission={item.permission} />
        {recurso !== 'board' && (
          <IconButton label={traducir('Abrir')} size="sm" onClick={abrir}>
            <ExternalLink size={14} />
          </IconButton>
        )}
        {directo && teams.length === 0 && (
          <IconButton
            label={traducir(
              'Dejar de tenerlo (no lo borra: sólo deja de estar compartido con vos)',
            )}
            size="sm"
            disabled={ocupado !== null}
            onClick={dejar}
          >
            {ocupado ? <Spinner size="xs" color="current" /> : <LogOut size={14} />}
          </IconButton>
        )}
      </FilaDeRecurso>
    </FilaDeGrupo>
  );
}
