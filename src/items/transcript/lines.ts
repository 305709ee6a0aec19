export interface Stretch {
  text: string;
  /** Said by whoever recorded the meeting. */
  isOwn: boolean;
}

const OWN_LINES = /^(?:\[\d+:\d{2}\] )?Yo:.*(?:\n(?:\[\d+:\d{2}\] )?Yo:.*)*/gm;

/** A transcript in as few pieces as its two colours need. Together they are the whole text. */
export function stretchesOf(transcript: string): Stretch[] {
  const stretches: Stretch[] = [];
  let read = 0;
  for (const { 0: text, index } of transcript.matchAll(OWN_LINES)) {
    if (index > read) stretches.push({ text: transcript.slice(read, index), isOwn: false });
    stretches.push({ text, isOwn: true });
    read = index + text.length;
  }
  if (read < transcript.length) stretches.push({ text: transcript.slice(read), isOwn: false });
  return stretches;
}

/** What was said, without the signs between that tell when. */
export const transcriptPlainText = (transcript: string): string =>
  transcript
    .replace(/\[(?:🖥 )?\d+:\d{2}\]/gu, ' ')
    .replace(/[ \t]{2,}/g, ' ')
    .replace(/^ | $/gm, '')
    .trim();
