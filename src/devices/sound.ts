import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';

const players = new Map<number, AudioPlayer>();

function playerOf(file: number): AudioPlayer {
  const kept = players.get(file);
  if (kept) return kept;
  const player = createAudioPlayer(file);
  player.volume = 0.8;
  players.set(file, player);
  return player;
}

/** Plays a short sound over whatever else plays. A silent phone stays silent. */
export async function playSound(file: number): Promise<void> {
  await setAudioModeAsync({ playsInSilentMode: false, interruptionMode: 'mixWithOthers' });
  const player = playerOf(file);
  await player.seekTo(0);
  player.play();
}
