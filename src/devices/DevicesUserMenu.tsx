/*
 * Shows the signed-in person's first name and picture on a button that opens a one-item menu for
 * logging out. The session gives the token and email, the profile query adds full name and avatar,
 * and until it answers the button makes do with the email or a plain fallback. Local state decides
 * whether the menu is drawn, and the button ref gives it a place.
 */
import { useQuery } from '@tanstack/react-query';
import { ChevronDown } from 'lucide-react';
import { useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { getUserProfile } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { MenuDeOpciones } from '../ui/kit';
import styles from './devices.module.css';

export function DevicesUserMenu() {
  const { user, token, logout } = useAuth();
  const navigate = useNavigate();
  const { data: profile } = useQuery({
    queryKey: ['profile of the devices page', user?.id],
    // React Query treats undefined as a failed read, so a missing profile becomes null.
    queryFn: async () => (await getUserProfile(token)) ?? null,
    enabled: Boolean(token),
  });
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  // "Ana Paz" gives "Ana"; without a full name, the part of the email before the @ is used. The ||
  // also passes over empty strings.
  const [name = 'User'] = (profile?.full_name || user?.email?.split('@')[0] || 'User').split(' ');
  return (
    <>
      <button
        ref={button}
        type="button"
        className={styles.user}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {name}
        <ChevronDown size={14} aria-hidden="true" />
        {profile?.avatar_url ? (
          <img src={profile.avatar_url} alt="" />
        ) : (
          <span aria-hidden="true">{name.charAt(0).toUpperCase()}</span>
        )}
      </button>
      {isOpen && (
        <MenuDeOpciones
          ancla={button.current?.getBoundingClientRect()}
          forma="lista"
          onCerrar={() => setOpen(false)}
          acciones={[
            {
              key: 'logout',
              label: 'Logout',
              onClick() {
                logout();
                navigate('/login');
              },
            },
          ]}
        />
      )}
    </>
  );
}
