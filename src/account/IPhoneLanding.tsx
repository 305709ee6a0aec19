import { BellRing, type LucideIcon, Mic, ScanFace, Share } from 'lucide-react';
import { sourceLabel } from '../backend/acquisition';
import { trackFunnelEvent } from '../backend/analytics';
import { appStoreCampaignUrl } from '../backend/downloads';
import { traducir } from '../i18n';
import { APP_SCHEME } from '../platform/deployment';
import { readText } from '../platform/storage';
import { AppleGlyph } from '../ui/AppleGlyph';
import { Logo } from '../ui/Logo';
import { storedIsDark } from '../ui/theme';
import styles from './IPhoneLanding.module.css';

type Mode = 'login' | 'signup';

/** On an iPhone the product lives in its app: this page opens it, or leads to where it is found. */
export function IPhoneLanding({ modo = 'login' }: { modo?: Mode }) {
  const isDark = landingIsDark();
  const appLink = modo === 'login' ? openInAppLink(window.location) : null;

  return (
    <div className={styles.page} data-dark={isDark || undefined}>
      <div className={styles.discs} aria-hidden="true" />
      <div className={styles.dots} aria-hidden="true" />
      <main className={`qv-solo-caja ${styles.box}`}>
        <Logo size="md" dark={isDark} className={styles.logo} />
        <h1 className={styles.title}>
          {appLink ? traducir('Esto se abre en la app') : traducir('Quorvanelle para iPhone')}
        </h1>
        <p className={styles.text}>{explanation(modo, appLink)}</p>
        {appLink ? (
          <a className={styles.open} href={appLink}>
            {traducir('Abrir en la app')}
          </a>
        ) : (
          <Features />
        )}
        <AppStoreLink modo={modo} isDark={isDark} />
        <p className={styles.footnote}>
          {traducir(
            '¿Preferís la computadora? El workspace completo corre en el navegador de tu compu.',
          )}
        </p>
      </main>
    </div>
  );
}

function explanation(modo: Mode, appLink: string | null): string {
  if (appLink) {
    return traducir(
      'Si ya tenés quorvanelle en el iPhone, se abre ahí, en lo que tocaste. Si todavía no, bajala de la App Store.',
    );
  }
  if (modo === 'signup') {
    return traducir(
      'La cuenta se crea desde la app. Bajala de la App Store y empezás ahí mismo, gratis.',
    );
  }
  return traducir(
    'En el iPhone quorvanelle vive en la app, no en el navegador. Bajala de la App Store e iniciás sesión ahí.',
  );
}

function Features() {
  return (
    <ul className={styles.features}>
      <Feature
        icon={Mic}
        text={traducir('Graba con la pantalla apagada y mientras usás otra app')}
      />
      <Feature icon={BellRing} text={traducir('Te avisa de los recordatorios y del pomodoro')} />
      <Feature
        icon={Share}
        text={traducir('Compartís a quorvanelle desde cualquier app, y tenés el widget de tareas')}
      />
      <Feature icon={ScanFace} text={traducir('Se abre con Face ID')} />
    </ul>
  );
}

function Feature({ icon: Icon, text }: { icon: LucideIcon; text: string }) {
  return (
    <li>
      <Icon size={17} aria-hidden="true" />
      {text}
    </li>
  );
}

function AppStoreLink({ modo, isDark }: { modo: Mode; isDark: boolean }) {
  return (
    <a
      className={styles.store}
      href={appStoreCampaignUrl(sourceLabel())}
      onClick={() => trackFunnelEvent('store_click', { store: 'app_store', desde: modo })}
    >
      <AppleGlyph size={23} color={isDark ? '#000' : '#fff'} />
      <span>
        <small>{traducir('Consíguelo en el')}</small>
        App Store
      </span>
    </a>
  );
}

/** The page stands outside the theme: it reads what the device remembers. */
export function landingIsDark(): boolean {
  const mode = readText('mobile_theme_pref') || readText('workspace_theme_mode');
  if (!mode) return storedIsDark();
  if (mode === 'dark' || mode === 'light') return mode === 'dark';
  return window.matchMedia?.('(prefers-color-scheme: dark)').matches ?? false;
}

/** The address at which the installed app shows what the visitor's link pointed to. */
export function openInAppLink({ pathname, search }: { pathname: string; search: string }) {
  const query = search.replace(/^\?/, '');
  return pathname.startsWith('/workspace') && query ? `${APP_SCHEME}://workspace?${query}` : null;
}
