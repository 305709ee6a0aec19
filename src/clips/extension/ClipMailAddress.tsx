/*
 * Reads the mail addresses of one workspace through a query and lets the user replace them. The
 * query key holds the workspace id, so each workspace has its own cache entry, and rotate hands
 * its result to showInReading under that same key. A failed reading and a failed rotation end in
 * one alert, where the rotation's message takes precedence.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { getClipMailAddress, rotateClipMailAddress } from '../../backend/calls/clips';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { Spinner } from '../../ui/Spinner';
import { CopyButton } from '../view/SourceLine';
import styles from './extension.module.css';

/** The address at which mail becomes clips of the workspace. Whoever knows it can put some there. */
export function ClipMailAddress({ workspaceId }: { workspaceId: string }) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = ['clip mail address', workspaceId];
  const { data, isLoading, isError } = useQuery({
    queryKey,
    // TanStack Query treats undefined as a failed reading, so a missing reply is turned into null,
    // which counts as data.
    queryFn: async () => (await getClipMailAddress(workspaceId, getToken())) ?? null,
    enabled: workspaceId !== '',
    retry: false,
  });
  const [isRotating, setRotating] = useState(false);
  const [error, setError] = useState('');
  // The order matters: the first entry is shown and copied, the second only appears in the hint.
  // With one entry general is undefined and the shorter hint is used; with none the whole address
  // block is left out.
  const [address, general] = data?.addresses ?? [];

  async function rotate() {
    if (isRotating) return;
    setRotating(true);
    setError('');
    try {
      // The rotation is awaited before showInReading is called, so when it fails the address on
      // screen stays as it was.
      await showInReading(client, queryKey, await rotateClipMailAddress(workspaceId, getToken()));
    } catch (failure) {
      console.error('rotate clip mail address:', failure);
      setError(traducir('No se pudo cambiar la dirección'));
    }
    // Reached after success and failure alike, because the catch doesn't rethrow; otherwise the
    // button would stay disabled.
    setRotating(false);
  }

  return (
    <section className={styles.mail}>
      <h3>{traducir('O reenviá un mail')}</h3>
      {isLoading && (
        <p className={styles.waiting} role="status">
          <Spinner size="sm" /> {traducir('Generando la dirección…')}
        </p>
      )}
      {address && (
        <>
          <div className={styles.address}>
            <code>{address}</code>
            <CopyButton text={address} label={traducir('Copiar la dirección')} />
          </div>
          <p>
            {general
              ? traducir(
                  'Reenviá cualquier mail ahí y aparece como clip acá. Desde tu propia dirección también podés mandarlo a {{general}}.',
                  { general },
                )
              : traducir('Reenviá cualquier mail ahí y aparece como clip acá.')}
          </p>
          <button type="button" className={styles.link} disabled={isRotating} onClick={rotate}>
            {isRotating && <Spinner size="xs" />} {traducir('¿Se filtró? Generar una nueva')}
          </button>
        </>
      )}
      {(error || isError) && (
        <p role="alert" className={styles.error}>
          {error || traducir('No se pudo generar la dirección')}
        </p>
      )}
    </section>
  );
}
