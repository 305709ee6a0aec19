import { X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { textoDeError } from '../../ui/textoDeError';
import { FilaCargando } from '../Grupo';
import styles from './Centro.module.css';
import type { Centro } from './tipos';

interface PanelesProps {
  centro: Centro;
  /** The left column. */
  lista: ReactNode;
  /** Why what was read could not be, and what to say where that has no words. */
  fallo?: { error: unknown; texto: string } | undefined;
  cargando?: boolean;
  children: ReactNode;
}

/** The two halves of a tab: what there is, and what is chosen of it, under what there is to say. */
export function Paneles({ centro, lista, fallo, cargando = false, children }: PanelesProps) {
  const [dismissed, setDismissed] = useState<unknown>(null);
  const isUnread = fallo?.error && fallo.error !== dismissed;
  const aviso = centro.aviso || (isUnread ? textoDeError(fallo.error, fallo.texto) : '');
  return (
    <div className={styles.halves}>
      <div className={styles.list}>{lista}</div>
      <div className={styles.pane}>
        {aviso && (
          <div role="alert" className={styles.notice}>
            <span>{aviso}</span>
            <IconButton
              label={traducir('Cerrar')}
              size="sm"
              onClick={() => {
                centro.setAviso('');
                setDismissed(fallo?.error);
              }}
            >
              <X size={14} />
            </IconButton>
          </div>
        )}
        {cargando ? <FilaCargando /> : children}
      </div>
    </div>
  );
}

interface BuscadorProps {
  texto: string;
  onTexto: (text: string) => void;
  placeholder: string;
}

export const Buscador = ({ texto, onTexto, placeholder }: BuscadorProps) => (
  <TextInput
    type="search"
    className={styles.search}
    aria-label={placeholder}
    placeholder={placeholder}
    value={texto}
    onChange={(event) => onTexto(event.target.value)}
  />
);
