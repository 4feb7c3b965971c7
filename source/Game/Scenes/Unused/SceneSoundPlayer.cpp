#include "source/Game/Scenes/Unused/SceneSoundPlayer.h"

#include "source/Game/Scenes/SoundManager.h"

namespace Quib {

DESCRIBE(SceneSoundPlayer, Engine::Component, SoundName, Play);

void SceneSoundPlayer::Play() const {
  if (auto sounds = SoundManager::Instance()) sounds->PlaySound(SoundName);
}

}  // namespace Quib
