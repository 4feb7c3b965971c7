/*
 * Fills the card of one check-in event: SetData stores the event, OnShow subscribes to the
 * facade's state updates, and Refresh writes the bindings. Refresh works out the current state
 * first, because the texts, the timers and the pictures are chosen from what it has just set. An
 * update with the same id replaces the stored event and runs Refresh again. Two countdowns ask the
 * facade for new data when they run out. OnHide undoes the subscription, the clocks and the loaded
 * pictures.
 */
#include "source/Features/Alliance/CheckIn/AllianceCheckInEventItemViewModel.h"

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/ColorHelper.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Screens/UIPaletteAsset.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using State = EAllianceCheckInState;

DESCRIBE(AllianceCheckInEventItemViewModel, InitializableViewModel, TitleKey, DescriptionKey, RefreshTimer,
         ShowEndTimer, EndTimer, BackgroundImage, MainImage, CheckInProgress, CheckInProgressLabel, RibbonColor,
         ActionPending, LastDay, ClaimPending, OnGoToAllianceCheckInEventbutton);

void AllianceCheckInEventItemViewModel::Initialize() {
  InitializableViewModel::Initialize();
  _allianceCheckInFacade = The<AllianceCheckInFacade>();
}

void AllianceCheckInEventItemViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  _event = data.TryShare<AllianceCheckInEventInfo>();
}

void AllianceCheckInEventItemViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_event) return;
  _allianceCheckInFacade->OnEventStateUpdated.Add(
      Engine::Bind<&AllianceCheckInEventItemViewModel::HandleEventState>(this));
  Refresh();
}

void AllianceCheckInEventItemViewModel::OnHide() {
  _allianceCheckInFacade->OnEventStateUpdated.Remove(
      Engine::Bind<&AllianceCheckInEventItemViewModel::HandleEventState>(this));
  _refreshClock.Clear();
  _endClock.Clear();
  UnloadPictures();
  InitializableViewModel::OnHide();
}

void AllianceCheckInEventItemViewModel::OnGoToAllianceCheckInEventbutton() {
  _allianceCheckInFacade->OpenAllianceCheckInEventInfoPopup(_event, UIStateConstants::ALLIANCE_JOINED_ACTIVITIES);
}

void AllianceCheckInEventItemViewModel::HandleEventState(const Event& event) {
  // The facade raises this for whichever event has changed, so updates for other events are
  // skipped here.
  if (event->Id != _event->Id) return;
  _event = event;
  Refresh();
}
void AllianceCheckInEventItemViewModel::HandleNextDay() { _allianceCheckInFacade->RequestEventState(_event->Id); }
// Once the event is over its own state no longer suffices, so the whole list is asked for, even if
// the facade would find it too early.
void AllianceCheckInEventItemViewModel::HandleEnd() { _allianceCheckInFacade->GetCheckInEvents(true); }

// ---- What the card shows

void AllianceCheckInEventItemViewModel::Refresh() {
  const AllianceCheckInState& state = _event->AllianceCheckInState;
  _currentState = state.CurrentAllianceCheckInState();
  LastDay = state.IsLastDay;
  // Claiming counts as a pending action too: ClaimAndCheckIn and Claim set both flags, CheckIn
  // sets ActionPending alone.
  ClaimPending = _currentState == State::ClaimAndCheckIn || _currentState == State::Claim;
  ActionPending = ClaimPending || _currentState == State::CheckIn;
  RibbonColor = ColorHelper::FromIntNoAlpha(uint32_t(_event->RibbonColor));
  CheckInProgress = _event->GetTotalCheckInProgressNormalized(false);
  // The false asks for today: 12 check-ins with a highest target of 30 read "12/30".
  CheckInProgressLabel =
      std::to_string(_event->GetCheckInsCount(false)) + "/" + std::to_string(_event->MaxMilestoneTarget());
  ShowTexts();
  ShowTimers();
  LoadPictures();
}

void AllianceCheckInEventItemViewModel::ShowTexts() {
  const auto& keys = _event->LocalizationKeysMap;
  if (const auto title = keys.find("TITLE"); title != keys.end()) TitleKey = title->second;
  if (_currentState == State::DoneLastDay) {
    DescriptionKey = "alliance_checkin_thanks_for_participating";
  } else if (const auto description = keys.find("DESCRIPTION"); description != keys.end()) {
    DescriptionKey = description->second;
  }
}

void AllianceCheckInEventItemViewModel::ShowTimers() {
  if (LastDay) {
    // On the last day no further day follows, so no countdown may end in a request for one.
    _refreshClock.Clear();
  } else {
    _refreshClock.Set(_event->AllianceCheckInState.NextClaimTimestamp);
  }
  ShowEndTimer = _event->IsEndShown(The<GlobalTimeFacade>()->GetDifferenceInSeconds(_event->EndDate));
  if (ShowEndTimer) _endClock.Set(_event->EndDate);
}

// ---- The pictures, by what the player has done

static EAssetType PicturesFor(State state) {
  if (state == State::Done) return EAssetType::CheckInActionDone;
  return state == State::DoneLastDay ? EAssetType::CheckInLastDayDone : EAssetType::CheckInActionPending;
}

void AllianceCheckInEventItemViewModel::LoadPictures() {
  const std::string& assetId = _event->AssetsMap[PicturesFor(_currentState)];
  // An update that leaves the asset the same keeps the loaded pictures, or the pending load,
  // instead of starting again.
  if (_pictures && assetId == _picturesId) return;
  UnloadPictures();
  _picturesId = assetId;
  _pictures = The<AssetFacade>()->GetAssetByIdAsync(
      assetId, Engine::Bind<&AllianceCheckInEventItemViewModel::ShowPictures>(this));
}

void AllianceCheckInEventItemViewModel::ShowPictures(const std::shared_ptr<IAssetHandle>& handle) {
  const auto palette = handle->Asset().As<UIPaletteAsset>();
  // A handle that is no longer _pictures belongs to a load that was replaced or unloaded
  // meanwhile; its pictures must not cover the newer ones.
  if (handle != _pictures || !palette) return;
  BackgroundImage = palette->BGTexture;
  MainImage = palette->MainImage;
}

void AllianceCheckInEventItemViewModel::UnloadPictures() {
  BackgroundImage = MainImage = Engine::Ref<Engine::Texture>();
  // The member is null before Unload runs, so a late callback no longer matches it.
  if (_pictures) std::exchange(_pictures, nullptr)->Unload();
}

}  // namespace Quib
