import type {
  CreateCustomFieldDefinitionRequest,
  CustomFieldEntity,
  CustomFieldType,
  UpdateCustomFieldDefinitionRequest,
} from '@/domain';
import { apiPath } from '../http/api-path';
import { createQueries } from '../queries/queries';
import { createWrites } from '../queries/writes';

/** A field that the company has added to the records of one type. */
export type CustomField = {
  id: string;
  label: string;
  /** Names its value in exports and for other programs. */
  key: string;
  fieldType: CustomFieldType;
  options?: string[];
  isRequired: boolean;
  sortOrder: number;
};

const { get } = createQueries('settings:custom-fields:');
const { post, patch, remove } = createWrites('settings:custom-fields:');

export const customFields = {
  list: (entityType: CustomFieldEntity) => get<CustomField[]>('custom-fields', { query: { entityType } }),
  /** Changes the field of this id, or adds one. */
  save: (
    id: string | undefined,
    body: CreateCustomFieldDefinitionRequest | UpdateCustomFieldDefinitionRequest,
  ) => (id ? patch(apiPath`custom-fields/${id}`, body) : post('custom-fields', body)),
  /** What the records hold in it stays stored. */
  remove: (id: string) => remove(apiPath`custom-fields/${id}`),
};
