import type { Background } from './background';
import type { EditorsHeard } from './coediting/listening';
import type { Database } from './database/database';
import type { Mailer } from './mail/mailer';
import type { Push } from './reaching/push';
import type { Channels } from './realtime/channels';
import type { Presence } from './realtime/presence';
import type { Secrets } from './secrets';
import type { Settings } from './settings';
import type { Speech } from './speech/speech';

/** What every part of the server is handed. */
export interface Services {
  settings: Settings;
  db: Database;
  secrets: Secrets;
  channels: Channels;
  presence: Presence;
  editors: EditorsHeard;
  mailer: Mailer;
  push: Push;
  speech: Speech;
  background: Background;
}
