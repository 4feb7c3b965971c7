#pragma once

#include <cmath>
#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

class VadovMaestro;
struct IStageInfo;
struct IVadovView;

// The current battle, for code outside its scene: The<NewVadovFacade>().
class NewVadovFacade : public Engine::Object {
 public:
  // Null outside a battle.
  Engine::Ref<Quib::VadovMaestro> VadovMaestro;
  Engine::Ref<IVadovView> VadovView;
  std::shared_ptr<IStageInfo> StageInfo;

  int32_t FastForward = 1;                   // how many times the normal speed
  Engine::Event<> OnForceDisableAutoBattle;  // switches off the button of the automatic battle

  void RaiseForceDisableAutoBattle() const { OnForceDisableAutoBattle.Raise(); }
  void UpdateFastForwardByIndex(int32_t index) { FastForward = int32_t(std::exp2(float(index))); }
};

}  // namespace Quib
