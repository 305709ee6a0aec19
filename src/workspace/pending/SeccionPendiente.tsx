import { useQuery } from '@tanstack/react-query';
import type { LucideIcon } from 'lucide-react';
import { useEffect, useEffectEvent, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { useAuth } from '../../backend/session';
import type { NavItem } from '../../backend/windowEvents';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { EstadoVacio, NoSePudoLeer } from '../../ui/kit';
import { nombresDe } from '../palette';
import { FichaAbierta } from './FichaAbierta';
import { type Ficha, FUENTES, type NombreDeFuente } from './fuentes';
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
  isActive = true,
  abrir,
  onTomado,
  workspaceId,
}: SeccionPendienteProps & { workspaceId: string }) {
  const [abierta, setAbierta] = useState<Abrir | null>(null);
  const [ultima, setUltima] = useState<RowId>();
  const [texto, setTexto] = useState('');
  const { fichas, isFetching, isError, releer } = useFichas(workspaceId, isActive);
  const ficha = abierta && encontrar(fichas(abierta.fuente), abierta);

  const tomar = useEffectEvent(() => {
    if (!abrir) return;
    setAbierta(abrir);
    onTomado?.();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new wish.
  useEffect(() => tomar(), [abrir?.fuente, abrir?.id, abrir?.vez]);
  // It may be newer than the list.
  const buscar = useEffectEvent(() => {
    if (abierta && !ficha && !isFetching) releer();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another one is opened.
  useEffect(() => buscar(), [abierta]);

  const nav = fuente && FUENTES[fuente].nav;
  const cerrar = () => {
    setUltima(abierta?.id);
    setAbierta(null);
  };
  return (
    <div className={styles.scroll}>
      {nav && (
        <EnLaDireccion
          tipo={nav}
          valor={ficha && abierta?.fuente === fuente ? ficha.id : null}
          onCerrar={cerrar}
        />
      )}
      <div className={styles.column} data-open={abierta ? '' : undefined}>
        {abierta ? (
          <FichaAbierta
            key={`${abierta.fuente} ${abierta.id}`}
            ficha={ficha}
            isLoading={isFetching}
            onCerrar={cerrar}
          />
        ) : (
          <>
            <EstadoVacio
              icon={<Icono size={30} strokeWidth={1.5} aria-hidden="true" />}
              title={nombre}
              subtitle={traducir('Esta sección todavía no está en esta versión.')}
            />
            {fuente && isError && (
              <NoSePudoLeer
                texto={traducir('No pudimos leer lo que hay en el workspace.')}
                onReintentar={releer}
              />
            )}
            {fuente && (
              <ListaDeFichas
                fichas={fichas(fuente)}
                texto={texto}
                onTexto={setTexto}
                onElegir={(id) => setAbierta({ fuente, id })}
                ultima={ultima}
              />
            )}
          </>
        )}
      </div>
    </div>
  );
}

/** Read again whenever the section is shown: what others make shows in it then. */
function useFichas(workspaceId: string, isActive: boolean) {
  const { getToken } = useAuth();
  const { data, isFetching, isError, refetch } = useQuery({
    ...nombresDe(workspaceId, getToken),
    enabled: isActive,
  });
  return {
    fichas: (fuente: NombreDeFuente) => (data ? FUENTES[fuente].lista(data) : []),
    isFetching,
    isError: isError && !isFetching && !data,
    releer: () => void refetch(),
  };
}

function encontrar(fichas: readonly Ficha[], { id }: Abrir): Ficha | null {
  const wanted = String(id).toLowerCase();
  return fichas.find((ficha) => String(ficha.id).toLowerCase() === wanted) ?? null;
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
