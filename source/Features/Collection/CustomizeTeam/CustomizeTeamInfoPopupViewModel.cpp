#include "source/Features/Collection/CustomizeTeam/CustomizeTeamInfoPopupViewModel.h"

#include "engine/core/Text.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Common/Bindings/TypedLetters.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CustomizeTeamInfoPopupViewModel, InitializableViewModel, CustomizeTeamName, CharacterCount, TeamIconsList,
         ChosenBadge, UpdateCharacterCount, OnConfirmButtonPressed, OnCloseButtonPressed);
DESCRIBE(CustomizeTeamIconViewModel, InitializableViewModel, Icon, IsSelectedIcon, IsTagIcon, UpdateCurrentBadge);

// ---- The popup

void CustomizeTeamInfoPopupViewModel::Initialize() {
  The<TeamTabsFacade>()->OnLiveOpsTeamsUpdated.Add(
      Engine::Bind<&CustomizeTeamInfoPopupViewModel::OnConfigChanged>(this));
}

void CustomizeTeamInfoPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const Team& team = *The<TeamTabsFacade>()->GetPlayerTeam();
  const bool isNew = The<TeamSelectionFacade>()->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
  if (!isNew && team.Id.empty()) return ClosePopup(*this);  // a link has opened the popup without a team
  ChosenBadge = team.Badge;
  UpdateCharacterCount(team.Name);
  OnConfigChanged();
}

void CustomizeTeamInfoPopupViewModel::OnConfigChanged() {
  const TeamTabsFeatureConfig& config = The<TeamTabsFacade>()->FeatureConfig();
  std::vector<std::string> badges = config.IconTags;
  badges.insert(badges.end(), config.PlayerBadgesPaths.begin(), config.PlayerBadgesPaths.end());
  TeamIconsList =
      RecyclerContext{.Elements = std::move(badges), .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
}

int32_t CustomizeTeamInfoPopupViewModel::CountCharacters(std::string_view name) {
  int32_t count = 0;
  bool isBlank = false, hasLetters = false;
  for (const char16_t letter : Engine::ToUtf16(name)) {
    if (letter >= 0xDC00 && letter <= 0xDFFF) continue;  // the second half of a character beyond 16 bits
    const bool wasBlank = std::exchange(isBlank, TypedLetters::IsWhiteSpace(letter));
    hasLetters |= !isBlank;
    if (!isBlank || !wasBlank) ++count;
  }
  return hasLetters ? count : 0;
}

void CustomizeTeamInfoPopupViewModel::UpdateCharacterCount(std::string teamName) {
  CharacterCount = std::to_string(CountCharacters(teamName)) + "/" + std::to_string(MAX_CHAR_COUNT);
  CustomizeTeamName = std::move(teamName);
}

void CustomizeTeamInfoPopupViewModel::OnConfirmButtonPressed() {
  The<TeamTabsFacade>()->UpdateTeam(CustomizeTeamName, ChosenBadge);
  OnCloseButtonPressed();
}
void CustomizeTeamInfoPopupViewModel::OnCloseButtonPressed() { ClosePopup(*this); }

// ---- A badge

void CustomizeTeamIconViewModel::Initialize() {
  _popup = Owner().FindAbove<CustomizeTeamInfoPopupViewModel>();
  if (_popup)
    _popup->ChosenBadge.OnPropertyChanged.Add(Engine::Bind<&CustomizeTeamIconViewModel::UpdateSelectionState>(this));
}

void CustomizeTeamIconViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  IsTagIcon = !CharacterTagAssetBundleHelper::GetAtlasPath(*_data).empty();
  Icon = *_data;
  UpdateSelectionState({});
}

void CustomizeTeamIconViewModel::UpdateSelectionState(const Engine::Any&) {
  IsSelectedIcon = _data && _popup && _popup->ChosenBadge == *_data;
}

void CustomizeTeamIconViewModel::UpdateCurrentBadge() {
  if (_data && _popup) _popup->ChosenBadge = *_data;
}

}  // namespace Quib
