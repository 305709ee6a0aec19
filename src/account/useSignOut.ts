import { startTransition } from 'react';
import { useNavigate } from 'react-router';
import { useAuth } from '../backend/session';

/** Signs the person out and leads to the sign-in page. */
export function useSignOut(): () => void {
  const { logout } = useAuth();
  const navigate = useNavigate();
  return () =>
    // In one step, or the page, without a session, would ask to be led back to after the sign-in.
    startTransition(() => {
      logout();
      navigate('/login', { replace: true });
    });
}
