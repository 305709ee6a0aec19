const SPEAKER_COLORS = ['#9951FF', '#25AFFF', '#f59e0b', '#ec4899', '#10b981', '#ef4444'];

export const colourOfSpeaker = (index: number) => SPEAKER_COLORS[index % SPEAKER_COLORS.length];
