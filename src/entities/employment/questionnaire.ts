import { AppConfig } from '@/config';
import { POSITIONS } from '@/entities/employment/positions';

const picture = (path: string): string => `${AppConfig.IllustrationsLink}${path}.png`;

// Keys are parts of message ids and of picture addresses, so their spellings stay.

const industryTexts = 'mobile.employment_info.industry';
const occupationTexts = 'mobile.employment_info.occupation';
const positionTexts = 'mobile.employment_info.position';

/** The key and the picture of each older industry, by id. */
const olderIndustries = [
  ['agriculture', 'agriculture'],
  ['resource', 'resource_power'],
  ['manufacturing', 'manufacture'],
  ['trade', 'trade'],
  ['finance', 'banking_finance'],
  ['telco', 'telco'],
  ['tech', 'technology'],
  ['transportation', 'transportation'],
  ['health', 'health_welfare'],
  ['media', 'media'],
  ['sales', 'sales_retail'],
  ['service', 'service'],
] as const;

/** The key and the English name of each older occupation, by id. */
const olderOccupations = {
  design: 'Design',
  finance: 'Finance',
  management: 'Management',
  customer: 'Customer Service',
  engineering: 'Engineering',
  research: 'Research and Development',
  marketing: 'Marketing, Sales',
  operations: 'Operations',
  human: 'Human Resource',
  legal: 'Legal',
};

/** The occupations of each current industry, in the order of the industries' ids. */
const occupations = {
  it: {
    project_manager: 'Project manager',
    app_dev: 'App developer',
    web_dev: 'Web developer',
    dba: 'DBA ( database admin)',
    system_engineer: 'System engineer',
    software_engineer: 'Software engineer',
    hardware_engineer: 'Hardware engineer',
    network: 'Network/Security/Operation',
    game: 'Game developer',
    data_analysis: 'Data analysis',
    software_arch: 'Software architect',
    erp: 'ERP',
    product_manager: 'Product manager',
  },
  management: {
    business_support: 'Business support',
    management_strategy: 'Management strategy',
    consulting: 'Consulting',
  },
  education: {
    childcare: 'Kindergarden, childcare teacher',
    secondary_school_teacher: 'Secondary school teacher',
    academic_instuctore: 'Enterance exam, academic instructor',
    foreign_language_teacher: 'Foreign language teacher',
    university_professor: 'University professor',
    professional_instructor: 'Professional instructor',
  },
  finance: {
    analysis: 'Financial Planning/ Analysis',
    accountant: 'Accountant',
    tax_accountant: 'Tax accountant',
    risk_management: 'Risk management',
    investment_analysis: 'Investment analysis',
    fund_manager: 'Fund manager',
    actuary: 'Actuary',
    debt_management: 'Debt management',
    asset_management: 'Asset management',
    bank_clerk: 'Bank clerk',
  },
  design: {
    publishing_editing: 'Publishing/Editing',
    advertising: 'Advertising design',
    ux: 'UX/UI',
    brand: 'Brand design',
    graphic: 'Graphic design',
    animation: 'Animation',
    illustrator: 'Illustrator',
    font: 'Font design',
    product: 'Product design',
    motion: 'Video/Motion',
    architecture: 'Architecture',
    environment: 'Environment design',
    fashion: 'Fashion design',
    craft: 'Craft',
  },
  marketing: {
    marketing: 'Marketing',
    strategic: 'Strategic marketing',
    product: 'Product marketing',
    online: 'Online marketing',
    crm: 'CRM',
  },
  media_pr: {
    broadcast_directing: 'Broadcast directing',
    actor: 'Actor',
    reporter: 'Reporter',
    writer: 'Writer',
    journalist: 'Journalist',
    editing: 'Editing',
    sound: 'Sound engineer',
    photographer: 'Photographer',
    advertisement: 'Advertisement',
  },
  legal: {
    lawyer: 'Lawyer',
    law_clerk: 'Law clerk',
  },
  manufacturing: {
    production_manufacturing: 'Production/Manufacturing',
    packaging_assembly: 'Packaging/Assembly',
    metal_mold: 'Metal/Mold',
    machine: 'Machinery',
    hardware: 'Hardware',
    electric_control: 'Electric control',
    chemistry_energy: 'Chemistry/Energy',
    bio: 'Biotechnology',
    textile: 'Textile',
  },
  quality_management: {
    production_management: 'Production management',
    quality_management: 'Quality management',
    process_management: 'Process management',
    project_management: 'Project management',
    production_quality_planning: 'Production/Quality planning',
    safety_management: 'Safety management',
  },
  customer_care: {
    customer_support: 'Customer support',
    steward: 'Steward',
    hotelier: 'Hotelier',
    travel_guide: 'Travel guide',
    beauty_technician: 'Beauty technician',
    security: 'Security',
    other_services: 'Other services',
  },
  engineering: {
    construction: 'Construction',
    civil_engineering: 'Civil engineering',
    mechanical: 'Mechanical engineering',
    piping: 'Piping',
    enviroment_safety_health: 'Environment/Safety/Health',
    landscape_city_infrasturcture: 'Landscape/City/Infrastructure',
    maintenance: 'Maintenance',
    mining: 'Mining',
  },
  sales: {
    distribution_sales: 'Distribution sales',
    technology_sales: 'Technology sales',
    it_solution_sales: 'IT/ Solution sales',
    pharmaceutical_sales: 'Pharmaceutical sales',
    financial_insurance: 'Finance/Insurance sales',
    store_management: 'Store management',
    telemarketing: 'Telemarketing',
    online_sales: 'Online sales',
    real_estate_broker: 'Real estate broker',
  },
  trade_distribution: {
    logistics: 'Logistics',
    purchase_inventory: 'Purchase/Inventory',
    import_export_management: 'Import/Export management',
    trading: 'Trading',
    customs: 'Customs',
  },
  medicine: {
    doctor: 'Doctor',
    oriental_medicine: 'Oriental medicine doctor',
    dentist: 'Dentist',
    veterinarian: 'Veterinarian',
    pharmacist: 'Pharmacist',
    nurse: 'Nurse',
    dental_technician: 'Dental technician/dental hygienist',
    radiologist: 'Radiologist',
    optician: 'Optician',
    nutritionist: 'Nutritionist',
  },
  hr_admin: {
    hr_management: 'HR management',
    secretary: 'Secretary',
    office_assisstant: 'Office assistant',
    interpretation_translation: 'Interpretation/Translation',
  },
};

const FIRST_INDUSTRY = 12;
const FIRST_OCCUPATION = 10;
/** Added after all others, though it stands among the first. */
const LATE_OCCUPATION = { key: 'software_engineer', id: 129 };

function numberOccupations() {
  let next = FIRST_OCCUPATION;
  return Object.entries(occupations).map(([group, names], index) => ({
    industryId: FIRST_INDUSTRY + index,
    form_values: Object.entries(names).map(([key, name]) => ({
      id: key === LATE_OCCUPATION.key ? LATE_OCCUPATION.id : next++,
      nameId: `${occupationTexts}.${group}.${key}`,
      name,
    })),
  }));
}

/** The three questions about a user's work and their answers. The id 0 is an answer like every other. */
export const EMPLOYMENT_QUESTIONNARE = {
  industry: {
    id: 'industry',
    title: 'Which industry are you in?',
    titleId: `${industryTexts}.title`,
    form_values: olderIndustries.map(([key, file], id) => ({
      id,
      nameId: `${industryTexts}.name.${key}`,
      displayNameId: `${industryTexts}.display_name.${key}`,
      imageUri: picture(`industry/${file}`),
    })),
    values: Object.keys(occupations).map((group, index) => {
      const key = group === 'legal' ? 'lecal' : group;
      return {
        id: FIRST_INDUSTRY + index,
        nameId: `${industryTexts}.${key}`,
        displayNameId: `${industryTexts}.${key}`,
        imageUri: picture(`industry/v1/${key}`),
      };
    }),
  },
  occupation: {
    id: 'occupation',
    title: 'I work as a ...',
    titleId: `${occupationTexts}.title`,
    values: numberOccupations(),
    form_values: Object.entries(olderOccupations).map(([key, name], id) => ({
      id,
      name,
      nameId: `${occupationTexts}.${key}`,
    })),
  },
  position: {
    id: 'position',
    title: 'I am an ...',
    titleId: `${positionTexts}.title`,
    form_values: POSITIONS.map(({ key, ...position }) => ({ ...position, imageUri: picture(`position/${key}`) })),
  },
};
