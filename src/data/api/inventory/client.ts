import type { ApiClient } from '../../http/client';

/** What the calls of the inventory need of a client. */
export type InventoryClient = Pick<ApiClient, 'get' | 'post' | 'patch' | 'put' | 'delete' | 'postBinary'>;
