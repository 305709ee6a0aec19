import { afterWhatComesFirst } from '../../platform/firstScreen';

/** Where there is no note of today, for instance on a hidden weekend. */
const LONGEST_MS = 1_000;

let tell = () => {};
const isThere = new Promise<void>((resolve) => {
  tell = resolve;
});

/** An editor takes its time. The one that somebody is about to write in comes before those that are only read. */
export const afterFirstEditor = (): Promise<void> => {
  void afterWhatComesFirst().then(() => setTimeout(tell, LONGEST_MS));
  return isThere;
};

export const firstEditorIsThere = () => tell();
