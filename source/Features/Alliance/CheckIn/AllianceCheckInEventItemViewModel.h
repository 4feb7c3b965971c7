/*
 * Declares the card's bindings and the state behind them: the event, its current check-in state,
 * the loaded pictures and two countdowns that write into bindings of their own. The other bindings
 * get their values from Refresh and the steps it calls, and both countdowns call a handler when
 * they end.
 */
#pragma once

#include "engine/render/Texture.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/AllianceCheckInEventInfo.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class AllianceCheckInFacade;
struct IAssetHandle;

// A check-in event in the list of the alliance's activities. Its button opens the popup.
class AllianceCheckInEventItemViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> TitleKey, DescriptionKey;
  PropertyBinding<std::string> RefreshTimer, EndTimer;
  PropertyBinding<bool> ShowEndTimer;
  PropertyBinding<Engine::Ref<Engine::Texture>> BackgroundImage, MainImage;
  PropertyBinding<float> CheckInProgress;  // 1: today's check-ins have reached the last milestone
  PropertyBinding<std::string> CheckInProgressLabel;
  PropertyBinding<Engine::Color> RibbonColor;
  // ClaimPending implies ActionPending, which also covers a check-in with nothing to claim.
  PropertyBinding<bool> ActionPending, ClaimPending, LastDay;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // an AllianceCheckInEventInfo
  void OnShow() override;
  void OnHide() override;
  void OnGoToAllianceCheckInEventbutton();

 private:
  using Event = std::shared_ptr<AllianceCheckInEventInfo>;

  void HandleEventState(const Event& event);
  void HandleNextDay();
  void HandleEnd();
  void Refresh();
  void ShowTexts();
  void ShowTimers();
  void LoadPictures();
  void ShowPictures(const std::shared_ptr<IAssetHandle>& handle);
  void UnloadPictures();

  Event _event;
  EAllianceCheckInState _currentState{};
  // Held from the request on, so it also tells the current load from an outdated one.
  std::shared_ptr<IAssetHandle> _pictures;
  std::string _picturesId;
  // The clocks take bindings and so have to stay declared below them: members are built in order
  // of declaration.
  ServerCountdown _refreshClock{RefreshTimer, Engine::Bind<&AllianceCheckInEventItemViewModel::HandleNextDay>(this)};
  ServerCountdown _endClock{EndTimer, Engine::Bind<&AllianceCheckInEventItemViewModel::HandleEnd>(this)};
  Engine::Ref<AllianceCheckInFacade> _allianceCheckInFacade;
  DESCRIBED(AllianceCheckInEventItemViewModel)
};

}  // namespace Quib
