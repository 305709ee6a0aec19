import { Calendar, Cloud, Link } from 'lucide-react';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { AvisoSoloDesdeLaWeb } from '../AvisoSoloDesdeLaWeb';
import { AccountCard } from './AccountCard';
import { AltaDeICloud, AltaDeIcal } from './altas';
import styles from './calendars.module.css';
import { IcalFeed } from './IcalFeed';
import type { CalendarAccounts } from './useCalendarAccounts';

interface CalendarSyncTabProps {
  cal: CalendarAccounts;
  /** In the phone's application, where no consent page can be opened. */
  soloDesdeLaWeb?: boolean;
}

/** Connected calendars, and the workspace's own tasks as one. */
export function CalendarSyncTab({ cal, soloDesdeLaWeb = IS_NATIVE }: CalendarSyncTabProps) {
  const { calAccounts, panelDeAlta } = cal;
  const hasCalendars = calAccounts.some(({ collections }) => collections.length > 0);
  return (
    <div className={styles.tab}>
      <header>
        <h3>{traducir('Cuentas conectadas')}</h3>
        <p>
          {traducir(
            'Conectá tu calendario para ver, crear, editar y eliminar eventos directamente desde Quorvanelle.',
          )}
          {hasCalendars &&
            ` ${traducir('Tildá los calendarios de cada cuenta que son de este workspace: los destildados no se ven acá ni te avisan.')}`}
        </p>
      </header>
      {cal.calError && (
        <p role="alert" className={styles.error}>
          {cal.calError}
        </p>
      )}
      <Accounts cal={cal} soloDesdeLaWeb={soloDesdeLaWeb} />
      <div className={styles.ways}>
        {!soloDesdeLaWeb && <ConsentButtons cal={cal} />}
        <Button
          icon={<Cloud size={14} />}
          aria-expanded={panelDeAlta === 'apple'}
          title={traducir('Tu calendario de iCloud, con una contraseña de aplicación')}
          onClick={() => cal.abrirAlta('apple')}
        >
          {traducir('Conectar iCloud')}
        </Button>
        <Button
          icon={<Link size={14} />}
          aria-expanded={panelDeAlta === 'ical'}
          title={traducir('Fastmail, Nextcloud o cualquier feed .ics (solo lectura)')}
          onClick={() => cal.abrirAlta('ical')}
        >
          {traducir('Agregar por URL (iCal)')}
        </Button>
      </div>
      {soloDesdeLaWeb && (
        <AvisoSoloDesdeLaWeb que={traducir('Google y Microsoft se conectan desde la web')} />
      )}
      {panelDeAlta === 'apple' && <AltaDeICloud cal={cal} />}
      {panelDeAlta === 'ical' && <AltaDeIcal cal={cal} />}
      {cal.mayPublish && <IcalFeed cal={cal} />}
    </div>
  );
}

function Accounts({ cal, soloDesdeLaWeb }: Required<CalendarSyncTabProps>) {
  const { calAccounts, calAccountsLoading, isUnread, loadCalAccounts } = cal;
  if (isUnread && calAccounts.length === 0) {
    return (
      <NoSePudoLeer
        texto={traducir('No se pudieron leer las cuentas conectadas.')}
        onReintentar={loadCalAccounts}
      />
    );
  }
  if (calAccountsLoading && calAccounts.length === 0) {
    return (
      <p className={styles.loading}>
        <Spinner size="xs" color="current" /> {traducir('Cargando cuentas…')}
      </p>
    );
  }
  return calAccounts.map((account) => (
    <AccountCard key={account.id} account={account} cal={cal} soloDesdeLaWeb={soloDesdeLaWeb} />
  ));
}

function ConsentButtons({ cal: { calConnecting, handleConnectCalendar } }: CalendarSyncTabProps) {
  const icon = calConnecting ? <Spinner size="xs" color="current" /> : <Calendar size={14} />;
  return (
    <>
      <Button disabled={calConnecting} icon={icon} onClick={() => handleConnectCalendar('google')}>
        {traducir('Conectar Google')}
      </Button>
      <Button
        disabled={calConnecting}
        icon={icon}
        title={traducir('Outlook, Microsoft 365 y Exchange Online')}
        onClick={() => handleConnectCalendar('microsoft')}
      >
        {traducir('Conectar Microsoft')}
      </Button>
    </>
  );
}
