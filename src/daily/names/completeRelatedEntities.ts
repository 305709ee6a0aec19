import type { IntelligenceItem } from '../../records/lines/types';
import type { AtlasIndex } from './atlasIndex';

/**
 * Of person, project and organization, two tell the third where the atlas ties it to one of them. An item to
 * which that adds nothing comes back as it is.
 */
export function completeRelatedEntities(
  item: IntelligenceItem,
  atlas: AtlasIndex,
): IntelligenceItem {
  const [person] = item.relatedPersons ?? [];
  const [project] = item.relatedProjects ?? [];
  const [organization] = item.relatedOrganizations ?? [];
  const tied = (name: string, type: 'person' | 'project' | 'organization') =>
    atlas.relatedTo(name, type)?.canonical_name;

  if (person && organization && !project) {
    const found = tied(person, 'project');
    return found ? { ...item, relatedProjects: [found] } : item;
  }
  if (person && project && !organization) {
    const found = tied(person, 'organization') ?? tied(project, 'organization');
    return found ? { ...item, relatedOrganizations: [found] } : item;
  }
  if (project && organization && !person) {
    const found = tied(organization, 'person') ?? tied(project, 'person');
    return found ? { ...item, relatedPersons: [found] } : item;
  }
  return item;
}
