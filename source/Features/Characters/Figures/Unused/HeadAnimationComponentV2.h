#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Quib {

// Shows the head that fits the character's mood.
class HeadAnimationComponentV2 : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void SetCharacterHead(const std::string& mood);  // "angry", "sad" …; an unknown mood changes nothing
  void ActivateHeadByIndex(int32_t index);         // an unknown index changes nothing
  int32_t GetHeadIndex(const std::string& mood) const;
  void CopyTo(HeadAnimationComponentV2& target) const;  // finds the heads of the same names below `target`

 private:
  Engine::Ref<Engine::SceneObject> Head(int32_t index) const;

  std::vector<Engine::Ref<Engine::SceneObject>> _heads;  // one for each mood
  int32_t _currentHead = -1;
  DESCRIBED(HeadAnimationComponentV2)
};

}  // namespace Quib
