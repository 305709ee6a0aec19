import { expect, test } from 'vitest';
import { searchEmojis } from './searchEmojis';

test.each([
  ['ris', '😀 😄 😆 😅 🤣 😂 😥 😔'],
  ['ok', '👌 ✅ 💔 💻'],
  ['Café', '☕'],
  ['fiesta', '🥳 🎉'],
  ['corazon', '😍 ❤️ 🧡 💛 💚 💙 💜 🖤'],
  ['zzzz', ''],
  ['\u0301', ''],
])('%j finds %s', (query, emojis) => expect(searchEmojis(query).join(' ')).toBe(emojis));
