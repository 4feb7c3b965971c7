#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Routine.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetPopUpManagerConfigResponse;
}
class BaseQueueCommand;
struct DataModelUpdated;

struct PopupManagerConfigData {
  int32_t MaxPopupsThisSession = 0, MaxPopupsHome = 0;
};

// The kinds of popups that are counted, and how many have come.
class PopupManagerConfigSO : public Engine::DataAsset {
 public:
  static Engine::Ref<PopupManagerConfigSO> Instance();  // logs an error if it is null

  std::vector<std::string> QueueCommandTypes;  // simple names of their commands' classes
  float SessionTimeoutInSeconds = 21600;

  Quib::PopupManagerConfigData PopupManagerConfigData;
  int32_t PopupCountHome = 0, PopupCountThisSession = 0;
  bool ConfigIsReady = false;
  void CountPopup() { ++PopupCountHome, ++PopupCountThisSession; }
  DESCRIBED(PopupManagerConfigSO)
};

// Limits how many of the listed popups may open before the player leaves the home screen, and in a session. They wait
// until the request for these limits has succeeded or failed.
class PopupManagerService : public IClientSubService {
 public:
  explicit PopupManagerService(ClientServices& parent);
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  void RequestPopupManager(bool isNewSession);
  static bool CanExecuteQueueCommand(BaseQueueCommand& command);

 private:
  void OnDataModelUpdated(const DataModelUpdated&) { RequestPopupManager(false); }
  void ApplyLimits(const Client::TGetPopUpManagerConfigResponse& response);
  void RemoveLimits();
  void SetLimits(PopupManagerConfigData limits);
  Engine::Routine EndSession();
  void OnAfterViewStateChange(const std::string& oldState, const std::string& newState, int32_t layer,
                              const Engine::Any& context);

  Engine::RoutineHandle _session;
};

}  // namespace Quib
