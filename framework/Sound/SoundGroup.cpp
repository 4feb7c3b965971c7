#include "framework/Sound/SoundGroup.h"

#include <ranges>

#include "framework/Messaging/DebugMessenger.h"
#include "framework/Scenes/RandomUtils.h"
#include "framework/Sound/DoctorAudio.h"

namespace Morvent {

DESCRIBE(SoundGroup, Engine::Component, MaxCountPerFrame, CooldownTime, _allowRepeatVariations);

static constexpr size_t _minPoolSize = 4;

// ---- Set-up

void SoundGroup::HandleCreation() {
  if (_isRegistered) return;
  _isRegistered = DoctorAudio::RegisterSoundGroup(*this);
  if (!_isRegistered) return;

  for (SoundVariation* variation : Owner().FindAllBelow<SoundVariation>(true)) {
    auto source = variation->Owner().Find<Engine::AudioSource>();
    if (!source || !source->Clip) continue;
    _masterVariationArray.push_back(variation);
    _masterWeightArray.push_back(variation->SelectionWeight);
  }
  for (const auto& variation : _masterVariationArray) variation->Owner().SetActive(false);

  const size_t count = _masterVariationArray.size();
  for (const auto& variation : _masterVariationArray) {
    Variations& pool = _variationPool[variation->Owner().Name];
    for (size_t made = 0; made * count < _minPoolSize; ++made) pool.push_back(CreateVariationInstance(*variation));
  }
}

void SoundGroup::HandleEnable() {
  _playCountHelper = PlayCountHelper(MaxCountPerFrame);
  _cooldownHelper = CooldownHelper(CooldownTime);
}

void SoundGroup::HandleDestruction() {
  if (_isRegistered) DoctorAudio::UnregisterSoundGroup(*this);
}

Engine::Ref<SoundVariation> SoundGroup::CreateVariationInstance(SoundVariation& variation) {
  SoundVariation& instance = Engine::Copy(variation, Owner());
  instance.Owner().SetPosition({});
  instance.Owner().SetRotation({});
  instance.Owner().SetLocalScale({1, 1, 1});
  instance.Initialize(*this);
  return instance;
}

// ---- Playing

// Sounds below an inactive group are inaudible, and their copies would never end and return to the pool.
bool SoundGroup::AcceptsPlay() {
  return Owner().IsActiveInScene() && _playCountHelper.CheckPlayCount() && _cooldownHelper.CheckCooldown();
}

Engine::Ref<SoundVariation> SoundGroup::GetRandomVariationInstance() {
  if (_masterVariationArray.empty()) {
    if (DoctorAudio::LogFailures) {
      DebugMessenger::LogErrorFormat(this, "[DoctorAudio] SoundGroup {0} has no valid variations!", Owner().Name);
    }
    return {};
  }
  Engine::Ref<SoundVariation> variation = GetRandomVariation();
  if (!variation || !variation->CheckPlayCount()) return {};

  const std::string& name = variation->Owner().Name;
  Variations& pool = _variationPool[name];
  if (pool.empty()) {
    if (DoctorAudio::LogFailures) {
      DebugMessenger::LogWarningFormat(
          this, "[SoundGroup::GetRandomVariationInstance] Not enough instances for sound variation '{0}'", name);
    }
    pool.push_back(CreateVariationInstance(*variation));
  }
  _playingVariations.push_back(pool.back());
  pool.pop_back();
  return _playingVariations.back();
}

// Excludes the variation played last. If no other is left, this call returns nothing, and the next one chooses from
// all.
Engine::Ref<SoundVariation> SoundGroup::GetRandomVariation() {
  const bool mayRepeat = _allowRepeatVariations || _masterVariationArray.size() < 2;
  _previousVariation = RandomUtils::GetRandomItemFromWeightedList(
      _masterVariationArray, _masterWeightArray,
      [&](const Engine::Ref<SoundVariation>& variation) { return mayRepeat || variation != _previousVariation; });
  return _previousVariation;
}

void SoundGroup::Recycle(SoundVariation& instance) {
  if (std::erase(_playingVariations, Engine::Ref<SoundVariation>(instance)) == 0) return;
  auto pool = _variationPool.find(instance.Owner().Name);
  if (pool == _variationPool.end()) {
    Engine::Destroy(instance);
  } else {
    pool->second.push_back(instance);
  }
}

// ---- Stopping

void SoundGroup::Stop() {
  const Variations playing = _playingVariations;  // copied, since each one removes itself from the list
  for (const auto& variation : playing | std::views::reverse) {
    if (variation) variation->Stop();
  }
}

void SoundGroup::FadingStop(float fadeDuration) {
  const Variations playing = _playingVariations;
  for (const auto& variation : playing | std::views::reverse) {
    if (variation && variation->IsPlaying()) variation->FadingStop(fadeDuration);
  }
}

}  // namespace Morvent
