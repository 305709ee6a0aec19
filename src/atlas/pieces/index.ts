/** What other sections show the way an entity's page does. */
export { provisionalTasksOfEntity } from '../entity/provisionalTasks';
export { CompactTaskRow } from '../entity/tasks/CompactTaskRow';
export { markdownBreveAHtml, wikiAHtml } from '../wiki/wikiAHtml';
export { EmptySection } from './EmptySection';
export { IconBadge } from './IconBadge';
export { SectionHeader } from './SectionHeader';
export { SectionRow } from './SectionRow';
