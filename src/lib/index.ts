export * from './calendar';
export * from './changed-fields';
export * from './compare-texts';
export * from './csv';
export {
  addDecimal,
  applyPercent,
  compareDecimal,
  isDecimal,
  subtractDecimal,
} from './decimal';
export * from './decode-text';
export * from './emitter';
export * from './hash';
export * from './is-code';
export * from './letter-case';
export * from './memoize';
export * from './merge-changes';
export * from './mutex';
export * from './null-if-blank';
export * from './omit-blank';
export * from './person-name';
export * from './records';
export * from './rounding';
export * from './sum';
export * from './tree';
export * from './typed-day';
export * from './typed-number';
export * from './typed-time';
export * from './within';
