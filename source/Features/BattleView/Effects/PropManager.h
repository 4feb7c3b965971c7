#pragma once

#include "engine/scene/SceneObject.h"
#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/OrderedNameMap.h"

namespace Quib {

class PropSceneObject;

// The props that skills add to the stage and remove again.
class PropManager : public StagePart {
 public:
  using StagePart::StagePart;

  void AddPropTemplate(const std::string& propId, const Engine::Ref<Engine::SceneObject>& propTemplate);
  bool IsProp(const std::string& propId) const;
  void RequestProps(const std::string& propId, int32_t amount);  // adds props until the stage has `amount` of them
  void ResetProps();                                             // removes all props

 private:
  struct Prop {
    Engine::Ref<Engine::SceneObject> Template;
    std::vector<Engine::Ref<PropSceneObject>> Idle;  // the last one to return is reused first
    bool IsRequested = false;
  };
  PropSceneObject& Take(const std::string& propId, Prop& prop) const;
  PropSceneObject& Make(const std::string& propId, const Prop& prop) const;

  OrderedNameMap<Prop> _props;
};

}  // namespace Quib
