#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace Quib {

// Ignores taps that come too fast: for a moment after each tap, and after a change of screen. There is one for the
// whole game; without it all taps count.
class SpamBlocker : public Engine::Component {
 public:
  static Engine::Event<bool>& OnBlockingChanged();

  static bool IsSpamFree();
  static bool CountsThisTap();  // also true in the frame in which the block started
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
  int32_t _blockFrame = -1;  // in which the block started
  DESCRIBED(SpamBlocker)
};

}  // namespace Quib
