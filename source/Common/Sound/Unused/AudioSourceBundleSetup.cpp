#include "source/Common/Sound/Unused/AudioSourceBundleSetup.h"

#include "source/Common/Sound/AudioMixerController.h"

namespace Quib {

using Engine::AudioSource;

DESCRIBE(AudioSourceBundleSetup, Engine::Component, _mixerGroupName, _applyToChildren);

// ---- The mixer

void AudioSourceBundleSetup::HandleSceneStart() {
  const auto own = Owner().Find<AudioSource>();
  if (_mixerGroupName.empty() && own) _mixerGroupName = own->OutputGroup;
  const auto controller = AudioMixerController::Instance();
  const auto mixer = controller ? controller->MainAudioMixer : Engine::Ref<Engine::AudioMixer>();
  if (!mixer || !mixer->Groups.contains(_mixerGroupName)) return;
  if (_applyToChildren) {
    for (AudioSource* source : Owner().FindAllBelow<AudioSource>(true)) source->OutputGroup = _mixerGroupName;
  } else if (own) {
    own->OutputGroup = _mixerGroupName;
  }
}

}  // namespace Quib
