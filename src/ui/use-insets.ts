import { useContext } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const NONE = { top: 0, right: 0, bottom: 0, left: 0 };

/** The room that the system's bars and the camera take at the edges. */
export const useInsets = () => useContext(SafeAreaInsetsContext) ?? NONE;
