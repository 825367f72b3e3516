import type { Context } from 'hono';
import { z } from 'zod';
import { TENANT_HEADERS } from '@/domain';
import { checked, checkedQuery, invalid } from './http';
import type { ServiceRecords } from './records';

/** A request as the routes see it. Query and body come only through the contract that they must fulfil. */
export type Incoming = {
  service: ServiceRecords;
  header(name: string): string | undefined;
  param(name: string): string;
  query<T>(schema: z.ZodType<T>): T;
  body<T>(schema: z.ZodType<T>): T;
  /** Names the write, when its sender may repeat it. */
  operation?: string;
};

const repeatable = z
  .object({ idempotencyKey: z.string(), clientOperationId: z.string() })
  .partial()
  .catch({});

function parse(text: string): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    throw invalid('İstek okunamadı.');
  }
}

export async function readRequest({ req }: Context, service: ServiceRecords): Promise<Incoming> {
  const body = parse(await req.text());
  const { idempotencyKey, clientOperationId } = repeatable.parse(body);
  const key = req.header('Idempotency-Key') ?? idempotencyKey ?? clientOperationId;
  return {
    service,
    header: (name) => req.header(name),
    param(name) {
      const value = req.param(name);
      if (value === undefined) throw new Error(`The path of this route has no "${name}".`);
      return value;
    },
    query: (schema) => checkedQuery(schema, req.query()),
    body: (schema) => checked(schema, body),
    operation: key && [req.method, req.path, req.header(TENANT_HEADERS.COMPANY_ID), key].join(' '),
  };
}
