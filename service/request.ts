import type { Context } from 'hono';
import { z } from 'zod';
import { TENANT_HEADERS } from '@/domain';
import type { AuditLog } from './access/audit';
import type { FileContent } from './company/files';
import { checked, invalid } from './http';
import type { ServiceRecords } from './records';
import type { Collection } from './store';

/** A request as the routes see it. Query and body come only through the contract that they must fulfil. */
export type RequestContext = {
  service: ServiceRecords;
  header(name: string): string | undefined;
  param(name: string): string;
  query<T>(schema: z.ZodType<T>): T;
  body<T>(schema: z.ZodType<T>): T;
  /** The file that was sent as a form's part "file". */
  file(): FileContent;
  /** Where the caller reaches this service. */
  origin: string;
  /** The names of the write, when its sender may repeat it. Any of them tells it again. */
  operations: readonly string[];
  /** In whose name records are made. */
  author?: string;
  /** Where the company notes what is done in it. */
  auditLogs?: Collection<AuditLog>;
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

async function readFile({ req }: Context): Promise<FileContent | undefined> {
  if (!req.header('Content-Type')?.startsWith('multipart/form-data')) return undefined;
  const part = (await req.formData()).get('file');
  if (!(part instanceof File)) return undefined;
  return { name: part.name, mimeType: part.type, bytes: new Uint8Array(await part.arrayBuffer()) };
}

export async function readRequest(context: Context, service: ServiceRecords): Promise<RequestContext> {
  const { req } = context;
  const file = await readFile(context);
  const body = file ? undefined : parse(await req.text());
  const { idempotencyKey, clientOperationId } = repeatable.parse(body);
  const keys = [req.header('Idempotency-Key'), idempotencyKey, clientOperationId].filter(Boolean);
  return {
    service,
    header: (name) => req.header(name),
    param(name) {
      const value = req.param(name);
      if (value === undefined) throw new Error(`The path of this route has no "${name}".`);
      return value;
    },
    query: (schema) => checked(schema, req.query()),
    body: (schema) => checked(schema, body),
    file() {
      if (!file) throw invalid('Dosya eksik.');
      if (file.bytes.length === 0) throw invalid('Dosya boş.');
      return file;
    },
    origin: new URL(req.url).origin,
    operations: keys.map((key) =>
      [req.method, req.path, req.header(TENANT_HEADERS.COMPANY_ID), key].join(' '),
    ),
  };
}
