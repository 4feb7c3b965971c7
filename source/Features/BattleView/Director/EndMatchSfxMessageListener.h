#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

class EndMatchSystem;
struct GenericSoundMessage;

// Plays a sound for each star and prize that appears at the end of a battle. The last prize plays the last sound. If
// there are more prizes than sounds, the surplus prizes are silent.
class EndMatchSfxMessageListener : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleMessage(const GenericSoundMessage& message);
  void ChooseFirstPrize();

  std::vector<std::string> _gotStarSfxNames, _prizesSfxNames;
  size_t _starSfxId = 0, _prizeSfxId = 0;  // of the next star and the next prize
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  DESCRIBED(EndMatchSfxMessageListener)
};

}  // namespace Quib
