import { Asset } from 'expo-asset';

const elements = new Map<number, HTMLAudioElement>();

function elementOf(file: number): HTMLAudioElement {
  const kept = elements.get(file);
  if (kept) return kept;
  const element = new Audio(Asset.fromModule(file).uri);
  element.volume = 0.8;
  elements.set(file, element);
  return element;
}

export async function playSound(file: number): Promise<void> {
  const element = elementOf(file);
  element.currentTime = 0;
  await element.play();
}
