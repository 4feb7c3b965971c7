#pragma once

#include "source/Features/Crates/Popups/CratePopupBaseViewModel.h"

namespace Quib {

struct OpenCrateContextData;
struct ResetCrateStateMessage;

// The popup of a new crate, which the player can open at once for gems, put into a bank or throw away. Also shows
// crates that open.
class CratePopupViewModel : public CratePopupBaseViewModel {
 public:
  PropertyBinding<bool> DiscardInteract, OpenInteract;
  PropertyBinding<std::string> TopPanelMessage;

  void Initialize() override;
  // An OpenCrateContextData; without one the CrateFacade names the crate.
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

  void OpenInstantCrate() { ConfirmGems(); }
  void DiscardCrate();
  void Postpone();  // the player closes the popup, and the crate waits among the deliveries
  void Close() override;

 protected:
  void SetFields(bool justReceived) override;
  void GenerateBanksList() override;
  void HandleLeaving(const UICrateAssignedMessage& message) override;
  void HandleRefusal() override;

 private:
  bool OpenPendingCrate();
  void OpenFromContext();
  void RequestEventPoints(const GICrate& crate, const Drops& drops);
  Engine::Routine RevealAfter(float seconds, Drops drops);
  Engine::Routine EndMeasure();
  Engine::Routine RefreshOffer();
  void Leave();
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
  void HandleReset(const ResetCrateStateMessage& message);

  std::shared_ptr<OpenCrateContextData> _openCrateContextData;
  DESCRIBED(CratePopupViewModel)
};

}  // namespace Quib
