import { useQuery } from '@tanstack/react-query';
import type { LucideIcon } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { useAuth } from '../../backend/session';
import { useWindowEvents } from '../../backend/useWindowEvents';
import type { NavItem } from '../../backend/windowEvents';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { EstadoVacio, type SeccionConBusqueda, useSectionSearch } from '../../ui/kit';
import { FichaAbierta } from './FichaAbierta';
import { FUENTES, type NombreDeFuente } from './fuentes';
import { ListaDeFichas } from './ListaDeFichas';
import styles from './SeccionPendiente.module.css';

/** Something that the section is asked to open. */
export interface Abrir {
  fuente: NombreDeFuente;
  id: RowId;
  /** Makes a repeated wish a new one. */
  vez?: number;
}

interface SeccionPendienteProps {
  nombre: string;
  Icono: LucideIcon;
  /** What there already is of it. */
  fuente?: NombreDeFuente;
  busqueda?: SeccionConBusqueda;
  isActive?: boolean;
  abrir?: Abrir | null;
  onTomado?: () => void;
}

/**
 * Stands where this version has no section yet. It says so and shows what the workspace holds, so
 * that links, Back and the palette already lead to the right thing.
 */
export function SeccionPendiente(props: SeccionPendienteProps) {
  const { selectedWorkspaceId } = useWorkspace();
  if (!selectedWorkspaceId) return null;
  return <Seccion key={selectedWorkspaceId} {...props} workspaceId={selectedWorkspaceId} />;
}

function Seccion({
  nombre,
  Icono,
  fuente,
  busqueda,
  isActive = true,
  abrir,
  onTomado,
  workspaceId,
}: SeccionPendienteProps & { workspaceId: string }) {
  const [abierta, setAbierta] = useState<Abrir | null>(null);
  const [texto, setTexto] = useState('');
  const { fichas, isLoading } = useFichas(abierta?.fuente ?? fuente, workspaceId, isActive);
  const ficha =
    abierta &&
    (fichas.find(({ id }) => isSame(id, abierta.id)) ??
      FUENTES[abierta.fuente].suelta?.(abierta.id) ??
      null);

  const tomar = useEffectEvent(() => {
    if (!abrir) return;
    setAbierta(abrir);
    onTomado?.();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new wish.
  useEffect(() => tomar(), [abrir?.fuente, abrir?.id, abrir?.vez]);
  useWindowEvents({
    'qv:select-meeting': ({ id }) => fuente === 'recap' && setAbierta({ fuente, id }),
    'qv:highlight-task': ({ taskId: id }) => fuente === 'tarea' && setAbierta({ fuente, id }),
  });

  const nav = fuente && FUENTES[fuente].nav;
  const cerrar = () => setAbierta(null);
  return (
    <div className={styles.scroll}>
      {nav && (
        <EnLaDireccion
          tipo={nav}
          valor={ficha && abierta?.fuente === fuente ? ficha.id : null}
          onCerrar={cerrar}
        />
      )}
      {busqueda && <BuscadaDesdeAfuera seccion={busqueda} onBuscar={setTexto} />}
      <div className={styles.column}>
        {abierta ? (
          <FichaAbierta
            key={`${abierta.fuente} ${abierta.id}`}
            fuente={abierta.fuente}
            ficha={ficha}
            isLoading={isLoading}
            workspaceId={workspaceId}
            onCerrar={cerrar}
          />
        ) : (
          <>
            <EstadoVacio
              icon={<Icono size={30} strokeWidth={1.5} aria-hidden="true" />}
              title={nombre}
              subtitle={traducir('Esta sección todavía no está en esta versión.')}
            />
            {fuente && (
              <ListaDeFichas
                fichas={fichas}
                texto={texto}
                onTexto={setTexto}
                onElegir={(id) => setAbierta({ fuente, id })}
              />
            )}
          </>
        )}
      </div>
    </div>
  );
}

/** Read again whenever the section is shown: what others make shows in it then. */
function useFichas(fuente: NombreDeFuente | undefined, workspaceId: string, isActive: boolean) {
  const { getToken } = useAuth();
  const { data = [], isLoading } = useQuery({
    queryKey: ['seccion-pendiente', workspaceId, fuente],
    queryFn: () => (fuente ? FUENTES[fuente].lista(workspaceId, getToken()) : []),
    enabled: isActive && fuente !== undefined,
    staleTime: 0,
    networkMode: 'always',
  });
  return { fichas: data, isLoading };
}

interface EnLaDireccionProps {
  tipo: NavItem;
  valor: RowId | null;
  onCerrar: () => void;
}

function EnLaDireccion({ tipo, valor, onCerrar }: EnLaDireccionProps) {
  useReportOpenItem(tipo, valor);
  useCloseItemOnNav(tipo, onCerrar);
  return null;
}

interface BuscadaDesdeAfueraProps {
  seccion: SeccionConBusqueda;
  onBuscar: (texto: string) => void;
}

function BuscadaDesdeAfuera({ seccion, onBuscar }: BuscadaDesdeAfueraProps) {
  useSectionSearch(seccion, onBuscar);
  return null;
}

const isSame = (a: RowId, b: RowId) => String(a).toLowerCase() === String(b).toLowerCase();
