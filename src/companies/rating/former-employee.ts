import type { PickerOption } from '@/board/PickerModal';
import type { CompanyRating } from '@/client/records';
import type { MessageId } from '@/i18n/formatter';

/** What somebody tells of their time at a company that they have left. The server keeps the values as they stand here. */
export type FormerEmployeeAnswers = Required<
  Pick<CompanyRating, 'resignation_date' | 'duration' | 'division' | 'resignation_reason'>
>;
export type QuestionId = keyof FormerEmployeeAnswers;

export type PickerFieldSchema = {
  id: QuestionId;
  /** In the language of the region; the messages, where there are some, in that of the user. */
  label: string;
  label_i18n_id?: MessageId;
  placeholder: string;
  placeholder_i18n_id?: MessageId;
  /** The options of a dynamic question are those of this year. */
  type: 'dynamic' | 'static';
  form_values: readonly PickerOption[];
};

const YEARS = 10;

/** The last ten years, this one first. */
export const getYears = (now: Date): PickerOption[] =>
  Array.from({ length: YEARS }, (_, past) => ({ value: String(now.getFullYear() - past) }));

export const FORMER_EMPLOYEE_SCHEMA_EN: readonly PickerFieldSchema[] = [
  {
    id: 'resignation_date',
    label: 'Last year at Employer',
    label_i18n_id: 'mobile.routes.former.employee.year.label',
    placeholder: 'Select Year',
    placeholder_i18n_id: 'mobile.routes.former.employee.year.placeholder',
    type: 'dynamic',
    form_values: [],
  },
  {
    id: 'duration',
    label: 'Tenure',
    label_i18n_id: 'mobile.routes.former.employee.duration.label',
    placeholder: 'Select duration',
    placeholder_i18n_id: 'mobile.routes.former.employee.duration.placeholder',
    type: 'static',
    form_values: [
      { value: 'Up to 6 months', i18_id: 'mobile.routes.former.employee.duration.val1' },
      { value: '6-12 months', i18_id: 'mobile.routes.former.employee.duration.val2' },
      { value: '1-3 years', i18_id: 'mobile.routes.former.employee.duration.val3' },
      { value: '3-5 years', i18_id: 'mobile.routes.former.employee.duration.val4' },
      { value: 'More than 5 years', i18_id: 'mobile.routes.former.employee.duration.val5' },
    ],
  },
  {
    id: 'division',
    label: 'Division',
    label_i18n_id: 'mobile.routes.former.employee.division.label',
    placeholder: 'Select Division',
    placeholder_i18n_id: 'mobile.routes.former.employee.division.placeholder',
    type: 'static',
    form_values: [
      { value: 'Finance and accounting', i18_id: 'mobile.routes.former.employee.division.val1' },
      { value: 'Information technology and engineering', i18_id: 'mobile.routes.former.employee.division.val2' },
      { value: 'Marketing and Sales', i18_id: 'mobile.routes.former.employee.division.val3' },
      { value: 'Customer Service', i18_id: 'mobile.routes.former.employee.division.val4' },
      { value: 'Design', i18_id: 'mobile.routes.former.employee.division.val5' },
      { value: 'Administration', i18_id: 'mobile.routes.former.employee.division.val6' },
      { value: 'Executive', i18_id: 'mobile.routes.former.employee.division.val7' },
      { value: 'Management', i18_id: 'mobile.routes.former.employee.division.val8' },
      { value: 'Other', i18_id: 'mobile.routes.former.employee.division.val9' },
    ],
  },
  {
    id: 'resignation_reason',
    label: 'Reason for leaving',
    label_i18n_id: 'mobile.routes.former.employee.reason.label',
    placeholder: 'Select',
    placeholder_i18n_id: 'mobile.routes.former.employee.reason.placeholder',
    type: 'static',
    form_values: [
      { value: 'Professional growth', i18_id: 'mobile.routes.former.employee.reason.val1' },
      { value: 'Increased compensation and benefit', i18_id: 'mobile.routes.former.employee.reason.val2' },
      { value: 'Improved offer', i18_id: 'mobile.routes.former.employee.reason.val3' },
      { value: 'Academic purposes', i18_id: 'mobile.routes.former.employee.reason.val4' },
      { value: 'Family purposes', i18_id: 'mobile.routes.former.employee.reason.val5' },
      { value: 'Other', i18_id: 'mobile.routes.former.employee.division.val9' },
    ],
  },
];

const plain = (...values: string[]): PickerOption[] => values.map((value) => ({ value }));

/** For the server of the Japan region, whatever the language of the phone. */
export const FORMER_EMPLOYEE_SCHEMA_JA: readonly PickerFieldSchema[] = [
  { id: 'resignation_date', label: '最終在職年', placeholder: '年を選択', type: 'dynamic', form_values: [] },
  {
    id: 'duration',
    label: '在職期間',
    placeholder: '期間を選択',
    type: 'static',
    form_values: plain('6月以上', '6月～12月', '1年から3年間', '3年～5年', '5年以上'),
  },
  {
    id: 'division',
    label: '業界',
    placeholder: '業界選択',
    type: 'static',
    form_values: plain(
      '財務、会計',
      '情報処理、テクノロジー、エンジニア',
      'マーケティング、営業',
      '接客',
      'デザイン',
      '管理',
      '幹部',
      'マネージメント',
      'その他',
    ),
  },
  {
    id: 'resignation_reason',
    label: '退職理由',
    placeholder: '選択してください',
    type: 'static',
    form_values: plain(
      '評価されなかった',
      '給与不満',
      '福利厚生',
      '勉学のため',
      '家庭事情',
      '人間関係',
      '一身上の都合により',
      'その他',
    ),
  },
];
