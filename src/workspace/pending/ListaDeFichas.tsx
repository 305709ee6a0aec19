import { useEffect, useRef } from 'react';
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import { claveSinAcentos } from '../../records/names';
import { TextInput } from '../../ui/Field';
import type { Ficha } from './fuentes';
import styles from './SeccionPendiente.module.css';

const SHOWN = 100;
const WORTH_SEARCHING = 8;

interface ListaDeFichasProps {
  fichas: readonly Ficha[];
  texto: string;
  onTexto: (texto: string) => void;
  onElegir: (id: RowId) => void;
  /** The one that was open until now: the keyboard goes on from it. */
  ultima?: RowId;
}

export function ListaDeFichas({ fichas, texto, onTexto, onElegir, ultima }: ListaDeFichasProps) {
  const list = useRef<HTMLUListElement>(null);
  useEffect(() => list.current?.querySelector<HTMLElement>('[data-ultima]')?.focus(), []);
  const wanted = claveSinAcentos(texto);
  const found = fichas.filter(({ nombre }) => claveSinAcentos(nombre).includes(wanted));
  if (fichas.length === 0) return null;
  return (
    <>
      {(texto || fichas.length >= WORTH_SEARCHING) && (
        <TextInput
          type="search"
          className={styles.search}
          placeholder={traducir('Buscar…')}
          aria-label={traducir('Buscar…')}
          value={texto}
          onChange={(event) => onTexto(event.target.value)}
        />
      )}
      {found.length === 0 && (
        <p className={styles.note}>{traducir('No encontramos «{{texto}}».', { texto })}</p>
      )}
      <ul ref={list} className={styles.list}>
        {found.slice(0, SHOWN).map(({ id, nombre, detalle }) => (
          <li key={id}>
            <button
              type="button"
              data-ultima={id === ultima || undefined}
              onClick={() => onElegir(id)}
            >
              <span>{nombre}</span>
              {detalle && <span className={styles.detail}>{detalle}</span>}
            </button>
          </li>
        ))}
      </ul>
    </>
  );
}
