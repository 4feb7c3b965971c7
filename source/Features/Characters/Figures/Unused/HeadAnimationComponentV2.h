#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Quib {

// Shows the one of a character's heads that fits his mood.
class HeadAnimationComponentV2 : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void SetCharacterHead(const std::string& mood);  // "angry", "sad" …; unknown: the head stays
  void ActivateHeadByIndex(int32_t index);         // none there: nothing
  int32_t GetHeadIndex(const std::string& mood) const;
  void CopyTo(HeadAnimationComponentV2& target) const;  // the heads of the same names below that one

 private:
  Engine::Ref<Engine::SceneObject> Head(int32_t index) const;

  std::vector<Engine::Ref<Engine::SceneObject>> _heads;  // a mood each
  int32_t _currentHead = -1;
  DESCRIBED(HeadAnimationComponentV2)
};

}  // namespace Quib
