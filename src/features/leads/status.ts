/** How a lead's status stands out. */
export const LEAD_STATUS_TONES = {
  NEW: 'info',
  CONTACTED: 'info',
  QUALIFIED: 'info',
  WON: 'success',
  LOST: 'error',
  SPAM: 'error',
} as const;
