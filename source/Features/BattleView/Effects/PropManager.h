#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Director/StagePart.h"

namespace Quib {

// The things that skills bring onto the stage and take away again.
class PropManager : public StagePart {
 public:
  using StagePart::StagePart;

  void AddPropTemplate(const std::string& propId, const Engine::Ref<Engine::SceneObject>& propTemplate);
  bool IsProp(const std::string& propId) const;
  void RequestProps(const std::string& propId, int32_t amount);  // so many are then there, under that name
  void ResetProps();                                             // all are taken away
};

}  // namespace Quib
