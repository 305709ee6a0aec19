import type { ReactNode } from 'react';
import { traducir } from '../i18n';
import { Button } from './Button';
import { classes } from './classes';
import styles from './LoadingScreens.module.css';
import { Logo } from './Logo';
import { LAYERS } from './layers';
import { hardReload } from './reload';
import { PaletteScope, storedIsDark, storedPalette } from './theme';

/**
 * These screens also show before there is a theme, so they paint what the device remembers: the
 * same colour as the page's first frame, so that nothing flashes.
 */
export const loadingBackground = () => storedPalette().bg.primary;

export function LoadingScreen({ mensaje }: { mensaje?: string }) {
  return (
    <FullWindow dots>
      <Waiting title={mensaje ?? traducir('Cargando workspace')} />
    </FullWindow>
  );
}

export function AuthLoadingScreen() {
  return (
    <FullWindow>
      <Waiting title={traducir('Cargando workspace')} />
    </FullWindow>
  );
}

export function UpdatingScreen() {
  return <LoadingScreen mensaje={traducir('Actualizando a la versión nueva')} />;
}

export function UpdateFailedScreen() {
  return (
    <FullWindow still>
      <BrandLogo />
      <h1 className={styles.heading}>{traducir('No pudimos cargar la versión nueva')}</h1>
      <p className={styles.advice}>
        {traducir('Actualizá para seguir. Si vuelve a pasar, cerrá la app y volvé a abrirla.')}
      </p>
      <Button variant="primary" onClick={() => void hardReload()}>
        {traducir('Actualizar')}
      </Button>
    </FullWindow>
  );
}

export function UpdateFailedNotice() {
  return (
    <div className={styles.notice} role="alert">
      <p>{traducir('No pudimos cargar la versión nueva')}</p>
      <Button size="sm" onClick={() => void hardReload()}>
        {traducir('Actualizar')}
      </Button>
    </div>
  );
}

interface FullWindowProps {
  dots?: boolean;
  /** Without the drifting lights. */
  still?: boolean;
  children: ReactNode;
}

function FullWindow({ dots = false, still = false, children }: FullWindowProps) {
  const isDark = storedIsDark();
  return (
    <PaletteScope palette={storedPalette()} isDark={isDark}>
      <div
        className={styles.window}
        style={{
          zIndex: LAYERS.loading,
          background: loadingBackground(),
          color: isDark ? '#f1f5f9' : '#0f172a',
        }}
      >
        {!still &&
          LIGHTS.map((place) => <i key={place} className={classes(styles.light, place)} />)}
        {dots && <i className={styles.dots} />}
        <div className={styles.centre}>{children}</div>
      </div>
    </PaletteScope>
  );
}

const LIGHTS = [styles.topLeft, styles.topRight, styles.bottomLeft, styles.bottom];

function Waiting({ title }: { title: string }) {
  return (
    <>
      <BrandLogo />
      <p className={styles.title} role="status">
        {title}
      </p>
      <i className={styles.ring} data-progress="" />
    </>
  );
}

const BrandLogo = () => <Logo mono dark={storedIsDark()} style={{ height: 28 }} />;
