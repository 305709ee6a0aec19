// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { render } from '../../ui/testing';
import { type AtlasHost, AtlasHostContext } from '../contexts';
import { useMayChange } from './mayChange';

/**
 * A hook can only run inside a component, so this one turns its answer into text. The entity
 * starts with nothing that forbids a change, and `kind` adds it.
 */
function Entity(kind: Partial<KnowledgeEntity>) {
  return useMayChange({ id: 1, canonical_name: 'Acme', ...kind }) ? 'changes' : 'stays';
}

// Each refusal has a single cause, so a dropped condition fails its own case.
it.each<[string, Partial<KnowledgeEntity>, boolean, string]>([
  ['whoever writes changes an entity', {}, true, 'changes'],
  ['whoever only reads changes none', {}, false, 'stays'],
  ['nobody changes their own', { es_yo: true }, true, 'stays'],
  ['nobody changes that of another member', { es_miembro: true }, true, 'stays'],
  ['nobody changes what a tool keeps', { external_source: 'jira' }, true, 'stays'],
])('%s', (_, kind, canWrite, answer) => {
  // The hook reads only `canWrite` from the host, so the rest is left out.
  const { container } = render(
    <AtlasHostContext value={{ canWrite } as AtlasHost}>
      <Entity {...kind} />
    </AtlasHostContext>,
  );
  expect(container.textContent).toBe(answer);
});
