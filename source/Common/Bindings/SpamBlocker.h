#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Quib {

// The guard against taps that come too fast: for a moment after each one, and after a change of screen, others don't
// count. There is one for the whole game; without it every tap is welcome.
class SpamBlocker : public Engine::Component {
 public:
  static Engine::Event<bool>& OnBlockingChanged();

  static bool IsSpamFree();
  static bool CountsThisTap();  // also if another component of the tapped object has begun the block just now
  static bool IsForceBlocked();
  static void BlockSpam();
  void ForceBlockSpam();

  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void OnBeforeViewStateChange(const std::string& previous, const std::string& next, int32_t layer,
                               const Engine::Any& context);

  static constexpr float _cooldownTimePreset = 0.8f;
  static Engine::Ref<SpamBlocker> _instance;

  bool _isForceBlocked = false;
  float _remainingTime = 0;
  int32_t _blockFrame = -1;  // in which the block has begun
  DESCRIBED(SpamBlocker)
};

}  // namespace Quib
