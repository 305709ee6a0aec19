import { useEffect, useState } from 'react';
import { backendClient } from '../../backend/client';
import { storedAccessToken } from '../../backend/tokens';

const DAY_MS = 24 * 60 * 60 * 1000;

/** An account made less than a day ago has nothing in it yet for a client to read. */
export function useNewAccount(userId: string | undefined): boolean {
  const [isNew, setIsNew] = useState(false);
  useEffect(() => {
    if (!userId) return;
    let current = true;
    readAge().then(
      (age) => current && setIsNew(age < DAY_MS),
      () => {},
    );
    return () => {
      current = false;
    };
  }, [userId]);
  return isNew;
}

async function readAge(): Promise<number> {
  const { auth } = await backendClient();
  const { data } = await auth.getUser(storedAccessToken() ?? undefined);
  return Date.now() - Date.parse(data.user?.created_at ?? '');
}
