// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { ErrorBoundary, onBoundaryError } from './ErrorBoundary';
import { loadingBackground } from './LoadingScreens';
import { click, render } from './testing';

const reported = vi.fn();
let failure: unknown;

function Part() {
  if (failure) throw failure;
  return 'all well';
}

beforeEach(() => {
  reported.mockClear();
  onBoundaryError(reported);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  localStorage.clear();
});

test('shows the failure, reports it, and tries again', () => {
  failure = new Error('list is null');
  const { container } = render(
    <ErrorBoundary>
      <Part />
    </ErrorBoundary>,
  );
  expect(container.textContent).toContain('Something went wrong in this section');
  expect(container.textContent).toContain('list is null');

  const retry = () => click(container.querySelector('button') as Element);
  failure = 'a plain text';
  retry();
  expect(container.textContent).toContain('Unexpected error');
  expect(reported.mock.calls.map(([error]) => String(error))).toEqual([
    'Error: list is null',
    'a plain text',
  ]);

  failure = null;
  retry();
  expect(container.textContent).toBe('all well');
});

test('an empty fallback shows nothing', () => {
  failure = new Error('broken');
  const { container } = render(
    <ErrorBoundary fallback={null}>
      <Part />
    </ErrorBoundary>,
  );
  expect(container.textContent).toBe('');
});

test.each([
  [null, 'black', '#f8fafc'],
  ['oops', 'black', '#f8fafc'],
  ['true', 'black', '#0a0a0a'],
  ['true', 'dark-gray', '#111418'],
  ['true', 'sepia', '#060c1a'],
])('loading with the dark flag %s and the variant %s', (dark, variant, colour) => {
  if (dark) localStorage.setItem('workspace_theme_dark', dark);
  localStorage.setItem('workspace_dark_variant', variant);
  expect(loadingBackground()).toBe(colour);
});
