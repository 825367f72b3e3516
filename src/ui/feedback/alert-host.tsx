/** Draws the alerts where the platform has no dialog of its own; Android has one. */
export const AlertHost = () => null;
