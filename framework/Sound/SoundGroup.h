#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "framework/Sound/SoundVariation.h"

namespace Morvent {

// A sound that is played by the name of its scene object. Each time, one of the variations below it is chosen at
// random. Their names must differ, since unused copies are stored by name.
class SoundGroup : public Engine::Component {
 public:
  int32_t MaxCountPerFrame = 0;  // 0 for no limit
  float CooldownTime = 0;        // minimum time between two plays, in real seconds

  // Called by the sound system. `place` is a position, an object to follow, or omitted. Returns nothing if the sound
  // isn't played.
  template <class... Place>
  Engine::Ref<SoundVariation> Play(const SoundOptions& options, const Place&... place) {
    if (!AcceptsPlay()) return {};
    Engine::Ref<SoundVariation> instance = GetRandomVariationInstance();
    if (instance) instance->Play(options, place...);
    return instance;
  }
  void Stop();
  void FadingStop(float fadeDuration);
  void Recycle(SoundVariation& instance);
  void HandleNameTaken() { _isRegistered = false; }

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDestruction() override;

 private:
  using Variations = std::vector<Engine::Ref<SoundVariation>>;

  bool AcceptsPlay();
  Engine::Ref<SoundVariation> CreateVariationInstance(SoundVariation& variation);
  Engine::Ref<SoundVariation> GetRandomVariationInstance();
  Engine::Ref<SoundVariation> GetRandomVariation();

  bool _allowRepeatVariations = false;  // allows the same variation twice in a row
  bool _isRegistered = false;
  Variations _masterVariationArray;
  std::vector<float> _masterWeightArray;
  Engine::Ref<SoundVariation> _previousVariation;
  Variations _playingVariations;
  std::unordered_map<std::string, Variations> _variationPool;  // unused copies by the name of the variation
  PlayCountHelper _playCountHelper;
  CooldownHelper _cooldownHelper;
  DESCRIBED(SoundGroup)
};

}  // namespace Morvent
