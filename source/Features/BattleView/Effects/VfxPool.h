#pragma once

#include "source/Features/BattleView/Effects/VfxSceneObject.h"
#include "source/Features/BattleView/OrderedNameMap.h"

namespace Quib {

// A pool of effects by name, with as many copies of each as play at the same time.
class VfxPool {
 public:
  void AddVfxTemplate(const std::string& id, VfxSceneObject& vfxSceneObject);  // a known name keeps its effect
  bool HasTemplate(const std::string& id) const { return _vfxs.contains(id); }
  Engine::Ref<VfxSceneObject> GetVfxInstance(const std::string& id);  // an idle one; null: unknown

 private:
  OrderedNameMap<std::vector<Engine::Ref<VfxSceneObject>>> _vfxs;
};

}  // namespace Quib
