/*
 * Plays an animation clip chosen by the type of the bound value: a string, an integer or a
 * boolean.
 */
#include "source/Common/MVVM/Bindings/LegacyAnimationBinding.h"

#include "engine/animation/Clip.h"

namespace Quib {

DESCRIBE(LegacyAnimationBinding, Binding, _animation);

void LegacyAnimationBinding::SetValue(const Engine::Any& value) {
  // Searched for only while none is set, then kept.
  if (!_animation) _animation = Owner().Find<Engine::ClipPlayer>();
  if (!_animation) return;
  if (const auto* name = value.As<std::string>()) {
    if (!name->empty()) _animation->Play(*name);
  } else if (const auto* index = value.As<int32_t>()) {
    const auto& clips = _animation->Clips;
    // A negative index, one past the end or an empty place plays nothing.
    if (*index >= 0 && size_t(*index) < clips.size() && clips[size_t(*index)]) {
      _animation->Play(clips[size_t(*index)]->Name);
    }
  } else if (value.Is<bool>() && value.ToBool()) {
    // False does not stop a clip that is running.
    _animation->Play();
  }
}

}  // namespace Quib
