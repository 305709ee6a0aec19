import { useEffect, useEffectEvent, useState } from 'react';
import { enterChannel } from '../../backend/pageChannel';
import { useAuth } from '../../backend/session';
import { otrosVisores, type PresenciaDeVisor, visorDe } from './visor';

const NADIE: PresenciaDeVisor[] = [];

/** Who else looks at an item now. Its key is the item's kind and id, such as "meeting-42". */
export function usePresencia(itemKey: string | null): PresenciaDeVisor[] {
  const { user } = useAuth();
  const userId = user?.id;
  const [viewers, setViewers] = useState(NADIE);
  const oneself = useEffectEvent(() => user && visorDe(user));

  useEffect(() => {
    const record = itemKey && userId ? oneself() : null;
    if (!record) return;
    const seat = enterChannel(`presence-${itemKey}`, {
      hear() {},
      onJoined: () => seat.show(record),
      onPresence: (records) => setViewers(otrosVisores(records)),
    });
    return () => {
      seat.leave();
      setViewers(NADIE);
    };
  }, [itemKey, userId]);

  return viewers;
}
