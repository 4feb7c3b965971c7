#pragma once

#include <map>
#include <set>

#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// The one popup for failures. The newest wins, but none takes the place of one for which the game begins anew. Its
// button leads where the failure's configuration says.
class ErrorNotificationViewModel : public InitializableViewModel, public IQuibUIActivatorObserver {
 public:
  PropertyBinding<int32_t> AnimationIndex, ErrorCode;
  PropertyBinding<std::string> ErrorTitle, ErrorMessage;
  PropertyBinding<std::string> ButtonLabel;  // a key of a text
  PropertyBinding<bool> WarningMessage;

  // Where a close operation leads that belongs to a feature. The feature adds it from its own file:
  //   static const ErrorNotificationViewModel::Way _toWars(ECloseOperation::ReturnToAllianceWars, [] { … });
  struct Way {
    Way(ECloseOperation operation, void (*go)()) { Ways()[operation] = go; }
  };
  // What a feature has to do before any of these operations.
  struct Closing {
    explicit Closing(void (*before)(const ErrorConfigData&)) { Closings().push_back(before); }
  };

  bool HasActivatedOnce() const override { return _hasActivatedOnce; }
  void SetUIActive(bool active) override;  // errors are heard also while the popup is not shown
  void OnShow() override;

  void ErrorHandler(const ErrorNotificationMessage& message);
  static bool ShouldDisplayPopup(const ErrorConfigData& configuration);
  void OnCloseErrorPopup();
  static void DisableLayers();  // all layers but the main screens'

 private:
  using Configuration = std::shared_ptr<const ErrorConfigData>;
  static std::map<ECloseOperation, void (*)()>& Ways();
  static std::vector<void (*)(const ErrorConfigData&)>& Closings();
  static Configuration ConfigurationFor(const ErrorNotificationMessage& message);
  static Configuration ConfigurationToPlayOn();
  bool SparesBattle() const;  // he fights or waits for his battle, which goes on when the popup closes
  bool BeginsAnew() const;    // the popup shows, and its button begins the game anew
  void Show(const ErrorNotificationMessage& message);
  void HandleTap(Engine::SceneObject&);
  void HandleScreen(const std::string& previous, const std::string& state, int32_t layer, const Engine::Any& data);
  void GoOn() const;
  void ResetGame(const std::string& reason) const;

  Configuration _currentError;
  bool _sparesBattle = false;     // also one that begins behind the popup
  std::string _failure;           // its name in FailedStarts
  std::set<std::string> _closed;  // failures of which the player has read
  // He has tapped something since he last came home or read of a failure, or still waits for the battle that he wants.
  bool _hasAsked = false;
  bool _knowsOfLostLine = false;  // he has read of it since he last came home
  Engine::Callback<void()> _onClose;
  bool _hasActivatedOnce = false;
  DESCRIBED(ErrorNotificationViewModel)
};

}  // namespace Quib
