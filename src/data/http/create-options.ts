import type { RequestOptions } from './client';

/**
 * What a call that makes a new record takes, so that its caller can send the same
 * Idempotency-Key with every attempt. Other writes need none: done twice they come to the
 * same, or the service refuses the second one.
 */
export type CreateOptions = Pick<RequestOptions, 'headers' | 'signal'>;
