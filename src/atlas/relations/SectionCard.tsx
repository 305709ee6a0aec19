/*
 * Frames a section as a card: ayuda becomes a line of help under the header and narrows the margin
 * there, while the props not named here go on to SectionHeader unchanged.
 */
import type { ReactNode } from 'react';
import type { Icono } from '../../ui/kit';
import { SectionHeader } from '../pieces/SectionHeader';
import styles from './Relations.module.css';

interface SectionCardProps {
  titulo: string;
  n?: number;
  Icono?: Icono;
  color?: string;
  accion?: ReactNode;
  /** What it is about, in a sentence. */
  ayuda?: string;
  children: ReactNode;
}

export const SectionCard = ({ ayuda, children, ...header }: SectionCardProps) => (
  <section className={styles.card}>
    <SectionHeader {...header} style={ayuda ? { marginBottom: 2 } : undefined} />
    {ayuda && <p className={styles.help}>{ayuda}</p>}
    {children}
  </section>
);
