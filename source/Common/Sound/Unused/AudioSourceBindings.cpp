#include "source/Common/Sound/Unused/AudioSourceBindings.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/DoctorAudioPlayerFacade.h"
#include "source/Common/Sound/QuibSoundDispatcher.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(SoundPitchBinding, Binding);
DESCRIBE(PlayAudioSourceFormatBinding, Binding, Delay, AudioSourceNameFormat);

// ---- Bindings

void SoundPitchBinding::SetValue(const Engine::Any& value) {
  if (auto dispatcher = Owner().Find<QuibSoundDispatcher>()) dispatcher->SetPitch(float(value.ToNumber()));
}

void PlayAudioSourceFormatBinding::SetValue(const Engine::Any& value) {
  const std::string text = value.ToText();
  if (text.empty()) return;
  _lastValue = text;
  Engine::Routines::Stop(_delayed);
  _delayed = Engine::Routines::Start(PlayAudio());
}

Engine::Routine PlayAudioSourceFormatBinding::PlayAudio() {
  co_await Engine::Seconds(Delay);
  Glidan::ServiceFactory::Instance().Resolve<DoctorAudioPlayerFacade>()->Play2DAndForget(
      StringUtils::TryFormat(AudioSourceNameFormat, _lastValue));
}

}  // namespace Quib
