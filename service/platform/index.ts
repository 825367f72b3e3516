import type { Area } from '../area';
import { leadRoutes } from './leads';
import { operatorRoutes } from './operators';

/** Those who run the service look after its customers, and companies after those who write to them. */
export const platform: Area = { routes: [...leadRoutes, ...operatorRoutes] };
