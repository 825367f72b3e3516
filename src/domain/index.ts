export * from './core/common';
export * from './core/currencies';
export * from './core/errors';
