import { useQuery } from '@tanstack/react-query';
import { UsersRound, X } from 'lucide-react';
import { type ComponentType, useCallback, useId, useMemo, useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { bringIntoView } from '../../ui/bringIntoView';
import { DialogFrame } from '../../ui/DialogFrame';
import { LAYERS } from '../../ui/layers';
import { useLectura } from '../listas';
import styles from './Centro.module.css';
import { PestaniaAtlas } from './PestaniaAtlas';
import { PestaniaConmigo } from './PestaniaConmigo';
import { PestaniaPendientes } from './PestaniaPendientes';
import { PestaniaPersonas } from './PestaniaPersonas';
import { PestaniaTeams } from './teams/PestaniaTeams';
import { type Centro, type Destino, type Eleccion, PESTANIAS, type Pestania } from './tipos';

interface CentroDeCompartidosProps {
  isOpen: boolean;
  onClose: () => void;
  inicial: Destino;
}

const PANELES: Record<Pestania, ComponentType<{ centro: Centro }>> = {
  teams: PestaniaTeams,
  personas: PestaniaPersonas,
  conmigo: PestaniaConmigo,
  pendientes: PestaniaPendientes,
  atlas: PestaniaAtlas,
};

/** Who has what of the user, and the other way round, in all workspaces at once. */
export function CentroDeCompartidos({ isOpen, onClose, inicial }: CentroDeCompartidosProps) {
  const [destino, setDestino] = useState<Destino | null>(null);
  const [pestania, setPestania] = useState<Pestania>('teams');
  const [aviso, setAviso] = useState('');
  const [eleccion, setEleccion] = useState<Eleccion>({
    team: null,
    persona: null,
    quien: null,
    pendientes: 'para_vos',
    atlas: 'mios',
  });
  const elegir = useCallback(
    (chosen: Partial<Eleccion>) => setEleccion((before) => ({ ...before, ...chosen })),
    [],
  );
  const entrar = useCallback((next: Pestania) => {
    setPestania(next);
    setAviso('');
  }, []);
  if (destino !== inicial) {
    setDestino(inicial);
    entrar(inicial.pestania);
    elegir({ team: inicial.teamId });
  }
  const centro = useMemo<Centro>(
    () => ({
      eleccion,
      elegir,
      aviso,
      setAviso,
      cerrar: onClose,
      irATeam(id) {
        elegir({ team: id });
        entrar('teams');
      },
    }),
    [eleccion, elegir, aviso, onClose, entrar],
  );
  return isOpen ? <Dialogo centro={centro} pestania={pestania} onPestania={entrar} /> : null;
}

interface DialogoProps {
  centro: Centro;
  pestania: Pestania;
  onPestania: (id: Pestania) => void;
}

function Dialogo({ centro, pestania, onPestania }: DialogoProps) {
  const titleId = useId();
  const porAceptar = usePorAceptar();
  const Panel = PANELES[pestania];
  return (
    <DialogFrame
      labelledBy={titleId}
      dim={0.5}
      zIndex={LAYERS.sectionedDialog}
      className={styles.dialog}
      onClose={centro.cerrar}
    >
      <header className={styles.header}>
        <span className={styles.badge}>
          <UsersRound size={18} aria-hidden="true" />
        </span>
        <div className={styles.titles}>
          <h2 id={titleId}>{traducir('Teams')}</h2>
          <p>{PESTANIAS.find(({ id }) => id === pestania)?.bajada}</p>
        </div>
        <IconButton label={traducir('Cerrar')} onClick={centro.cerrar}>
          <X size={18} />
        </IconButton>
      </header>
      <nav className={styles.tabs} aria-labelledby={titleId}>
        {PESTANIAS.map(({ id, label }) => (
          <button
            key={id}
            ref={id === pestania ? bringIntoView : undefined}
            type="button"
            aria-current={id === pestania ? 'page' : undefined}
            onClick={() => onPestania(id)}
          >
            {label}
            {id === 'pendientes' && porAceptar > 0 && <span>{porAceptar}</span>}
          </button>
        ))}
      </nav>
      <Panel centro={centro} />
    </DialogFrame>
  );
}

/** How much waits for a yes, in both directions. */
function usePorAceptar(): number {
  const { data } = useQuery({ ...useLectura('pendientes'), staleTime: 0 });
  return (data?.para_vos.length ?? 0) + (data?.de_vos.length ?? 0);
}
