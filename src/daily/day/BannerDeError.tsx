import { TriangleAlert, X } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import styles from './BannerDeError.module.css';

interface BannerDeErrorProps {
  error: string;
  onReintentar?: () => unknown;
  onCerrar: () => void;
}

export const BannerDeError = ({ error, onReintentar, onCerrar }: BannerDeErrorProps) => (
  <div role="alert" className={styles.banner}>
    <TriangleAlert size={15} aria-hidden="true" />
    <span>{error}</span>
    {onReintentar && (
      <Button size="sm" variant="quiet" onClick={() => void onReintentar()}>
        {traducir('Reintentar')}
      </Button>
    )}
    <IconButton size="sm" label={traducir('Cerrar')} onClick={onCerrar}>
      <X size={14} />
    </IconButton>
  </div>
);
