import { Bookmark, Camera, Globe, Link, Mail } from 'lucide-react';
import { traducir } from '../../i18n';
import type { WebClip } from '../../records/clip';
import type { Icono } from '../../ui/kit';

type Source = WebClip['source'];

interface ClipKind {
  /** Where clips are cut by where they come from. */
  group: string;
  GroupIcon: Icono;
  /** In place of a site's own picture: in a list, and over the open clip. */
  ListIcon: Icono;
  Icon: Icono;
  /** Beside the clip's picture in a list. */
  mark?: string;
  /** In a word or two. */
  label: (clip: Pick<WebClip, 'domain' | 'from_name' | 'from_email'>) => string;
  /** Said where nothing of it can be read. */
  empty: string;
  /** What it holds is its picture; there is no address or sender to copy. */
  isPicture?: true;
  /** It came by itself, perhaps into the wrong workspace. */
  canChangeWorkspace?: true;
}

const NO_PAGE = traducir('Este clip se guardó sin contenido (sólo el enlace).');

/** All that tells one kind of clip from another on the screen. */
export const CLIP_KINDS: Readonly<Record<Source, ClipKind>> = {
  web: {
    group: traducir('Web'),
    GroupIcon: Globe,
    ListIcon: Bookmark,
    Icon: Link,
    label: ({ domain }) => domain || traducir('Web'),
    empty: NO_PAGE,
  },
  mail: {
    group: traducir('Mail'),
    GroupIcon: Mail,
    ListIcon: Bookmark,
    Icon: Mail,
    mark: traducir('Llegó por mail'),
    label: ({ from_name, from_email }) => from_name || from_email || traducir('Mail'),
    empty: traducir('Este mail se guardó sin contenido legible.'),
    canChangeWorkspace: true,
  },
  captura: {
    group: traducir('Capturas'),
    GroupIcon: Camera,
    ListIcon: Camera,
    Icon: Camera,
    label: () => traducir('Captura'),
    empty: NO_PAGE,
    isPicture: true,
  },
};

/** What comes from anywhere else is a page of the web. */
export const sourceOf = ({ source }: Pick<WebClip, 'source'>): Source =>
  Object.hasOwn(CLIP_KINDS, source) ? source : 'web';

export const kindOfClip = (clip: Pick<WebClip, 'source'>): ClipKind => CLIP_KINDS[sourceOf(clip)];
