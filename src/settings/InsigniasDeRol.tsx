import { ShieldCheck, Sparkles } from 'lucide-react';
import { isBetaTester, useAccountFlags, useAuth } from '../backend/session';
import { traducir } from '../i18n';
import styles from './InsigniasDeRol.module.css';

/** What the account is beyond others. */
export function InsigniasDeRol() {
  const { user } = useAuth();
  const account = useAccountFlags();
  const isEarlyUser = isBetaTester(account, user);
  if (!account.isAdmin && !isEarlyUser) return null;
  return (
    <div className={styles.row}>
      {account.isAdmin && (
        <span className={styles.admin}>
          <ShieldCheck size={13} aria-hidden="true" />
          {traducir('Admin')}
        </span>
      )}
      {isEarlyUser && (
        <span>
          <Sparkles size={13} aria-hidden="true" />
          {traducir('Beta tester')}
        </span>
      )}
    </div>
  );
}
