import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';

const players = new Map<number, AudioPlayer>();

/** Gets a short sound ready, so that it plays without delay. */
export function prepareSound(file: number, volume = 0.8): AudioPlayer {
  const kept = players.get(file);
  if (kept) return kept;
  const player = createAudioPlayer(file);
  player.volume = volume;
  players.set(file, player);
  return player;
}

/** Plays a short sound over whatever else plays. A silent phone stays silent. */
export async function playSound(file: number): Promise<void> {
  await setAudioModeAsync({ playsInSilentMode: false, interruptionMode: 'mixWithOthers' });
  const player = prepareSound(file);
  await player.seekTo(0);
  player.play();
}

/** Frees what the sound holds of the device. */
export function releaseSound(file: number): void {
  const player = players.get(file);
  players.delete(file);
  player?.remove();
}
