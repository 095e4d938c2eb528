import type { AttachmentField } from '@/posts/attachments/read';

/** Short fields stand two to a row, any other one has a row of its own. */
export function getFieldRows(fields: readonly AttachmentField[]): AttachmentField[][] {
  const rows: AttachmentField[][] = [];
  for (const field of fields) {
    const row = rows.at(-1);
    if (row?.length === 1 && row[0]?.short && field.short) row.push(field);
    else rows.push([field]);
  }
  return rows;
}
