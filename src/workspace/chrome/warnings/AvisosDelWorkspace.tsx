/*
 * Draws one status strip for each active warning, with a button that dismisses it. It filters
 * nothing itself: the button adds the warning's key to the set, and the caller must then leave
 * that key out of activeWarnings. Warnings without an id share a key when they say the same, so
 * one click can dismiss several.
 */
import { X } from 'lucide-react';
import type { Dispatch, SetStateAction } from 'react';
import { traducir } from '../../../i18n';
import styles from './AvisosDelWorkspace.module.css';
import { type AvisoDeWorkspace, claveDeAviso, textoDeAviso } from './aviso';

interface AvisosDelWorkspaceProps {
  activeWarnings: readonly AvisoDeWorkspace[];
  /** Takes the keys of the warnings that the person has dismissed. */
  setDismissedWarnings: Dispatch<SetStateAction<ReadonlySet<string>>>;
}

export function AvisosDelWorkspace({
  activeWarnings,
  setDismissedWarnings,
}: AvisosDelWorkspaceProps) {
  return activeWarnings.map((aviso, index) => {
    // Comes from the id or the untranslated text, so it stays the same whatever language the strip
    // is shown in.
    const clave = claveDeAviso(aviso);
    return (
      <div
        // biome-ignore lint/suspicious/noArrayIndexKey: two warnings may say the same.
        key={`${clave} ${index}`}
        role="status"
        className={styles.strip}
        data-level={typeof aviso === 'string' ? undefined : aviso.level}
      >
        <span className={styles.text}>{traducir(textoDeAviso(aviso))}</span>
        <button
          type="button"
          className={styles.dismiss}
          aria-label={traducir('Descartar aviso')}
          title={traducir('Descartar aviso')}
          onClick={() => setDismissedWarnings((dismissed) => new Set(dismissed).add(clave))}
        >
          <X size={13} aria-hidden="true" />
        </button>
      </div>
    );
  });
}
