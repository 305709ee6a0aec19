import { TriangleAlert } from 'lucide-react';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { traducir } from '../i18n';
import { messageOf } from '../platform/messageOf';
import { Button } from './Button';
import styles from './ErrorBoundary.module.css';
import { PaletteScope, storedIsDark, storedPalette } from './theme';

type BoundaryErrorListener = (error: unknown, info: ErrorInfo) => void;

let listener: BoundaryErrorListener | null = null;

/** The diagnostics register here to file what a boundary caught. */
export function onBoundaryError(next: BoundaryErrorListener): void {
  listener = next;
}

interface ErrorBoundaryProps {
  children?: ReactNode;
  /** Names the guarded part of the screen. */
  label?: string;
  /** Said in place of "Something failed in" and the label. */
  title?: string;
  /** Shown in place of the failure panel; null shows nothing. */
  fallback?: ReactNode;
}

interface ErrorBoundaryState {
  hasError: boolean;
  error: unknown;
}

const UNHURT: ErrorBoundaryState = { hasError: false, error: null };

export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state = UNHURT;

  static getDerivedStateFromError(error: unknown): ErrorBoundaryState {
    return { hasError: true, error };
  }

  override componentDidCatch(error: unknown, info: ErrorInfo) {
    console.error('[ErrorBoundary]', error, info.componentStack);
    listener?.(error, info);
  }

  override render() {
    if (!this.state.hasError) return this.props.children;
    if (this.props.fallback !== undefined) return this.props.fallback;
    return (
      <FailurePanel
        title={
          this.props.title ??
          `${traducir('Algo falló en')} ${this.props.label ?? traducir('esta sección')}`
        }
        error={this.state.error}
        onRetry={() => this.setState(UNHURT)}
      />
    );
  }
}

interface FailurePanelProps {
  title: string;
  error: unknown;
  onRetry: () => void;
}

/** Stands outside the theme too, so it takes its colours from what the device remembers. */
function FailurePanel({ title, error, onRetry }: FailurePanelProps) {
  return (
    <PaletteScope palette={storedPalette()} isDark={storedIsDark()}>
      <div className={styles.room}>
        <div className={styles.panel} role="alert">
          <span className={styles.sign}>
            <TriangleAlert size={20} aria-hidden="true" />
          </span>
          <p className={styles.title}>{title}</p>
          <p className={styles.message}>{messageOf(error) || traducir('Error inesperado')}</p>
          <Button onClick={onRetry}>{traducir('Reintentar')}</Button>
        </div>
      </div>
    </PaletteScope>
  );
}
