#pragma once

#include "source/Common/Sound/AudioMixerController.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

struct VadovFastForwardAudioData {
  std::string SnapshotName;         // of the mixer
  std::string TransitionSoundName;  // empty if there is none
  RECORD(VadovFastForwardAudioData)
};

// The sound of a battle at each of its speeds.
class VadovFastForwardSoundController : public Engine::Component {
 public:
  void SetSnapshotIndex(int32_t index);  // by the battle's speed
  void SetDefaultSnapshot() const;

 private:
  std::vector<VadovFastForwardAudioData> _vadovFastForwardsAudioData;
  std::shared_ptr<IPlayingAudio> _transitionPlayingAudio;
  DESCRIBED(VadovFastForwardSoundController)
};

}  // namespace Quib
