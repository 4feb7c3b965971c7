#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

class BaseSoundPlayer;

// Chooses what the sound player of its object plays, or how that sound's name ends.
class SoundGroupNameBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  bool _append = false;  // "rare" makes "reward_rare" of "reward"
  Engine::Ref<BaseSoundPlayer> _baseSoundPlayer;
  DESCRIBED(SoundGroupNameBinding)
};

}  // namespace Quib
