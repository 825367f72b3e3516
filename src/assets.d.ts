/**
 * Lets PNG and WAV files be imported as React Native's numeric asset references.
 */
declare module '*.png' {
  const image: number;
  export default image;
}

declare module '*.wav' {
  const sound: number;
  export default sound;
}
