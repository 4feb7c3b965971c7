#include "source/Features/BattleView/Hud/VadovFastForwardSoundController.h"

#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovFastForwardAudioData, void, SnapshotName, TransitionSoundName);
DESCRIBE(VadovFastForwardSoundController, Engine::Component, _vadovFastForwardsAudioData);

void VadovFastForwardSoundController::SetSnapshotIndex(int32_t index) {
  if (index < 0 || size_t(index) >= _vadovFastForwardsAudioData.size()) return;
  const auto& sound = _vadovFastForwardsAudioData[size_t(index)];
  if (auto mixer = AudioMixerController::Instance()) mixer->ChangeToSnapshot(sound.SnapshotName);
  const auto player = The<IAudioPlayerFacade>();
  if (sound.TransitionSoundName.empty() || !player) return;
  if (_transitionPlayingAudio) _transitionPlayingAudio->Stop();
  _transitionPlayingAudio = player->Play2D(sound.TransitionSoundName, false);
}

void VadovFastForwardSoundController::SetDefaultSnapshot() const {
  if (auto mixer = AudioMixerController::Instance()) mixer->ChangeToDefaultSnapshot();
}

}  // namespace Quib
