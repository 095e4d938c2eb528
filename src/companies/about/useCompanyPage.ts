import { useEffect, useState } from 'react';
import { Client4 } from '@/client/client4';
import { segment } from '@/client/rest/routes';
import { isThere } from '@/companies/is-there';

/** The address of what a company says of itself on the web; empty when it says nothing, and until that is known. */
export function useCompanyPage(teamId: string): string {
  const [hasPage, setHasPage] = useState(false);
  const path = `/company/${segment(teamId)}`;
  useEffect(() => {
    let isWanted = true;
    void isThere(`${Client4.getCompanyBackendRoute()}/api/v1${path}`).then((found) => isWanted && setHasPage(found));
    return () => {
      isWanted = false;
    };
  }, [path]);
  return hasPage ? `${Client4.getCompanyFrontendRoute()}${path}?hide=true` : '';
}
