#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "framework/Sound/SoundVariation.h"

namespace Morvent {

// A sound that is played by its name, the one of its scene object. The variations below it take turns by chance. Their
// names differ: each has its copies that wait for a play.
class SoundGroup : public Engine::Component {
 public:
  int32_t MaxCountPerFrame = 0;  // 0: any number
  float CooldownTime = 0;        // real seconds from one play to the next

  // For the sound system. The place: none, a position, or an object to follow. None comes back when it is not played.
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

  bool _allowRepeatVariations = false;  // the same one twice in a row
  bool _isRegistered = false;
  Variations _masterVariationArray;
  std::vector<float> _masterWeightArray;
  Engine::Ref<SoundVariation> _previousVariation;
  Variations _playingVariations;
  std::unordered_map<std::string, Variations> _variationPool;  // by the name of the variation
  PlayCountHelper _playCountHelper;
  CooldownHelper _cooldownHelper;
  DESCRIBED(SoundGroup)
};

}  // namespace Morvent
