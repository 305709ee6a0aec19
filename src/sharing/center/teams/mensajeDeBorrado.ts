import { traducir } from '../../../i18n';

/** What deleting a team means for its people. */
export function mensajeDeBorrado(miembros: number, compartidos: number): string {
  const people =
    miembros === 1
      ? [traducir('La persona del team'), traducir('va a perder el acceso a')]
      : [
          `${traducir('Las')} ${miembros} ${traducir('personas del team')}`,
          traducir('van a perder el acceso a'),
        ];
  const things =
    compartidos === 1
      ? traducir('la cosa compartida con él')
      : `${traducir('las')} ${compartidos} ${traducir('cosas compartidas con él')}`;
  const rest = traducir(
    ': documentos con todo su árbol, recaps y tableros. Se hace de una vez y no se puede deshacer. Lo que les compartiste directo, persona por persona, no se toca. Para confirmar, escribí el nombre del team.',
  );
  return `⚠️ ${people.join(' ')} ${things}${rest}`;
}
