/** The browser has no lock of its own. */
export const hasBiometrics = async () => false;
export const confirmHolder = async () => false;
