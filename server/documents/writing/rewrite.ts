import { FROM_THEIR_DAY, READ_LATER } from '../../ai/days';
import { type ModelSettings, streamAnswer } from '../../ai/model';
import { atOnce, type Material } from '../../ai/room';
import { unfenced } from '../../ai/unfenced';
import { withoutMedia } from '../../ai/withoutMedia';
import { refuse } from '../../refusal';
import { MARKS } from '../../reports/lines';
import { htmlInParts } from '../asHtml';

interface Wish {
  html: string;
  instruction: string;
  /** The text around it, where only a part is rewritten. */
  around: string;
  /** What was found in the workspace, to be worked in. */
  found: Record<string, Material>;
  signal: AbortSignal;
}

const PART = 16_000;
const AROUND = 8_000;

/** Text in HTML as somebody wishes to have it, piece by piece. What is long is rewritten part by part. */
export async function* rewritten(settings: ModelSettings, wish: Wish): AsyncGenerator<string> {
  const { html, instruction, around, found, signal } = wish;
  // The answer is as long as the part.
  const parts = htmlInParts(html, atOnce(settings, PART * 2) / 2);
  for (const [index, part] of parts.entries()) {
    const task = [
      'Rewrite a text of a document as its author wishes. Answer with the new text alone, as HTML: p, h1 to h3, ul, ol, li, table, blockquote, strong, em, a. No styles, no comments, no word about what you did.',
      'Keep its language, unless the wish says otherwise, and what the wish does not speak of. Keep elements with data-ref as they are.',
      ...(parts.length > 1
        ? [
            `The text is long: this is part ${index + 1} of ${parts.length}. Rewrite this part alone.`,
          ]
        : []),
      ...(Object.keys(found).length > 0
        ? [
            'Complete it with what happened, as far as the material tells. Make nothing up.',
            FROM_THEIR_DAY,
            READ_LATER,
            MARKS,
          ]
        : []),
      `The wish: ${instruction}`,
    ].join('\n');
    const material = {
      'The text': part,
      ...(around ? { 'The document that it stands in': [around.slice(0, AROUND)] } : {}),
      ...found,
    };
    const answer = unfenced(streamAnswer(settings, { task, material, signal }));
    let text = '';
    for await (const piece of withoutMedia(answer, html)) {
      text += piece;
      yield piece;
    }
    // Nobody would miss a part among many that gave way to a refusal.
    if (!text.trim() || (parts.length > 1 && !text.includes('<'))) {
      refuse(502, 'El modelo de lenguaje dejó afuera una parte del texto. Probá de nuevo.');
    }
  }
}
