/*
 * Plays sounds through one audio element per file, kept in a map that preparing fills and
 * releasing empties.
 */
import { Asset } from 'expo-asset';

const elements = new Map<number, HTMLAudioElement>();

export function prepareSound(file: number, volume = 0.8): HTMLAudioElement {
  const kept = elements.get(file);
  // A kept element keeps its first volume, whatever is passed later.
  if (kept) return kept;
  const element = new Audio(Asset.fromModule(file).uri);
  element.volume = volume;
  elements.set(file, element);
  return element;
}

export async function playSound(file: number): Promise<void> {
  const element = prepareSound(file);
  element.currentTime = 0;
  await element.play();
}

export function releaseSound(file: number): void {
  elements.delete(file);
}
