export * from './fields';
export * from './identifiers';
export * from './masking';
export * from './open-table';
