import { type KeyboardEvent, useRef } from 'react';
import { indexByKey } from '../../arrowKeys';
import { BotonDeOpcion } from './BotonDeOpcion';
import styles from './GrupoDeOpciones.module.css';

interface GrupoDeOpcionesProps<Valor> {
  opciones: readonly { v: Valor; label: string }[];
  valor: Valor | null | undefined;
  onCambiar: (valor: Valor) => void;
  etiqueta: string;
  ayuda?: string;
}

/** One of a few, each on a card of its own. */
export function GrupoDeOpciones<Valor extends string | number | boolean>({
  opciones,
  valor,
  onCambiar,
  etiqueta,
  ayuda,
}: GrupoDeOpcionesProps<Valor>) {
  const group = useRef<HTMLDivElement>(null);
  const chosen = opciones.findIndex(({ v }) => v === valor);

  const onKeyDown = (event: KeyboardEvent) => {
    const cards = group.current?.querySelectorAll<HTMLElement>('[role="radio"]') ?? [];
    const at = [...cards].indexOf(event.target as HTMLElement);
    const next = indexByKey(event.key, at, cards.length);
    const option = next === null ? undefined : opciones[next];
    if (next === null || !option) return;
    event.preventDefault();
    cards[next]?.focus();
    onCambiar(option.v);
  };
  return (
    <div className={styles.group}>
      {ayuda && <p className={styles.help}>{ayuda}</p>}
      <div
        ref={group}
        role="radiogroup"
        aria-label={etiqueta}
        className={styles.options}
        onKeyDown={onKeyDown}
      >
        {opciones.map(({ v, label }, index) => (
          <BotonDeOpcion
            key={String(v)}
            role="radio"
            tabIndex={index === Math.max(0, chosen) ? 0 : -1}
            activa={index === chosen}
            titulo={
              <span className={styles.label} title={label}>
                {label}
              </span>
            }
            onElegir={() => onCambiar(v)}
          />
        ))}
      </div>
    </div>
  );
}
