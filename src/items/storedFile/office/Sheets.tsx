import { type CSSProperties, useState } from 'react';
import { traducir } from '../../../i18n';
import type { Cell, Sheet } from '../../../records/office/readWorkbook';
import { EstadoVacio } from '../../../ui/kit';
import { useTandas } from '../../../ui/useTandas';
import styles from './OfficeView.module.css';

/** The sheets of a workbook, one at a time. */
export function Sheets({ sheets }: { sheets: readonly Sheet[] }) {
  const [shown, show] = useState(0);
  const sheet = sheets[shown];
  return (
    <div className={styles.workbook}>
      {sheet && sheet.rows.length > 0 ? (
        <Rows key={shown} sheet={sheet} />
      ) : (
        <EstadoVacio title={traducir('Esta hoja está vacía')} />
      )}
      {sheets.length > 1 && (
        <div className={styles.tabs}>
          {sheets.map(({ name }, at) => (
            <button
              key={name}
              type="button"
              aria-pressed={at === shown}
              className={styles.tab}
              onClick={() => show(at)}
            >
              {name}
            </button>
          ))}
        </div>
      )}
    </div>
  );
}

function Rows({ sheet: { rows, widths, isCut } }: { sheet: Sheet }) {
  const [drawn, end] = useTandas(rows.length, '');
  const columns = Math.max(0, ...rows.map(({ length }) => length));
  const letters = Array.from({ length: columns }, (_, at) => columnName(at));
  return (
    <div className={styles.sheet}>
      <table>
        <colgroup>
          <col className={styles.numbers} />
          {letters.map((letter, at) => (
            <col key={letter} style={{ width: widthOf(widths[at]) }} />
          ))}
        </colgroup>
        <thead>
          <tr>
            <th />
            {letters.map((letter) => (
              <th key={letter}>{letter}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.slice(0, drawn).map((row, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a row is its number.
            <tr key={at}>
              <th>{at + 1}</th>
              {letters.map((letter, column) =>
                row[column] === null ? null : (
                  <td key={letter} {...looksOf(row[column])}>
                    {row[column]?.text}
                  </td>
                ),
              )}
            </tr>
          ))}
        </tbody>
      </table>
      <div ref={end} className={styles.end} />
      {isCut && (
        <p className={styles.cut}>
          {traducir('Se muestra el comienzo de la hoja. Descargá el archivo para verla entera.')}
        </p>
      )}
    </div>
  );
}

function looksOf(cell: Cell | undefined) {
  if (!cell) return {};
  const { colSpan, rowSpan, isBold, isNumber, fill } = cell;
  const style: CSSProperties = {
    ...(isBold && { fontWeight: 600 }),
    ...(isNumber && { textAlign: 'right' }),
    ...(fill && { background: `#${fill}` }),
  };
  return { colSpan, rowSpan, style };
}

/** From letters to pixels. */
const widthOf = (width = 11): number => Math.min(480, Math.max(24, Math.round(width * 7 + 12)));

function columnName(at: number): string {
  const before = Math.floor(at / 26);
  return (before ? columnName(before - 1) : '') + String.fromCharCode(65 + (at % 26));
}
