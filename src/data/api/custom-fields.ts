import type {
  CreateCustomFieldDefinitionRequest,
  CustomFieldEntity,
  CustomFieldType,
  UpdateCustomFieldDefinitionRequest,
} from '@/domain';
import { apiClient } from '../http/api-client';
import { apiPath } from '../http/api-path';
import { createQueries } from '../queries/queries';

/** A field that the company has added to the records of one type. */
export type CustomField = {
  id: string;
  label: string;
  /** Names its value in exports and for other programs. */
  key: string;
  fieldType: CustomFieldType;
  options?: string[] | null;
  isRequired: boolean;
  sortOrder: number;
};

/** Begins the keys of the fields. */
export const CUSTOM_FIELD_KEYS = 'settings:custom-fields:';

const { get } = createQueries(CUSTOM_FIELD_KEYS);

export const customFields = {
  list: (entityType: CustomFieldEntity) => get<CustomField[]>('custom-fields', { query: { entityType } }),
  /** Changes the field of this id, or adds one. */
  save: (
    id: string | undefined,
    body: CreateCustomFieldDefinitionRequest | UpdateCustomFieldDefinitionRequest,
  ) => (id ? apiClient.patch(apiPath`custom-fields/${id}`, body) : apiClient.post('custom-fields', body)),
  /** What the records hold in it stays stored. */
  remove: (id: string) => apiClient.delete(apiPath`custom-fields/${id}`),
};
