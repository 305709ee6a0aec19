/** How much of a note is in order already: whether lines hang from others, and whether somebody marked them. */
interface Medida {
  lineas: number;
  caracteres: number;
  /** Lines from which others hang. */
  temas: number;
  colgadas: number;
  declaradas: number;
  /** Lines that say something themselves. */
  contenido: number;
}

const DECLARED = /^\s*(?:(?:[-*•]|\d+[.)])\s*)?(?:✅|☑️|✔️|🏁|📌|⏰|⏱️|🔔)/u;
const BULLET = /^([ \t\u200b]*)(-+|[*•·–—])[ \t]*\S/u;

interface Nodo {
  esBullet: boolean;
  sangria: number;
  hijos: number;
}

export function medirNota(text: string): Medida {
  const lines = text
    .split('\n')
    .map((line) => line.replace(/^\u200b+/, '').trimEnd())
    .filter(Boolean);
  const found = { temas: 0, colgadas: 0, declaradas: 0 };
  const stack: Nodo[] = [];
  const popWhile = (isOver: (top: Nodo) => boolean) => {
    for (let top = stack.at(-1); top && isOver(top); top = stack.at(-1)) {
      if (top.hijos > 0) found.temas += 1;
      stack.pop();
    }
  };
  for (const line of lines) {
    if (DECLARED.test(line)) {
      found.declaradas += 1;
      continue;
    }
    const [, space = /^[ \t]*/.exec(line)?.[0] ?? '', mark = ''] = BULLET.exec(line) ?? [];
    const esBullet = mark !== '';
    const more = mark.startsWith('-') ? 2 * (mark.length - 1) : 0;
    const sangria = space.replaceAll('\t', '  ').length + more;
    popWhile((top) => (top.esBullet || !esBullet) && top.sangria >= sangria);
    const above = stack.at(-1);
    if (esBullet && above) {
      found.colgadas += 1;
      above.hijos += 1;
    }
    stack.push({ esBullet, sangria, hijos: 0 });
  }
  popWhile(() => true);
  return {
    ...found,
    lineas: lines.length,
    caracteres: lines.join('\n').length,
    contenido: lines.length - found.temas,
  };
}

/** Whether ordering a note is worth offering, or even suggesting. */
export function sugerirOrden(text: string): 'no' | 'disponible' | 'sugerida' {
  const { lineas, caracteres, colgadas, declaradas, contenido } = medirNota(text);
  if (lineas < 4 || caracteres < 150) return 'no';
  if (lineas < 5 || caracteres < 200) return 'disponible';
  return (colgadas + declaradas) / Math.max(1, contenido) < 0.6 ? 'sugerida' : 'disponible';
}
