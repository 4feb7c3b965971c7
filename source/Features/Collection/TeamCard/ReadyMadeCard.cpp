// The card of a ready-made team. Some of its characters may not be unlocked, or not be released yet.

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Campaign/CampaignAssets.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/TeamCard/TeamItemViewModel.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void TeamItemViewModel::ShowLiveOps(const LiveOpsTeam& team) {
  Tazos members;
  for (const auto& character : The<CharacterFacade>()->GetCharactersArrayByGameItemId(team.CharacterIds)) {
    auto member = std::make_shared<LiveOpsTeamTazoCharacterContext>(character);
    member->ShowRibbon = members.size() < Team::Slots;
    member->IsComingSoon = !character;
    members.push_back(member);
  }
  TeamName = Localized(team.Name);
  TeamMaxPowerValue = StringUtils::ToUnitPresentationCommaOnly(team.GetTotalPower());
  OwnedTotalAmount = std::to_string(team.GetUnlockedCharactersCount()) + "/" + std::to_string(members.size());
  ShowTazos(std::move(members));
}

// ---- In a list

void TeamItemViewModel::ShowReadyMade() {
  const auto& team = dynamic_cast<const LiveOpsTeam&>(*_team);
  EnableHitBox = true;
  IsCertifiedTeam = false;
  ShowLiveOps(team);
  _certificate.Show(team.Badge, CertifiedBadgeTransform, Engine::Bind(this, [this, label = team.BadgeText] {
                      CertifiedLabel = Localized(label);
                      IsCertifiedTeam = !label.empty();
                    }));
}

// ---- The featured one

void TeamItemViewModel::ShowFeatured() {
  EnableHitBox = true;
  HasTeamIcon = false;
  HasFeaturedTeam = _team != nullptr;
  if (!_team) {
    TeamName = Localized("teams_tab_coming_soon_title");
    TeamDescription = Localized("teams_tab_coming_soon_description");
    OwnedTotalAmount = TeamMaxPowerValue = "-";
    return;
  }
  const auto& team = dynamic_cast<const LiveOpsTeam&>(*_team);
  ShowLiveOps(team);
  TeamDescription = Localized(team.Description);
  _picture = The<AssetFacade>()->GetAssetByIdAsync(team.FeaturedTeamAssetMap[EAssetType::Model],
                                                   Engine::Bind<&TeamItemViewModel::ApplyBanner>(this));
}

void TeamItemViewModel::ApplyBanner(const AssetHandleRef& handle) {
  const auto art = handle->Asset().As<CampaignAssets>();
  if (handle != _picture || !art) return;
  FeaturedTeamBanner = art->Background;
  RibbonMaterial = art->StripeColor;
  HasTeamIcon = true;
}

void TeamItemViewModel::ForgetPictures() {
  AssetHandleHelper::Clear(_picture);
  _certificate.Clear();
}

}  // namespace Quib
