import { Lock, X } from 'lucide-react';
import { traducir } from '../i18n';
import styles from './ChipDeEntidadQuitable.module.css';
import { MentionChip } from './MentionChip';
import type { TamanoDePildora } from './pillStyle';

interface ChipDeEntidadQuitableProps {
  tipo: string;
  nombre: string;
  id: number | string;
  /** Without it the chip stays. */
  onQuitar?: () => void;
  quitarTitle?: string;
  /** Why nobody can take it off here. */
  bloqueo?: string | null;
  tamano?: TamanoDePildora;
}

/** Somebody or something that an item is linked to, with a button that ends the link. */
export function ChipDeEntidadQuitable({
  tipo,
  nombre,
  id,
  onQuitar,
  quitarTitle = traducir('Quitar'),
  bloqueo = null,
  tamano = 'lg',
}: ChipDeEntidadQuitableProps) {
  return (
    <span className={styles.chip}>
      <MentionChip tipo={tipo} nombre={nombre} id={id} tamano={tamano} />
      {bloqueo ? (
        <span role="img" aria-label={bloqueo} title={bloqueo}>
          <Lock size={11} aria-hidden="true" />
        </span>
      ) : (
        onQuitar && (
          <button
            type="button"
            title={quitarTitle}
            aria-label={quitarTitle.includes(nombre) ? quitarTitle : `${quitarTitle}: ${nombre}`}
            onClick={(event) => {
              event.stopPropagation();
              onQuitar();
            }}
          >
            <X size={11} aria-hidden="true" />
          </button>
        )
      )}
    </span>
  );
}
