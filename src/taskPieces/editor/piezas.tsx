import { CalendarDays, ChevronDown } from 'lucide-react';
import { type CSSProperties, type ReactNode, useId, useRef } from 'react';
import { escribirDia, traducir } from '../../i18n';
import { abrirSelectorDeFecha } from '../../ui/kit/menu/fecha';
import styles from './piezas.module.css';

interface SeccionDelEditorProps {
  titulo: string;
  ayuda?: ReactNode;
  children: ReactNode;
}

export function SeccionDelEditor({ titulo, ayuda, children }: SeccionDelEditorProps) {
  const id = useId();
  return (
    <section className={styles.section} aria-labelledby={id}>
      <h3 id={id}>{titulo}</h3>
      <div className={styles.line}>{children}</div>
      {ayuda && <p>{ayuda}</p>}
    </section>
  );
}

interface FilaDeOpcionesProps<Id extends string> {
  opciones: readonly { id: Id | null; label: string; color?: string; title?: string }[];
  valor: Id | null | undefined;
  onCambiar: (id: Id | null) => void;
  etiqueta: string;
}

/** One of a few, side by side. */
export const FilaDeOpciones = <Id extends string>({
  opciones,
  valor,
  onCambiar,
  etiqueta,
}: FilaDeOpcionesProps<Id>) => (
  <fieldset aria-label={etiqueta} className={styles.line}>
    {opciones.map(({ id, label, color, title }) => (
      <BotonMarca
        key={id ?? ''}
        label={label}
        color={color}
        title={title}
        activa={(valor || null) === id}
        onCambiar={() => onCambiar(id)}
      />
    ))}
  </fieldset>
);

interface BotonMarcaProps {
  label: string;
  title?: string;
  color?: string;
  icono?: ReactNode;
  activa: boolean;
  onCambiar: (activa: boolean) => void;
}

export const BotonMarca = ({
  label,
  title,
  color = 'var(--blue)',
  icono,
  activa,
  onCambiar,
}: BotonMarcaProps) => (
  <button
    type="button"
    aria-pressed={activa}
    title={title}
    className={styles.mark}
    style={{ '--mark': color } as CSSProperties}
    onClick={() => onCambiar(!activa)}
  >
    {icono}
    {label}
  </button>
);

interface CampoDeFechaProps {
  etiqueta: string;
  valor: string | null | undefined;
  vacio: string;
  min?: string | null;
  max?: string | null;
  onCambiar: (date: string | null) => void;
}

/** A day, as a chip that opens the browser's own date picker. */
export function CampoDeFecha({ etiqueta, valor, vacio, min, max, onCambiar }: CampoDeFechaProps) {
  const field = useRef<HTMLInputElement>(null);
  const text = escribirDia(valor ?? '', { weekday: 'short', day: 'numeric', month: 'short' });
  return (
    <span className={styles.date}>
      <button
        type="button"
        data-vacio={text ? undefined : ''}
        aria-label={`${etiqueta}: ${text ?? traducir('sin fecha')}`}
        onClick={() => abrirSelectorDeFecha(field.current)}
      >
        <CalendarDays size={13} aria-hidden="true" />
        {text ?? vacio}
        <ChevronDown size={11} aria-hidden="true" />
      </button>
      <input
        ref={field}
        type="date"
        tabIndex={-1}
        aria-hidden="true"
        value={valor ?? ''}
        min={min ?? undefined}
        max={max ?? undefined}
        onChange={(event) => onCambiar(event.target.value || null)}
      />
    </span>
  );
}

/** A control with its name before it, in a column with the others. */
export const Linea = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className={styles.row}>
    <span>{label}</span>
    <div className={styles.line}>{children}</div>
  </div>
);
