export interface StreamedLine {
  /** Of a heading, from 1 to 3. */
  level?: number;
  /** What stands before an item of a list. */
  mark?: string;
  words: string;
}

/** A line of a summary that is still being written, without the signs it is written with: the last one may lack some. */
export function streamedLine(line: string): StreamedLine {
  const text = line.trim();
  const heading = /^(#{1,3})(?:\s+(.*))?$/.exec(text);
  if (heading) return { level: heading[1]?.length, words: heading[2] ?? '' };
  const box = /^-\s+\[(?:([ xX])(?:\](.*))?)?$/.exec(text);
  if (box) return { mark: /x/i.test(box[1] ?? '') ? '☑' : '☐', words: box[2]?.trim() ?? '' };
  const item = /^(\d+[.)]|[-*•→])(?:\s+(.*))?$/.exec(text);
  if (item) return { mark: /^\d/.test(text) ? item[1] : '•', words: item[2] ?? '' };
  return { words: /^-{2,}$/.test(text) ? '' : text };
}
