#include "source/Game/Scenes/LoadAudioDataForCharacters.h"

namespace Quib {

DESCRIBE(LoadAudioDataForCharacters, Engine::Component);

void LoadAudioDataForCharacters::HandleCreation() {
  for (const auto* source : Owner().FindAllBelow<Engine::AudioSource>()) {
    if (!source->Clip) continue;
    source->Clip->LoadAudioData();
    _clips.push_back(source->Clip);
  }
}

void LoadAudioDataForCharacters::HandleDestruction() {
  for (const auto& clip : _clips) {
    if (clip) clip->UnloadAudioData();
  }
}

}  // namespace Quib
