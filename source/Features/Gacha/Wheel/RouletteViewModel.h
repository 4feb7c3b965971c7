#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Gacha/Wheel/RouletteBehaviorBinding.h"
#include "source/Game/Catalogue/Models/GachaWedge.h"

namespace Quib {

class SoundPlayer;
struct GachaDrop;

// A gacha wheel. It turns as soon as a spin is paid, and shows one prize after the other. Until then the player can't
// spin again, change the wheel or leave.
class RouletteViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RouletteBehavior> GachaBehaviour;  // a command for the wheel
  PropertyBinding<std::vector<GachaWedge>> Wedges;
  PropertyBinding<std::string> TitleKey, DescriptionKey;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnSpinEnd() { _isStill = true; }  // the wheel has stopped
  void PrizeShakeEnter();                // the animation of the prize begins

 private:
  using Drop = std::shared_ptr<GachaDrop>;

  void HandleSpin(const GachaSpinMessage& message);
  void HandleResults(const GachaResultsMessage& message);
  void HandleSkip(const SkipRewardAnimationMessage& message);
  void Order(GachaFacade::ESpinStatus status, int32_t wedge = 0, std::vector<EGachaBehavior> endings = {});
  Engine::Routine StopAt(int32_t wedge, std::vector<EGachaBehavior> endings);
  Engine::Routine UntilStill();
  Engine::Routine Reveal();
  Engine::Routine ShowPrize(Drop drop);
  Engine::Routine Fail();
  Engine::Routine EndAt(int32_t wedge);  // without turning

  Engine::Ref<SoundPlayer> _sounds;
  SharedGuard _lock;  // from the spin until the last prize has been shown
  Engine::RoutineHandle _revealing;
  Engine::Ref<WedgeDropFeedbackConfig> _feedback;  // of the current prize; none: it has no effects of its own
  bool _isStill = true;
  DESCRIBED(RouletteViewModel)
};

}  // namespace Quib
