import {
  AudioLines,
  Bell,
  Bookmark,
  Check,
  FileText,
  Kanban,
  type LucideIcon,
  SquareCheckBig,
  UserRound,
} from 'lucide-react';
import { createPortal } from 'react-dom';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { besideDialogs } from '../../ui/besideDialogs';
import { LAYERS } from '../../ui/layers';
import { ElegirEspacio } from '../ElegirEspacio';
import { Tarjeta } from '../Tarjeta';
import styles from './NotificacionesEnVivo.module.css';
import {
  type ClaseDeTarjeta,
  type Espacio,
  type NotificacionDeUsuario,
  textosDe,
  ubicableDe,
} from './tarjetas';
import { destinoDe } from './ubicar';
import { useNotificaciones } from './useNotificaciones';

const ICONOS: Record<ClaseDeTarjeta, LucideIcon> = {
  task: SquareCheckBig,
  doc: FileText,
  recap: AudioLines,
  mailclip: Bookmark,
  link: UserRound,
  board: Kanban,
  aviso: Bell,
};

/** Tells the user, wherever they are in the workspace, what others have just done for them. */
export function NotificacionesEnVivo() {
  const { cards, contestar, ubicarEnWorkspace } = useNotificaciones();
  return createPortal(
    // The region stands there before its first text, or it would not be read out.
    <div
      ref={besideDialogs}
      role="status"
      className={styles.stack}
      style={{ zIndex: LAYERS.notices }}
    >
      {cards.map((card) => {
        const { etiqueta, titulo, detalle } = textosDe(card);
        return (
          <Tarjeta
            key={card.id}
            className={styles.card}
            icono={ICONOS[card.kind]}
            etiqueta={etiqueta}
            titulo={titulo}
            onCerrar={() => contestar(card.id)}
          >
            {card.placedIn === null ? (
              detalle && <p>{detalle}</p>
            ) : (
              <p className={styles.placed}>
                <Check size={14} aria-hidden="true" />
                {traducir('Guardado en «{{name}}»', { name: card.placedIn.name })}
              </p>
            )}
            <Destinos card={card} onElegir={(espacio) => ubicarEnWorkspace(card, espacio)} />
            <Abrir
              card={card}
              onAbierta={() => contestar(card.id)}
              onGuardar={(espacio) => ubicarEnWorkspace(card, espacio)}
            />
          </Tarjeta>
        );
      })}
    </div>,
    document.body,
  );
}

interface AbrirProps {
  card: NotificacionDeUsuario;
  onAbierta: () => void;
  onGuardar: (espacio: Espacio) => void;
}

/** Whoever has one workspace finds there from now on what they have opened, with all that lies in it. */
function Abrir({ card, onAbierta, onGuardar }: AbrirProps) {
  const { userWorkspaces } = useWorkspace();
  const abrir = destinoDe(card);
  if (!abrir) return null;
  const [only, ...others] = userWorkspaces;
  const isToKeep = card.kind === 'doc' || card.kind === 'recap';
  return (
    <div className={styles.answer}>
      <Button
        size="sm"
        onClick={() => {
          onAbierta();
          abrir();
          if (only && others.length === 0 && isToKeep) onGuardar(only);
        }}
      >
        {traducir('Abrir')}
      </Button>
    </div>
  );
}

interface DestinosProps {
  card: NotificacionDeUsuario;
  onElegir: (espacio: Espacio) => void;
}

/** Where the thing can go. With one workspace only a board has to be accepted. */
function Destinos({ card, onElegir }: DestinosProps) {
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  if (ubicableDe(card) === undefined || card.placedIn !== null) return null;
  if (userWorkspaces.length > 1) {
    return (
      <ElegirEspacio
        titulo={traducir('¿En qué espacio lo guardás?')}
        ocupado={card.placing}
        onElegir={onElegir}
      />
    );
  }
  const only = userWorkspaces[0] ?? { id: selectedWorkspaceId ?? '', name: '' };
  if (card.kind !== 'board' || !only.id) return null;
  return (
    <div className={styles.answer}>
      <Button
        size="sm"
        variant="primary"
        busy={card.placing}
        icon={<Check size={13} />}
        onClick={() => onElegir(only)}
      >
        {traducir('Aceptar')}
      </Button>
    </div>
  );
}
