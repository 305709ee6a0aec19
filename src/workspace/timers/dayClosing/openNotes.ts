import { sendWindowEvent } from '../../../backend/windowEvents';
import { newUuid } from '../../../platform/uuid';

export interface Day {
  workspaceId: string;
  date: string;
}

type Outcome = 'qv:day-closed' | 'qv:day-left-open';

/** What tabs tell each other while one of them closes a day. */
type Message =
  | { is: 'closing'; day: Day; id: string }
  | { is: 'saving' | 'saved' | 'failed'; id: string; tab: string }
  | { is: Outcome; day: Day };

const FIRST_ANSWERS = 1000;
const LIMIT = 10_000;

let tabs: BroadcastChannel | null = null;

/** Lets the editors of this tab save when another one closes a day. Returns what ends it. */
export function answerOtherTabs(): () => void {
  const channel = new BroadcastChannel('qv-cierre');
  tabs = channel;
  channel.addEventListener('message', ({ data }: MessageEvent<Message>) => {
    if (data.is === 'closing') void saveFor(data.id, data.day);
    else if ('day' in data) sendWindowEvent(data.is, data.day);
  });
  return () => {
    channel.close();
    if (tabs === channel) tabs = null;
  };
}

/** Has what is being typed in that day saved, in whatever tab. Fails where something can't be. */
export async function saveOpenNotes(day: Day): Promise<void> {
  await Promise.all([...savesHere(day), savedElsewhere(day)]);
}

export function tellOutcome(outcome: Outcome, day: Day): void {
  sendWindowEvent(outcome, day);
  tell({ is: outcome, day });
}

const tell = (message: Message) => tabs?.postMessage(message);

function savesHere(day: Day): Promise<unknown>[] {
  const saves: Promise<unknown>[] = [];
  sendWindowEvent('qv:day-closing', { ...day, esperar: (guardado) => saves.push(guardado) });
  return saves;
}

async function saveFor(id: string, day: Day): Promise<void> {
  const saves = savesHere(day);
  if (saves.length === 0) return;
  const tab = newUuid();
  tell({ is: 'saving', id, tab });
  const is = await Promise.all(saves).then(
    () => 'saved' as const,
    () => 'failed' as const,
  );
  tell({ is, id, tab });
}

function savedElsewhere(day: Day): Promise<void> {
  const channel = tabs;
  if (!channel) return Promise.resolve();
  const id = newUuid();
  const saving = new Set<string>();
  const listening = new AbortController();
  const { signal } = listening;
  const saved = new Promise<void>((resolve, reject) => {
    let hasWaited = false;
    const check = () => {
      if (hasWaited && saving.size === 0) resolve();
    };
    channel.addEventListener(
      'message',
      ({ data }: MessageEvent<Message>) => {
        if (!('tab' in data) || data.id !== id) return;
        if (data.is === 'failed') reject(new Error('Another tab could not save the note'));
        if (data.is === 'saving') saving.add(data.tab);
        else saving.delete(data.tab);
        check();
      },
      { signal },
    );
    setTimeout(() => {
      hasWaited = true;
      check();
    }, FIRST_ANSWERS);
    setTimeout(() => reject(new Error('Another tab is still saving the note')), LIMIT);
  });
  tell({ is: 'closing', id, day });
  return saved.finally(() => listening.abort());
}
