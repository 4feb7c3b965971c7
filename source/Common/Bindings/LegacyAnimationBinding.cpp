/*
 * Starts clips on a clip player, choosing by the value's type: a text is a name, a whole number an
 * index, and true the default clip.
 */
#include "source/Common/Bindings/LegacyAnimationBinding.h"

#include "engine/animation/Clip.h"

namespace Quib {

DESCRIBE(LegacyAnimationBinding, Binding, _animation, Play, PlayByName, PlayByIndex);

void LegacyAnimationBinding::SetValue(const Engine::Any& value) {
  // A value holds one type, so at most one of these three calls happens; other types are ignored.
  if (const auto* name = value.As<std::string>()) PlayByName(*name);
  if (const auto* index = value.As<int32_t>()) PlayByIndex(*index);
  if (const auto* isWanted = value.As<bool>()) Play(*isWanted);
}

Engine::Ref<Engine::ClipPlayer> LegacyAnimationBinding::Player() {
  if (!_animation) _animation = Owner().Find<Engine::ClipPlayer>();
  return _animation;
}

void LegacyAnimationBinding::Play(bool isWanted) {
  // False doesn't stop a clip that is playing.
  if (isWanted && Player()) _animation->Play();
}

void LegacyAnimationBinding::PlayByName(const std::string& name) {
  if (!name.empty() && Player()) _animation->Play(name);
}

void LegacyAnimationBinding::PlayByIndex(int32_t index) {
  // With three clips, indices 0 to 2 are valid; -1 and 3 do nothing.
  if (!Player() || index < 0 || index >= std::ssize(_animation->Clips)) return;
  // An empty slot is skipped. The clip is played by its name, as in PlayByName.
  if (const auto& clip = _animation->Clips[size_t(index)]) _animation->Play(clip->Name);
}

}  // namespace Quib
