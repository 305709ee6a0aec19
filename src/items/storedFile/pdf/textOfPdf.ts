import type { PDFDocumentProxy } from 'pdfjs-dist';

/** All that is written in a document, in its lines, with an empty one after each page. */
export async function textOfPdf(pdf: PDFDocumentProxy): Promise<string> {
  const lines: string[] = [];
  for (let number = 1; number <= pdf.numPages; number++) {
    const { items } = await (await pdf.getPage(number)).getTextContent();
    let line = '';
    for (const item of items) {
      if (!('str' in item)) continue;
      line += item.str;
      if (!item.hasEOL) line += ' ';
      else {
        lines.push(line);
        line = '';
      }
    }
    if (line.trim()) lines.push(line);
    lines.push('');
  }
  return lines.join('\n');
}
