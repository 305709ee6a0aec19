import { INLINE_MATH_PATTERN } from '../../records/inlineMath';

interface Formula {
  /** As it was written, for where it turns out to stand in code. */
  written: string;
  code: string;
  /** On a line of its own. */
  isDisplayed: boolean;
}

/** Code between backquotes, whatever is in it, or a formula. */
const FORMULAS = new RegExp(
  [
    /(?<fence>`{3,}|~{3,})[\s\S]*?\k<fence>/,
    /(?<!`)(?<quotes>``?)(?!`)[^\n]*?[^`\n]\k<quotes>(?!`)/,
    /\$\$(?<displayed>[\s\S]*?)\$\$/,
    INLINE_MATH_PATTERN,
  ]
    .map(({ source }) => source)
    .join('|'),
  'gu',
);

const SIGN = /\uE000(\d+)\uE001/;

/** A text in which each formula is one sign that no reader stumbles over. `inline` are those within a line. */
export class HeldFormulas {
  readonly text: string;
  private readonly formulas: Formula[] = [];

  constructor(written: string, { inline }: { inline: boolean }) {
    this.text = written.replace(FORMULAS, (whole, _fence, _quotes, displayed, short) => {
      const code: string | undefined = displayed ?? (inline ? short : undefined);
      if (code === undefined) return whole;
      this.formulas.push({
        written: whole,
        code: code.trim(),
        isDisplayed: displayed !== undefined,
      });
      return `\uE000${this.formulas.length - 1}\uE001`;
    });
  }

  get isEmpty() {
    return this.formulas.length === 0;
  }

  /** What stands between the formulas, and the formulas. */
  split(text: string): (string | Formula)[] {
    return text
      .split(SIGN)
      .map((piece, index) => (index % 2 === 1 ? this.formulas[Number(piece)] : piece) ?? '')
      .filter((piece) => piece !== '');
  }

  /** The whole text line by line, without blank ones. A displayed formula is a line by itself. */
  lines(): (string | Formula)[][] {
    const apart = this.text.replace(new RegExp(SIGN, 'g'), (sign, index) =>
      this.formulas[index]?.isDisplayed ? `\n${sign}\n` : sign,
    );
    return apart.split(/\r?\n/).map((line) => this.split(line.trimEnd()));
  }

  /** For code and addresses, which hold none. */
  restore(text: string): string {
    return this.split(text)
      .map((piece) => (typeof piece === 'string' ? piece : piece.written))
      .join('');
  }
}
