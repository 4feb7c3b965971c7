#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Leaderboards/LeaderboardCompetitorInfo.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LeaderboardItemViewModel, ViewModel, HasValidData, IsAllianceCompetitor, PositionBinding, LevelBinding,
         NameBinding, PlayerTitleBinding, TrophiesBinding, AllianceNameBinding, AllianceFlag, ShowLevel, PlayerHasTitle,
         PlayerHasAlliance, ShowHighlightedBackgroundBinding, PositionTextColorBinding, ShowGoldBadgeBinding,
         ShowSilverBadgeBinding, ShowBronzeBadgeBinding, OnPlayerNamePressed, OnAllianceFlagPressed, _goldColor,
         _silverColor, _bronzeColor, _defaultColor, _shouldGoBackToPreviousState);

void LeaderboardItemViewModel::SetData(const Engine::Any& data) {
  if (data.IsNone()) HasValidData = false;
  const auto* competitor = data.As<LeaderboardCompetitorInfo>();
  if (!competitor) return;
  HasValidData = true;
  const bool isAlliance = competitor->Id.empty();
  const LeaderboardAllianceInfo alliance = competitor->AllianceInfo.value_or(LeaderboardAllianceInfo());
  _playerId = competitor->Id;
  _allianceId = alliance.Id;
  IsAllianceCompetitor = isAlliance;
  PositionBinding = competitor->Position;
  NameBinding = competitor->Name;
  TrophiesBinding = StringUtils::ToUnitPresentationCommaOnly(competitor->Score);
  ShowHighlightedBackgroundBinding = competitor->IsCurrentPlayer;

  ShowLevel = !isAlliance && competitor->Level > 0;
  LevelBinding = competitor->Level;
  PlayerHasTitle = !isAlliance && !competitor->Title.empty();
  PlayerTitleBinding = PlayerHasTitle ? The<PlayerProfileFacade>()->GetTitleById(competitor->Title) : "";
  PlayerHasAlliance = !isAlliance && !alliance.Id.empty();
  AllianceNameBinding = PlayerHasAlliance ? "[" + PlayerText::Show(EPlayerText::AllianceName, alliance.Name) + "]" : "";
  AllianceFlag = alliance.FlagAssetIds;

  const int32_t place = competitor->Position;
  ShowGoldBadgeBinding = place == 1;
  ShowSilverBadgeBinding = place == 2;
  ShowBronzeBadgeBinding = place == 3;
  PositionTextColorBinding = place == 1   ? _goldColor
                             : place == 2 ? _silverColor
                             : place == 3 ? _bronzeColor
                                          : _defaultColor;
}

void LeaderboardItemViewModel::OnPlayerNamePressed() {
  if (!HasValidData) return;
  if (IsAllianceCompetitor) return OnAllianceFlagPressed();
  Engine::Any context = _playerId;
  if (_shouldGoBackToPreviousState) {
    context = std::pair(_playerId, UIManagerUtils::CreateChangeToCurrentStateAction(1));
  }
  Morvent::UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE, context);
}
void LeaderboardItemViewModel::OnAllianceFlagPressed() { The<InfoButtonFacade>()->ShowAllianceInfoPopup(_allianceId); }

}  // namespace Quib
