import { useState } from 'react';
import type { AuthUser } from '../../../backend/session';
import styles from './Avatar.module.css';
import { inicialesDeUsuario } from './usuario';

/** The person's picture, or the initials while there is none that can be shown. */
export function Avatar({ user }: { user: AuthUser | null }) {
  const address = user?.avatar_url;
  const [failed, setFailed] = useState<string>();
  if (!address || address === failed) return inicialesDeUsuario(user);
  return (
    <img
      src={address}
      alt=""
      referrerPolicy="no-referrer"
      draggable={false}
      className={styles.picture}
      onError={() => setFailed(address)}
    />
  );
}
