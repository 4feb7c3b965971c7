#pragma once

#include <map>
#include <set>

#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// The popup for most failures. A new failure replaces the current one, unless that one restarts the game. The
// configuration of the failure says where the button leads.
class ErrorNotificationViewModel : public InitializableViewModel, public IQuibUIActivatorObserver {
 public:
  PropertyBinding<int32_t> AnimationIndex, ErrorCode;
  PropertyBinding<std::string> ErrorTitle, ErrorMessage;
  PropertyBinding<std::string> ButtonLabel;  // a key of a text
  PropertyBinding<bool> WarningMessage;

  // Where a close operation of a feature leads. The feature registers it in its own file:
  //   static const ErrorNotificationViewModel::CloseTarget _toWars(ECloseOperation::ReturnToAllianceWars, [] { … });
  struct CloseTarget {
    CloseTarget(ECloseOperation operation, void (*go)()) { CloseTargets()[operation] = go; }
  };
  // What a feature has to do before any close operation.
  struct CloseStep {
    explicit CloseStep(void (*before)(const ErrorConfigData&)) { CloseSteps().push_back(before); }
  };

  bool HasActivatedOnce() const override { return _hasActivatedOnce; }
  void SetUIActive(bool active) override;  // it listens to errors even while the popup isn't shown
  void OnShow() override;

  void ErrorHandler(const ErrorNotificationMessage& message);
  static bool ShouldDisplayPopup(const ErrorConfigData& configuration);
  void OnCloseErrorPopup();
  static void DisableLayers();  // all layers except that of the main screens

 private:
  using Configuration = std::shared_ptr<const ErrorConfigData>;
  static std::map<ECloseOperation, void (*)()>& CloseTargets();
  static std::vector<void (*)(const ErrorConfigData&)>& CloseSteps();
  static Configuration ConfigurationFor(const ErrorNotificationMessage& message);
  static Configuration ConfigurationToPlayOn();
  bool CanBattleContinue() const;  // the player is in a battle or waits for one, which goes on when the popup closes
  bool WillRestartGame() const;    // the popup is shown, and its button restarts the game
  bool HidesLostConnection(const ErrorNotificationMessage& message);  // may show it at the end of the frame
  bool IsKnown(const std::string& failure) const;
  void Show(const ErrorNotificationMessage& message);
  void HandleTap(Engine::SceneObject&);
  void HandleScreen(const std::string& previous, const std::string& state, int32_t layer, const Engine::Any& data);
  void GoToCloseTarget() const;
  void ResetGame(const std::string& reason) const;

  Configuration _currentError;
  bool _canBattleContinue = false;  // also a battle that begins behind the popup
  std::string _failure;             // its name in FailedStarts
  std::set<std::string> _closed;    // failures whose popup the player has closed
  // True if the player has tapped something since they last came home or closed this popup, or if they are waiting for
  // a battle.
  bool _hasTapped = false;
  bool _hasShownLostConnection = false;  // a lost connection was shown since the player last came home
  Engine::Callback<void()> _onClose;
  bool _hasActivatedOnce = false;
  DESCRIBED(ErrorNotificationViewModel)
};

}  // namespace Quib
