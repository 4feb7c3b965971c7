#pragma once

#include "source/Features/Crates/Popups/CratePopupBaseViewModel.h"

namespace Quib {

struct OpenCrateContextData;
struct ResetCrateStateMessage;

// The popup of a crate that the player has just got, or that opens: at once for gems, or in a bank. He may throw it away.
class CratePopupViewModel : public CratePopupBaseViewModel {
 public:
  PropertyBinding<bool> DiscardInteract, OpenInteract;
  PropertyBinding<std::string> TopPanelMessage;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // an OpenCrateContextData, or nothing: as the CrateFacade says
  void OnShow() override;
  void OnHide() override;

  void OpenInstantCrate() { AskForGems(); }
  void DiscardCrate();
  void PutOff();  // he closes the popup, and the crate waits where the deliveries do
  void Close() override;

 protected:
  void SetFields(bool justReceived) override;
  void GenerateBanksList() override;
  void HandleLeaving(const UICrateAssignedMessage& message) override;
  void HandleRefusal() override;

 private:
  bool OpenWhatWaits();
  void OpenFromContext();
  void AskForPoints(const GICrate& crate, const Drops& drops);
  Engine::Routine RevealAfter(float seconds, Drops drops);
  Engine::Routine Measure();
  Engine::Routine OfferAnew();
  void Leave();
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
  void HandleReset(const ResetCrateStateMessage& message);

  std::shared_ptr<OpenCrateContextData> _openCrateContextData;
  DESCRIBED(CratePopupViewModel)
};

}  // namespace Quib
