#include "framework/Sound/PlayingSound.h"

namespace Morvent {

PlayingSound::PlayingSound(Engine::Ref<SoundVariation> soundVariationInstance)
    : _soundVariationInstance(std::move(soundVariationInstance)) {
  if (_soundVariationInstance) _playNumber = _soundVariationInstance->PlayNumber();
}

bool PlayingSound::IsValidInstance() const {
  return _soundVariationInstance && _soundVariationInstance->PlayNumber() == _playNumber;
}

Engine::Ref<Engine::AudioSource> PlayingSound::AudioSource() const {
  return IsValidInstance() ? &_soundVariationInstance->AudioSource() : nullptr;
}
bool PlayingSound::IsPlaying() const { return IsValidInstance() && _soundVariationInstance->IsPlaying(); }
bool PlayingSound::IsLooping() const { return IsValidInstance() && _soundVariationInstance->IsLooping(); }

void PlayingSound::Stop() {
  if (IsPlaying()) std::exchange(_soundVariationInstance, {})->Stop();
}

void PlayingSound::FadingStop(float fadeDuration) {
  if (IsPlaying()) std::exchange(_soundVariationInstance, {})->FadingStop(fadeDuration);
}

}  // namespace Morvent
