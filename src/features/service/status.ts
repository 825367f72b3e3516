/** How a ticket's status stands out. */
export const SERVICE_STATUS_TONES = {
  RECEIVED: 'info',
  DIAGNOSING: 'info',
  WAITING_APPROVAL: 'info',
  WAITING_PARTS: 'info',
  IN_REPAIR: 'info',
  READY: 'success',
  DELIVERED: 'info',
  CANCELLED: 'error',
} as const;
