import { openAddress } from './contact';

/** Opens an address outside the app that the service has to be asked for first. */
export const openFetchedAddress = async (fetchUrl: () => Promise<string>) => openAddress(await fetchUrl());
