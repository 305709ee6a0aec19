import type { Background } from './background';
import type { EditorsHeard } from './coediting/listening';
import type { Database } from './database/database';
import type { Mailer } from './mail/mailer';
import type { Push } from './reaching/push';
import type { Channels } from './realtime/channels';
import type { Secrets } from './secrets';
import type { Settings } from './settings';
import type { Speech } from './speech/speech';

/** What every part of the server is handed. */
export interface Services {
  settings: Settings;
  db: Database;
  secrets: Secrets;
  channels: Channels;
  editors: EditorsHeard;
  mailer: Mailer;
  push: Push;
  speech: Speech;
  background: Background;
}
