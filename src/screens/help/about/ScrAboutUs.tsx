/*
 * Draws the about page as two tabs fed by a single load. The reply goes to both panels: the
 * company panel takes the whole object, the team panel its list of members. The company panel gets
 * an empty object until data is there, so it can be read at once and also when the load fails. The
 * retry block therefore belongs to the team panel.
 */
import { useState } from 'react';
import { FlatList } from 'react-native';

import { getTeamInformation } from '@/api/company';
import { company } from '@/api/config';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import { navigateToDeepLink } from '@/navigation/navigation';

import { CardAboutUsTeamMember } from './CardAboutUsTeamMember';
import { TheCompany } from './TheCompany';

const { more } = ovStrings;

/** Who runs the service. */
export function ScrAboutUs() {
  // The ids here, in the tab bar and in the panel function must agree: whatever is not 'company'
  // is drawn as the team.
  const [tab, setTab] = useState<'company' | 'team'>('company');
  // A failure replaces the team list only while there is no data; with data present the members
  // stay on screen. Before either has arrived, the list is simply empty.
  const { data, failure, tryAgain } = useLoaded(getTeamInformation, null, { reloadsOnFocus: true, tellsFailure: true });
  return (
    <MoleculeScreen
      title={more.about_us}
      helpSection={false}
      rightComponent={<AtomText text="Tell me More" theme="link" onPress={() => navigateToDeepLink(company.site)} />}
    >
      <MoleculeTabs
        tabs={[
          { id: 'company', label: more.the_company },
          { id: 'team', label: more.the_team },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      <MoleculeTabPanels selected={tab}>
        {(id) =>
          id === 'company' ? (
            <TheCompany data={data ?? {}} />
          ) : failure !== undefined && !data ? (
            <MoleculeTryAgain onTryAgain={tryAgain} />
          ) : (
            <FlatList
              data={data?.team_members ?? []}
              keyExtractor={({ member_name = '' }, index) => `${member_name}${index}`}
              renderItem={({ item }) => (
                <CardAboutUsTeamMember
                  name={item.member_name}
                  designation={item.member_designation}
                  college={item.member_college}
                  domain={item.member_domain}
                  isLinkedlnPresent={item.is_linkedin_present}
                  linkLinkedln={item.linkedin_link}
                  imageUrl={item.member_img_url}
                />
              )}
            />
          )
        }
      </MoleculeTabPanels>
    </MoleculeScreen>
  );
}
