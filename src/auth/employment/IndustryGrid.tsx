import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { EmploymentOptionCard } from '@/auth/employment/EmploymentOptionCard';
import { OccupationPanel } from '@/auth/employment/OccupationPanel';
import type { Dispatch } from '@/client/actions/types';
import { useOneTask } from '@/common/useOneTask';
import { AppConfig } from '@/config';
import { getIndustries, getOccupations } from '@/entities/employment/actions';
import { getNewIndustries, getNewOccupations } from '@/entities/employment/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';

const COLUMNS = 3;

export type Work = { industryId: number | null; occupationId: number | null };
type IndustryGridProps = { work: Work; onChange: (work: Work) => void };

/** The industries. The chosen one opens and shows its occupations. */
export function IndustryGrid({ work, onChange }: IndustryGridProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const industries = useSelector(getNewIndustries);
  const occupations = useSelector(getNewOccupations);
  const [isLoading, run] = useOneTask();
  const [hasFailed, setHasFailed] = useState(false);
  const isEmpty = industries.length === 0;

  const load = () =>
    run(async () => {
      const results = await Promise.all([dispatch(getIndustries()), dispatch(getOccupations())]);
      setHasFailed(results.some(({ error }) => error));
    });
  // They come with the sign-in, unless the connection was lost then.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the page opens
  useEffect(() => {
    if (isEmpty) void load();
  }, []);
  if (isLoading) return <Loading color={theme.colors.textHighlighted} />;
  if (isEmpty && hasFailed) return <FailedNetworkAction theme={theme} onRetry={load} />;

  const rows = Array.from({ length: Math.ceil(industries.length / COLUMNS) }, (_, row) =>
    industries.slice(row * COLUMNS, (row + 1) * COLUMNS),
  );
  return rows.map((row) => {
    const column = row.findIndex(({ id }) => id === work.industryId);
    return (
      <View key={row[0]?.id}>
        <View style={{ flexDirection: 'row', gap: 8 }}>
          {row.map(({ id, display_name, image_path }) => (
            <EmploymentOptionCard
              key={id}
              label={display_name}
              imageUri={image_path && AppConfig.IllustrationsLink + image_path}
              isActive={id === work.industryId}
              onPress={() => onChange({ industryId: id === work.industryId ? null : id, occupationId: null })}
            />
          ))}
          {Array.from({ length: COLUMNS - row.length }, (_, index) => (
            <View key={`free ${index}`} style={{ flex: 1, padding: 8 }} />
          ))}
        </View>
        {column >= 0 && (
          <OccupationPanel
            occupations={occupations[row[column]?.id ?? 0] ?? []}
            selectedId={work.occupationId}
            onSelect={(occupationId) => onChange({ ...work, occupationId })}
            column={column}
            columns={COLUMNS}
          />
        )}
      </View>
    );
  });
}
