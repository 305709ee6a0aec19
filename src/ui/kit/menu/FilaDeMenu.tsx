import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type CSSProperties, type MouseEvent, useEffect, useEffectEvent, useRef } from 'react';
import { traducir } from '../../../i18n';
import { classes } from '../../classes';
import { abrirSelectorDeFecha } from './fecha';
import styles from './MenuDeOpciones.module.css';
import type { FormaDeMenu } from './placement';
import { pasoDe } from './rows';
import type { AccionDeMenu } from './types';

interface FilaDeMenuProps {
  accion: AccionDeMenu;
  forma: FormaDeMenu;
  /** Leads back to the entries above. */
  esVolver: boolean;
  /** Some entry has an icon, beside which the words of all begin. */
  conIconos: boolean;
  /** A line parts it from the entry before. */
  separada: boolean;
  onElegir: (event: MouseEvent<HTMLButtonElement>) => void;
  onFecha: (date: string | null) => void;
}

export function FilaDeMenu({
  accion,
  forma,
  esVolver,
  conIconos,
  separada,
  onElegir,
  onFecha,
}: FilaDeMenuProps) {
  const { label, color, activo, peligro, disabled, title, detalle, fecha } = accion;
  const field = useRef<HTMLInputElement>(null);
  const isList = forma === 'lista';
  const Icono = esVolver ? ChevronLeft : accion.Icono;
  const icon = accion.icono ?? (Icono && <Icono size={isList ? 14 : 12} />);
  const hasAccent = color !== undefined && /^#[\da-f]{6}$/i.test(color);

  // The framework tells of each day that the arrows pass in the picker, the browser of the one that is chosen.
  const take = useEffectEvent(() => onFecha(field.current?.value || null));
  useEffect(() => {
    const input = field.current;
    const onChange = () => take();
    input?.addEventListener('change', onChange);
    return () => input?.removeEventListener('change', onChange);
  }, []);

  const part =
    activo === undefined
      ? { role: 'menuitem' }
      : { role: 'menuitemcheckbox', 'aria-checked': activo };

  const choose = (event: MouseEvent<HTMLButtonElement>) => {
    if (disabled) return;
    if (fecha) abrirSelectorDeFecha(field.current);
    else onElegir(event);
  };
  return (
    <>
      {separada && <hr className={styles.separator} />}
      <button
        type="button"
        {...part}
        tabIndex={-1}
        data-paso={pasoDe(accion)}
        title={title}
        // Chromium would go on with the name of the hidden field's picker.
        aria-label={esVolver ? traducir('Volver de {{label}}', { label }) : fecha && label}
        aria-disabled={disabled || undefined}
        aria-haspopup={accion.submenu ? 'menu' : undefined}
        className={classes(
          styles.row,
          hasAccent && styles.accented,
          isList && peligro && styles.danger,
        )}
        style={hasAccent ? ({ '--accent': color } as CSSProperties) : undefined}
        onClick={choose}
      >
        {(icon || (isList && conIconos)) && (
          <span className={styles.icon} aria-hidden="true">
            {icon}
          </span>
        )}
        <span className={styles.label}>{label}</span>
        {isList && detalle && <span className={styles.detail}>{detalle}</span>}
        {accion.submenu && (
          <ChevronRight size={isList ? 13 : 11} aria-hidden="true" className={styles.chevron} />
        )}
        {fecha && (
          <input
            ref={field}
            type="date"
            tabIndex={-1}
            aria-hidden="true"
            className={styles.date}
            defaultValue={fecha.value ?? ''}
            onClick={(event) => event.stopPropagation()}
          />
        )}
      </button>
    </>
  );
}
