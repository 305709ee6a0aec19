import { X } from 'lucide-react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { Logo } from '../../ui/Logo';
import { useTheme } from '../../ui/theme';
import styles from './Wizard.module.css';

interface HeaderProps {
  titulo: string;
  pasos: number;
  actual: number;
  onClose?: () => void;
}

export function WizardHeader({ titulo, pasos, actual, onClose }: HeaderProps) {
  const { isDark } = useTheme();
  return (
    <header className={styles.header}>
      <Logo mark size="sm" dark={isDark} />
      <h1>{titulo}</h1>
      <ol className={styles.dots} aria-hidden="true">
        {Array.from({ length: pasos }, (_, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the dots are their places
          <li key={i} data-state={i === actual ? 'current' : i < actual ? 'done' : 'next'} />
        ))}
      </ol>
      {onClose && (
        <IconButton size="sm" label={traducir('Cerrar')} onClick={onClose}>
          <X size={17} aria-hidden="true" />
        </IconButton>
      )}
    </header>
  );
}
