import { expect, test } from 'vitest';
import { withOthersTemplates, withTemplate } from './ownTemplates';

const own = (id: string) => ({ id, label: id, structure: '# x' });

test.each([
  ['changes one', { id: 'a', label: ' A ', structure: '# y' }, ['a A', 'b b']],
  ['takes the place of the oldest', { label: 'C', structure: '# y' }, ['b b', 'doc_7 C']],
  ['needs a structure', { label: 'C', structure: ' ' }, undefined],
])('a draft %s', (_, draft, entries) => {
  const rules = { most: 2, prefix: 'doc_', now: 7 };
  const saved = withTemplate([own('a'), own('b')], draft, rules);
  expect(saved?.list.map(({ id, label }) => `${id} ${label}`)).toEqual(entries);
});

test('two who write in one template both keep their words', () => {
  const template = (structure: string, label = 'Ventas') => ({ id: 'a', label, structure });
  const before = template('# Precio\n\n# Pasos');
  const others = template('# Precio y plazos\n\n# Pasos', 'Ventas 2');
  const own = template('# Precio\n\n# Pasos que siguen');
  const both = [template('# Precio y plazos\n\n# Pasos que siguen', 'Ventas 2')];
  expect(withTemplate([others], own, { most: 2, prefix: 'doc_', before })?.list).toEqual(both);
  expect(withOthersTemplates([before], [others], [own])).toEqual(both);
});

test('whoever rewrites hundreds of long templates at once holds up nobody', () => {
  const list = (word: string) =>
    Array.from({ length: 200 }, (_, at) => ({
      ...own(`${at}`),
      structure: Array.from({ length: 1500 }, (_, line) => `${word} ${line}`).join('\n'),
    }));
  const written = list('yo');
  const united = withOthersTemplates(list('antes'), list('otros'), written);
  expect(united.slice(10)).toEqual(written.slice(10));
});
