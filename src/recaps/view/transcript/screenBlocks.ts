interface ScreenBlock {
  /** Minutes and seconds from the beginning, such as "05:40"; null where nothing tells. */
  time: string | null;
  text: string;
}

/** What was on the screen during a meeting, by the moments at which somebody looked. */
export const screenBlocks = (description: string): ScreenBlock[] =>
  description
    .trim()
    .split(/\n{2,}/)
    .map((block) => {
      const [, time = null, text = block] = /^\[(\d{2,}:\d{2})\]\s*([\s\S]*)$/.exec(block) ?? [];
      return { time, text };
    });

export function secondsOf(time: string): number {
  const [minutes = 0, seconds = 0] = time.split(':').map((part) => Number(part) || 0);
  return minutes * 60 + seconds;
}
