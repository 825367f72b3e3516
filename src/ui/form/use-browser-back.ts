/** On the device the way back leads through the navigator, which asks by itself. */
export function useBrowserBack(_isGuarded: boolean, _onBack: (leave: () => void) => void) {}
