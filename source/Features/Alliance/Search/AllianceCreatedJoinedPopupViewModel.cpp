#include "source/Features/Alliance/Search/AllianceCreatedJoinedPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceStates.h"
#include "source/Features/Alliance/ShowAllianceJoinedStateQueueCommand.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceCreatedJoinedPopupViewModel, InitializableViewModel, AllianceName, AllianceCreatedJoinedLocKey,
         FlagSourceAndPaletteAssetIds, FlagPalette, _allianceJoinedLocKey, _allianceCreatedLocKey, Continue, Close);

using Morvent::UIManager;

static constexpr int32_t _layer = 1;

static bool IsAtSearchScreen() {
  using State = UIStateConstants;
  return UIManagerUtils::IsAtOneOfTheseStates(
      {AllianceStates::ALLIANCES_CONTENT, State::ALLIANCE_RECOMMENDED, State::ALLIANCE_SEARCH, State::ALLIANCE_CREATE});
}

void AllianceCreatedJoinedPopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  // The player is in an alliance now, so the back key must not lead to the screens for finding one.
  if (_data->WasCreated || IsAtSearchScreen()) The<BackButtonFacade>()->ClearStack();
  AllianceName = _data->Name;
  AllianceCreatedJoinedLocKey = _data->WasCreated ? _allianceCreatedLocKey : _allianceJoinedLocKey;
  const AllianceFlagSourceAndPaletteAssetIds ids{_data->FlagSourceId, _data->FlagPaletteId};
  FlagSourceAndPaletteAssetIds = ids;
  _flag.Load(ids, Engine::Bind(this, [this] { FlagPalette = _flag.Palette; }));
}

void AllianceCreatedJoinedPopupViewModel::OnHide() {
  ViewModelOf::OnHide();
  _flag.Clear();
}

void AllianceCreatedJoinedPopupViewModel::Continue() {
  UIManager::Instance().DisableLayer(_layer);
  UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_JOINED_ACTIVITIES);
}

void AllianceCreatedJoinedPopupViewModel::Close() {
  IsAtSearchScreen() ? Continue() : UIManager::Instance().DisableLayer(_layer);
}

}  // namespace Quib
