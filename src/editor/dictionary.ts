import type { Dictionary } from '@blocknote/core';
import { en, es } from '@blocknote/core/locales';
import type { Idioma } from '../i18n';

/** What the editor framework says, in our words. Only an empty paragraph has a hint. */
export function editorDictionary(idioma: Idioma): Dictionary {
  return idioma === 'en' ? withoutHints(en) : withoutHints(rioplatense);
}

const withoutHints = (dictionary: Dictionary): Dictionary => ({
  ...dictionary,
  formatting_toolbar: {
    ...dictionary.formatting_toolbar,
    // The keys that it names open the search.
    link: { ...dictionary.formatting_toolbar.link, secondary_tooltip: '' },
  },
  placeholders: {
    ...dictionary.placeholders,
    heading: '',
    toggleListItem: '',
    bulletListItem: '',
    numberedListItem: '',
    checkListItem: '',
  },
});

const { slash_menu: menu } = es;
/** What people also call it, and how they write that in a hurry. */
const alsoCalled = <Item extends { aliases: string[] }>(item: Item, ...names: string[]): Item => ({
  ...item,
  aliases: [...item.aliases, ...names],
});

const rioplatense: Dictionary = {
  ...es,
  slash_menu: {
    ...menu,
    heading: alsoCalled(menu.heading, 'titulo', 'título'),
    heading_2: alsoCalled(menu.heading_2, 'titulo 2', 'título 2', 'subtitulo', 'subtítulo'),
    heading_3: alsoCalled(menu.heading_3, 'titulo 3', 'título 3'),
    paragraph: alsoCalled(menu.paragraph, 'parrafo', 'texto'),
    code_block: alsoCalled(menu.code_block, 'codigo'),
    bullet_list: alsoCalled(menu.bullet_list, 'vinetas'),
    check_list: alsoCalled(menu.check_list, 'verificacion', 'casilla'),
    divider: alsoCalled(menu.divider, 'linea', 'línea', 'separador'),
    video: alsoCalled(menu.video, 'pelicula'),
    file: alsoCalled(menu.file, 'adjunto', 'pdf', 'documento'),
    emoji: { ...menu.emoji, subtext: 'Buscá e insertá un emoji' },
  },
  placeholders: {
    ...es.placeholders,
    default: "Escribí o tecleá '/' para ver comandos",
    new_comment: 'Escribí un comentario...',
  },
  toggle_blocks: {
    ...es.toggle_blocks,
    add_block_button: 'Toggle vacío. Hacé clic para agregar un bloque.',
  },
  file_panel: {
    ...es.file_panel,
    embed: { ...es.file_panel.embed, url_placeholder: 'Pegá la URL' },
  },
  formatting_toolbar: {
    ...es.formatting_toolbar,
    comment: { ...es.formatting_toolbar.comment, tooltip: 'Agregar comentario' },
  },
};
