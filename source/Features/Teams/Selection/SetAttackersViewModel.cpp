#include "source/Features/Teams/Selection/SetAttackersViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(SetAttackersViewModel, TeamSelectionViewModel, Defender1, Defender2, Defender3, Defender4, TotalDefenderPower,
         RegionIcon, RegionColor, IsRevenge, IsRegionTitle, IsSpecialTitle, ExhaustAttackers, OpponentName,
         OpponentTitle, OpponentLevel, ShowOpponentLevel, OnOpponentClick, _defaultHeaderColor);

void SetAttackersViewModel::SetScreenData(const Engine::Any& data) {
  TeamSelectionViewModel::SetScreenData(data);
  _attack = std::dynamic_pointer_cast<SetAttackerTeamSelectionContext>(_context);
  if (!_attack) return;
  size_t place = 0;
  for (auto* defender : {&Defender1, &Defender2, &Defender3, &Defender4}) {
    *defender = place < _attack->Defenders.size() ? _attack->Defenders[place] : nullptr;
    ++place;
  }
  TotalDefenderPower = _attack->GetTotalDefenderTeamPower();
}

void SetAttackersViewModel::OnScreenShow() {
  AnalyticsManager::Instance().StartSnappinessMeasure("open_setattackers");
  TeamSelectionViewModel::OnScreenShow();
  if (!_attack) return;
  IsSpecialTitle = _attack->IsSpecialTitle;
  IsRevenge = _attack->IsRevenge;
  ExhaustAttackers = _attack->ExhaustAttackers;
  ShowRegion();
  ShowOpponent();
  AnalyticsManager::Instance().EndSnappinessMeasure("open_setattackers");
}

void SetAttackersViewModel::OnScreenHide() {
  TeamSelectionViewModel::OnScreenHide();
  CanClick = true;
  _regionColor.Forget();
}

void SetAttackersViewModel::ShowRegion() {
  const bool hasOwnIcon = _attack->TeamSelectionKind != ETeamSelectionKind::Campaign;
  const auto region = hasOwnIcon ? nullptr : The<GameItemFacade>()->GetGameItemById<GIRegion>(_attack->RegionId);
  RegionColor = _defaultHeaderColor;
  IsRegionTitle = region != nullptr;
  if (!region) return;
  RegionIcon = region;
  The<AssetFacade>()->GetRegionColorAsync(
      _attack->RegionId, _regionColor.MakeCallback([this](const Engine::Color& color) { RegionColor = color; }));
}

void SetAttackersViewModel::ShowOpponent() {
  const std::string& name = _attack->OpponentName;
  OpponentName = name.empty() ? Localized(_attack->DefendersTitle) : PlayerText::Show(EPlayerText::PlayerName, name);
  OpponentLevel = _attack->OpponentLevel;
  ShowOpponentLevel = _attack->ShowOpponentLevel;
  OpponentTitle = Localized(The<PlayerProfileFacade>()->GetTitleById(_attack->OpponentTitle));
}
void SetAttackersViewModel::OnOpponentClick() {
  if (!_attack || _attack->OpponentId.empty()) return;
  const Engine::Any& profile = _attack->OpponentProfile;
  Morvent::UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE,
                                             profile.IsNone() ? Engine::Any(_attack->OpponentId) : profile);
}

void SetAttackersViewModel::Finish(bool isConfirmed) {
  if (!IsReadyToFight() || MustConfirm(isConfirmed)) return;
  CanClick = false;
  const auto selection = The<TeamSelectionFacade>();
  const auto context = _context;
  if (context && context->OnTeamSelectionCompleted &&
      !context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context)) {
    return UpdateSelectionBindings();
  }
  selection->FinishSetAttackersSelection();
}

}  // namespace Quib
