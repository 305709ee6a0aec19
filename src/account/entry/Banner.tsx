import { CircleCheck, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../../ui/classes';
import styles from './card.module.css';

interface BannerProps {
  /** Nothing shows without a text. */
  children: ReactNode;
  success?: boolean;
}

export function Banner({ children, success = false }: BannerProps) {
  if (!children) return null;
  const Icon = success ? CircleCheck : TriangleAlert;
  return (
    <div role={success ? 'status' : 'alert'} className={styles.bannerRoom}>
      <div className={classes(styles.banner, success && styles.success)}>
        <Icon size={16} aria-hidden="true" />
        <span>{children}</span>
      </div>
    </div>
  );
}
