import { Fragment, type ReactNode } from 'react';
import { traducir } from '../../i18n';
import styles from './Breadcrumbs.module.css';

interface BreadcrumbsProps<Id extends string | number> {
  /** The documents that the item lies in, outermost first, such as `path` of `documentTree` tells. */
  ancestors?: readonly { id: Id; name: string }[];
  onNavigate: (id: Id) => void;
  /** What stands before all documents. */
  raiz?: { name: string; onClick?: () => void } | null;
  /** The name of the item itself. */
  actual?: string | null;
  leading?: ReactNode;
  trailing?: ReactNode;
  background?: string;
}

/** Where an item lies, with the way to each document on it. */
export function Breadcrumbs<Id extends string | number>({
  ancestors = [],
  onNavigate,
  raiz,
  actual,
  leading,
  trailing,
  background,
}: BreadcrumbsProps<Id>) {
  const steps = [
    ...(raiz ? [{ id: '__raiz', ...raiz }] : []),
    ...ancestors.map(({ id, name }) => ({
      id,
      name: name || traducir('Sin título'),
      onClick: () => onNavigate(id),
    })),
    ...(actual ? [{ id: '__actual', name: actual, onClick: undefined }] : []),
  ];
  if (steps.length === 0 && !leading && !trailing) return null;
  return (
    <nav aria-label={traducir('Ubicación')} className={styles.strip} style={{ background }}>
      {leading}
      {steps.map(({ id, name, onClick }, index) => (
        <Fragment key={id}>
          {index > 0 && (
            <span className={styles.separator} aria-hidden="true">
              ›
            </span>
          )}
          {onClick ? (
            <button type="button" className={styles.step} title={name} onClick={onClick}>
              {name}
            </button>
          ) : (
            <span
              className={styles.here}
              title={name}
              aria-current={id === '__actual' ? 'page' : undefined}
            >
              {name}
            </span>
          )}
        </Fragment>
      ))}
      {trailing && <span className={styles.trailing}>{trailing}</span>}
    </nav>
  );
}
