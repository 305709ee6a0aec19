import type { GhostTask } from '../../records/task';
import type { List } from '../lists';
import { leerProvisoriasGuardadas, readProvisorias } from '.';

/** "qv:ghost-tasks-changed" says that there may be others by now. */
export const PROVISORIAS: List<GhostTask> = {
  name: 'provisorias',
  read: readProvisorias,
  isUntold: true,
  // Whoever reads them keeps them, too.
  memory: { load: (id) => ({ rows: leerProvisoriasGuardadas(id), at: 0 }), save() {} },
};
