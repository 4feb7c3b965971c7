#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Quib {

class EndMatchFacade;
class WarNodeConfig;

// The end of an attack on a node of a war: what the node has lost, and the bombs that the attack brings.
class EndAllianceWarsMatchViewModel : public InitializableViewModel {
 public:
  static constexpr const char* BOMB_FORMATTER = "+{0}";

  PropertyBinding<int32_t> NodeIconIndex;  // an ENodeType
  PropertyBinding<std::string> NodeName;   // a key
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<float> TotalHealth;  // the parts of its bar, in 255ths
  PropertyBinding<float> HealthFill;
  PropertyBinding<bool> IsVictory, IsDestroyed, ResponseReceived;
  PropertyBinding<std::string> BonusBombsText;

  void Initialize() override;
  void OnShow() override;
  void HandleDestruction() override;
  void OnContinueButtonPressed();

  // ---- Called by the animations
  void OnHealthBarAnimationIn();
  void OnStructureDestroyedAnimationIn();

 private:
  void ShowNode();
  float HealthAfter(int32_t defeats) const;
  void OnEndMatchRequestSuccess();

  Engine::Ref<EndMatchFacade> _endMatchFacade;
  std::shared_ptr<WarNodeConfig> _config;
  int32_t _previousDefeats = 0;
  DESCRIBED(EndAllianceWarsMatchViewModel)
};

}  // namespace Quib
