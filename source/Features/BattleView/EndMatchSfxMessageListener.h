#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

class EndMatchSystem;
struct GenericSoundMessage;

// The sounds of the stars and prizes at the end of a battle, as each of them appears. The last prize always has the last
// sound.
class EndMatchSfxMessageListener : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleMessage(const GenericSoundMessage& message);
  void ChooseFirstPrize();

  std::vector<std::string> _gotStarSfxNames, _prizesSfxNames;
  size_t _starSfxId = 0, _prizeSfxId = 0;  // the next ones
  Engine::Ref<EndMatchSystem> _endMatchSystem;
  DESCRIBED(EndMatchSfxMessageListener)
};

}  // namespace Quib
