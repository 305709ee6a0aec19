import type { LucideIcon } from 'lucide-react';
import { traducir } from '../../i18n';
import { EstadoVacio } from '../../ui/kit';
import styles from './SeccionPendiente.module.css';

/** Stands where this version has no section yet, and says so. */
export const SeccionPendiente = ({ nombre, Icono }: { nombre: string; Icono: LucideIcon }) => (
  <div className={styles.column}>
    <EstadoVacio
      icon={<Icono size={30} strokeWidth={1.5} aria-hidden="true" />}
      title={nombre}
      subtitle={traducir('Esta sección todavía no está en esta versión.')}
    />
  </div>
);
