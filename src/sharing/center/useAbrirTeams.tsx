import { type ReactNode, Suspense, useEffect, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { sinClaves } from '../../platform/query';
import { lazyExport } from '../../ui/lazyWithReload';
import type { Destino, Pestania } from './tipos';

const CentroDeCompartidos = lazyExport(
  'CentroDeCompartidos',
  () => import('./CentroDeCompartidos'),
);

/** The one place where the sharing center opens from: by event, or by a link with "teams". */
export function useAbrirTeams(): ReactNode {
  const [destino, setDestino] = useState<Destino | null>(null);
  const [isOpen, setOpen] = useState(false);
  const abrir = (wanted: Destino) => {
    setDestino(wanted);
    setOpen(true);
  };
  useWindowEvents({
    'qv:abrir-teams': (wanted) =>
      abrir({
        teamId: wanted?.teamId ?? null,
        pestania: (wanted?.pestania as Pestania | undefined) ?? 'teams',
      }),
    'qv-deep-link'(url) {
      const linked = destinoEn(URL.parse(url)?.search ?? '');
      if (linked) abrir(linked);
    },
  });
  useEffect(() => {
    const linked = tomarDelEnlace();
    if (linked) {
      setDestino(linked);
      setOpen(true);
    }
  }, []);

  if (!destino) return null;
  return (
    <Suspense>
      <CentroDeCompartidos
        isOpen={isOpen}
        inicial={destino}
        onClose={() => {
          setOpen(false);
          sendWindowEvent('qv:teams-cerrado');
        }}
      />
    </Suspense>
  );
}

/** Takes it out of the address, so that a reload doesn't open the center again. */
function tomarDelEnlace(): Destino | null {
  const { pathname, search, hash } = window.location;
  const linked = destinoEn(search);
  if (!linked) return null;
  const address = pathname + sinClaves(search, ['teams']) + hash;
  window.history.replaceState(window.history.state, '', address);
  return linked;
}

function destinoEn(query: string): Destino | null {
  const wanted = new URLSearchParams(query).get('teams');
  if (wanted === null) return null;
  if (wanted === 'pendientes') return { teamId: null, pestania: 'pendientes' };
  return { teamId: wanted === '' || wanted === '1' ? null : wanted, pestania: 'teams' };
}
