import type { ApiClient } from '../../http/client';

/** What the inventory's calls need of the REST client. */
export type InventoryClient = Pick<ApiClient, 'get' | 'post' | 'patch' | 'put' | 'delete' | 'postBinary'>;
