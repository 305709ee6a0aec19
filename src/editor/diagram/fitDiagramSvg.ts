/** Lets a drawing take the width of its block; `capped`, never more than its natural one. */
export function fitDiagramSvg(svg: string, capped: boolean): string {
  const [opening] = /^<svg[^>]*>/.exec(svg) ?? [];
  if (!opening) return svg;
  const style = attribute(opening, 'style');
  const natural =
    /max-width:\s*([\d.]+)px/.exec(style)?.[1] ??
    /^([\d.]+)(?:px)?$/.exec(attribute(opening, 'width'))?.[1];
  const rest = style.replace(/max-width:[^;]*;?/g, '').trim();
  const widest = capped && natural ? `${natural}px` : '100%';
  const fitted = `width:100%;height:auto;max-width:${widest};display:block;margin:0 auto;`;
  const attributes = opening.slice(4, -1).replace(/\s(?:width|height|style)="[^"]*"/g, '');
  const written = rest ? `${fitted} ${rest}` : fitted;
  return `<svg width="100%" style="${written}"${attributes}>${svg.slice(opening.length)}`;
}

const attribute = (tag: string, name: string) =>
  new RegExp(`\\s${name}="([^"]*)"`).exec(tag)?.[1] ?? '';
