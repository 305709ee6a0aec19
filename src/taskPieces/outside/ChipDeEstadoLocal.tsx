import type { CSSProperties } from 'react';
import type { EstadoDeTarea } from '../../records/task';
import { STATUS_CONFIG } from '../states';
import styles from './outside.module.css';

/** A state of this application, where it stands beside one of an outside tool. */
export function ChipDeEstadoLocal({ clave }: { clave: EstadoDeTarea }) {
  const config = STATUS_CONFIG.find(({ key }) => key === clave);
  if (!config) return null;
  const { label, color, Icono } = config;
  return (
    <span className={styles.local} style={{ '--state': color } as CSSProperties}>
      <Icono size={10} aria-hidden="true" />
      {label}
    </span>
  );
}
