#pragma once

#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

class GachaFacade;

// The wedges of a gacha wheel: for each a copy of one of two templates, turned to its place. At an event of the wheel's
// clip the winning wedge plays its animation.
class RouletteOptionsBinding : public Binding {
 public:
  Engine::Ref<Engine::SceneObject> CommonTemplate, JackpotTemplate;  // each with a view model that takes a GachaWedge
  std::string JackpotAnimationEvent = "Jackpot", JackpotAnimatorTrigger = "prize";

  void HandleEnable() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;
  void TriggerJackpotAnimator(const std::string& eventName);

 private:
  void ListenToClips(bool isListening);
  void GenerateMask(const Engine::Any& wedges) const;
  void AddWedges(const Engine::Any& wedges);
  void ReleaseInstantiatedObjects();

  std::vector<Engine::Ref<Engine::SceneObject>> _instantiatedObjects;
  Engine::Ref<GachaFacade> _gachaFacade;
  DESCRIBED(RouletteOptionsBinding)
};

}  // namespace Quib
