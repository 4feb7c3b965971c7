#pragma once

#include <unordered_map>

#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Effects/VfxManager.h"

namespace Quib {

// One kind of effect that stays on fighters: it plays as long as something holds it there.
class BuffVfxManager : public StagePart {
 public:
  using StagePart::StagePart;

  // `changeCount` more things hold it, or fewer. One that nobody sees come counts, and shows with the next.
  void UpdateBuffVfx(const ISceneObject& target, const std::string& vfxId, int32_t changeCount, bool useDefaultPosition,
                     bool isSeen = true);
  void AddBuffVfx(const ISceneObject& target, const std::string& vfxId);  // once, however often it is added
  void RemoveBuffVfx(const ISceneObject& target);
  void PurgeBuffVfx(const ISceneObject& target);  // whatever holds it

 private:
  struct Buff {
    VfxInstance Vfx;
    int32_t Count = 0;
  };
  std::unordered_map<std::string, Buff> _buffs;  // by the fighters' ids
};

}  // namespace Quib
